import { Button, Group, Stack } from "@mantine/core";
import { type ReactNode, useState } from "react";
import { DetailGrid } from "../../client/kit/details";
import { lazyDialog, usePreload } from "../../client/kit/lazy-dialog";
import { MoneyAmount } from "../../client/kit/values";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { Employee } from "../../contracts/employees";
import { DetailCard } from "../detail-card";
import { EditButton } from "../part-button";
import { type FieldKind, type PersonalField, type PersonalFieldGroup, personalFields } from "./personal-fields";

const PersonalEditDialog = lazyDialog(() => import("./personal-edit-dialog"), "PersonalEditDialog");
const HireDateDialog = lazyDialog(() => import("./hire-date-dialog"), "HireDateDialog");

type PersonalTabProps = { employee: Employee; canEdit: boolean };

/** Who an employee is, as far as the reader may know. */
export function PersonalTab({ employee, canEdit }: PersonalTabProps) {
  const t = useT();
  const { date } = useFormat();
  const [dialog, setDialog] = useState<"details" | "hireDate" | null>(null);
  const close = () => setDialog(null);
  usePreload(PersonalEditDialog, canEdit);

  const { hireDate, endDate, basicSalary } = employee;
  const employment = [
    {
      label: t("employees.fields.hireDate"),
      value: (
        <Group gap="xs">
          {date(hireDate)}
          {canEdit && (
            <Button variant="subtle" size="compact-xs" onClick={() => setDialog("hireDate")}>
              {t("employees.hireDate.button")}
            </Button>
          )}
        </Group>
      ),
    },
    ...(endDate ? [{ label: t("employees.fields.endDate"), value: date(endDate) }] : []),
    ...(basicSalary ? [{ label: t("employees.fields.basicSalary"), value: salaryOf(basicSalary) }] : []),
  ];
  return (
    <Stack>
      <FieldsCard
        employee={employee}
        group="basic"
        more={employment}
        action={canEdit && <EditButton onClick={() => setDialog("details")} />}
      />
      <FieldsCard employee={employee} group="contact" />
      <FieldsCard employee={employee} group="identity" />
      <FieldsCard employee={employee} group="health" />
      {dialog === "details" && <PersonalEditDialog employee={employee} onClose={close} />}
      {dialog === "hireDate" && <HireDateDialog employee={employee} onClose={close} />}
    </Stack>
  );
}

const salaryOf = (amounts: NonNullable<Employee["basicSalary"]>) =>
  amounts.length > 0 && (
    <Group gap="xs">
      {amounts.map((money) => (
        <MoneyAmount key={money.currency} value={money} />
      ))}
    </Group>
  );

type FieldsCardProps = {
  employee: Employee;
  group: PersonalFieldGroup;
  more?: { label: string; value: ReactNode }[];
  action?: ReactNode;
};

/** One group of the fields, unless none of them is for this reader. */
function FieldsCard({ employee, group, more = [], action }: FieldsCardProps) {
  const t = useT();
  const valueText = useValueText(employee);
  const fields = personalFields(employee, group);
  if (fields.length === 0) return null;
  const rows = fields.map(([name, kind]) => ({
    label: t(`employees.fields.${name}`),
    value: valueText(name, kind),
    ltr: kind === "ltr",
  }));
  return (
    <DetailCard title={t(`employees.personal.${group}`)} action={action}>
      <DetailGrid rows={[...rows, ...more]} />
    </DetailCard>
  );
}

function useValueText(employee: Employee) {
  const t = useT();
  const { date } = useFormat();
  const { gender, maritalStatus } = employee;
  return (name: PersonalField, kind: FieldKind) => {
    if (kind === "gender") return t(`employees.genders.${gender}`);
    if (kind === "marital") return maritalStatus && t(`employees.marital.${maritalStatus}`);
    return kind === "date" ? date(employee[name]) : employee[name];
  };
}
