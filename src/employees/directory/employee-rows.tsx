import { Link, useNavigate } from "@tanstack/react-router";
import { memo, useMemo } from "react";
import { RowList, RowListItem } from "../../client/kit/row-list";
import { type Column, DataTable } from "../../client/kit/table";
import { LtrText } from "../../client/kit/values";
import { factLine, isolateLtr, useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { Employee } from "../../contracts/employees";
import { employeeLink } from "../employee-link";
import { EmployeeAvatar, EmploymentStateBadge } from "../employee-parts";
import type { OrgNames } from "../org-data";
import classes from "./directory.module.css";

type EmployeeRowsProps = { employees: Employee[]; names: OrgNames };

function useDisplayName() {
  const nameOf = useLocalizedName();
  return (employee: Employee) => nameOf(employee) || employee.employeeCode;
}

const columnsWith = (names: OrgNames): Column<Employee>[] => [
  { key: "name", header: "employees.list.name", cell: (employee) => <EmployeeName employee={employee} /> },
  {
    key: "code",
    header: "employees.fields.employeeCode",
    cell: ({ employeeCode }) => <LtrText>{employeeCode}</LtrText>,
  },
  { key: "jobTitle", header: "employees.fields.jobTitleId", cell: ({ jobTitleId }) => names.jobTitle(jobTitleId) },
  {
    key: "department",
    header: "employees.fields.departmentId",
    cell: ({ departmentId }) => names.department(departmentId),
  },
  { key: "branch", header: "employees.fields.branchId", cell: ({ branchId }) => names.branch(branchId) },
  {
    key: "state",
    header: "employees.filters.status",
    cell: ({ employmentState }) => <EmploymentStateBadge state={employmentState} />,
  },
];

function EmployeeName({ employee }: { employee: Employee }) {
  const name = useDisplayName()(employee);
  return (
    <span className={classes.person}>
      <EmployeeAvatar photoFileId={employee.photoFileId} label={name} />
      <Link {...employeeLink(employee.id)}>{name}</Link>
    </span>
  );
}

export function EmployeeTable({ employees, names }: EmployeeRowsProps) {
  const navigate = useNavigate();
  return (
    <DataTable
      label={useT()("employees.title")}
      rows={employees}
      columns={useMemo(() => columnsWith(names), [names])}
      rowKey={({ id }) => id}
      hasRowLinks
      onRowClick={({ id }) => void navigate(employeeLink(id))}
    />
  );
}

export const EmployeeCards = ({ employees, names }: EmployeeRowsProps) => (
  <RowList label={useT()("employees.title")}>
    {employees.map((employee) => (
      <EmployeeListCard key={employee.id} employee={employee} names={names} />
    ))}
  </RowList>
);

type EmployeeListCardProps = { employee: Employee; names: OrgNames };

const EmployeeListCard = memo(function EmployeeListCard({ employee, names }: EmployeeListCardProps) {
  const name = useDisplayName()(employee);
  const { employeeCode, jobTitleId, departmentId, employmentState } = employee;
  return (
    <RowListItem
      link={employeeLink(employee.id)}
      label={name}
      leading={<EmployeeAvatar photoFileId={employee.photoFileId} label={name} />}
      title={name}
      badges={employmentState !== "active" && <EmploymentStateBadge state={employmentState} />}
      meta={factLine(isolateLtr(employeeCode), names.jobTitle(jobTitleId), names.department(departmentId))}
    />
  );
});
