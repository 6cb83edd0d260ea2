import { useMemo } from "react";
import { type Column, DataTable } from "../../client/kit/table";
import { LtrText } from "../../client/kit/values";
import { useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { Employee } from "../../contracts/employees";
import { employeeLink } from "../employee-link";
import { EmployeeAvatar, EmploymentStateBadge } from "../employee-parts";
import type { OrgNames } from "../org-data";

const columnsWith = (names: OrgNames): Column<Employee>[] => [
  {
    key: "name",
    header: "employees.list.name",
    cell: (employee, { nameOf }) => nameOf(employee) || employee.employeeCode,
    phone: "title",
  },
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
  {
    key: "branch",
    header: "employees.fields.branchId",
    cell: ({ branchId }) => names.branch(branchId),
    phone: "hidden",
  },
  {
    key: "state",
    header: "employees.filters.status",
    cell: ({ employmentState }) => <EmploymentStateBadge state={employmentState} />,
    phone: "badge",
    phoneCell: ({ employmentState }) =>
      employmentState !== "active" && <EmploymentStateBadge state={employmentState} />,
  },
];

export function EmployeeTable({ employees, names }: { employees: Employee[]; names: OrgNames }) {
  const nameOf = useLocalizedName();
  const nameOrCode = (employee: Employee) => nameOf(employee) || employee.employeeCode;
  return (
    <DataTable
      label={useT()("employees.title")}
      rows={employees}
      columns={useMemo(() => columnsWith(names), [names])}
      rowKey={({ id }) => id}
      rowLabel={nameOrCode}
      rowLink={({ id }) => employeeLink(id)}
      leading={(employee) => <EmployeeAvatar photoFileId={employee.photoFileId} label={nameOrCode(employee)} />}
    />
  );
}
