import { NativeSelect } from "@mantine/core";
import { useMemo } from "react";
import { useCommand } from "../../client/api/command";
import { FormDialog } from "../../client/kit/dialogs";
import { LongSelect } from "../../client/kit/long-select";
import { useReason } from "../../client/kit/reason";
import { ReasonFields } from "../../client/kit/reason-fields";
import { useForm } from "../../client/kit/use-form";
import { useT } from "../../client/prefs/translate";
import type { Assignment } from "../../contracts/assignments";
import type { Employee } from "../../contracts/employees";
import { EffectiveFromField } from "../effective-from-field";
import { refreshEmployee } from "../employees-data";
import { firstDayOfChange } from "../first-day-of-change";
import type { OrgNames } from "../org-data";
import { addAssignment } from "./assignments-data";

type AssignmentChangeDialogProps = {
  employee: Employee;
  current: Assignment | undefined;
  names: OrgNames;
  onClose: () => void;
};

const unitFields = ["branchId", "departmentId", "jobTitleId"] as const;
const placeFields = [...unitFields, "managerEmployeeId"] as const;
type Place = Record<(typeof placeFields)[number], string>;

/** Promotes or moves an employee from a day on. */
export function AssignmentChangeDialog({ employee, current, names, onClose }: AssignmentChangeDialogProps) {
  const t = useT();
  const options = useMemo(() => {
    const { branches, jobTitles, people } = names.options;
    const managers = people.filter(({ value }) => value !== employee.id);
    return { branchId: branches, jobTitleId: jobTitles, managerEmployeeId: managers };
  }, [names, employee.id]);
  const optionsIn = ({ branchId }: Place) => ({ ...options, departmentId: names.options.departmentsOf(branchId) });
  /** Whoever has left and whatever is closed is not offered, so it counts as not chosen: what shows is what is sent. */
  const offered = (place: Place) => {
    const choices = optionsIn(place);
    const isOffered = (name: keyof Place) => choices[name].some(({ value }) => value === place[name]);
    return Object.fromEntries(placeFields.map((name) => [name, isOffered(name) ? place[name] : ""])) as Place;
  };

  const reason = useReason("employees.assignment.changed");
  const change = useCommand({
    send: ({ effectiveFrom, ...place }: Place & { effectiveFrom: string }) => {
      const { managerEmployeeId, ...units } = offered(place);
      const body = { effectiveFrom, ...units, managerEmployeeId: managerEmployeeId || null, ...reason.body };
      return addAssignment(employee.id, body);
    },
    refresh: refreshEmployee(employee.id),
    onDone: onClose,
  });
  const { values, field, choice, submit } = useForm(
    {
      effectiveFrom: firstDayOfChange(employee),
      branchId: current?.branchId ?? "",
      departmentId: current?.departmentId ?? "",
      jobTitleId: current?.jobTitleId ?? "",
      managerEmployeeId: current?.managerEmployeeId ?? "",
    },
    ({ effectiveFrom, ...place }) => {
      const { branchId, departmentId, jobTitleId } = offered(place);
      return {
        effectiveFrom: !effectiveFrom && "employees.form.required",
        branchId: !branchId && "employees.form.required",
        departmentId: !departmentId && "employees.form.required",
        jobTitleId: !jobTitleId && "employees.form.required",
      };
    },
    change.error,
    reason,
  );
  const shown = offered(values);
  const choices = optionsIn(values);
  return (
    <FormDialog
      title={t("employees.assignments.change")}
      intro={t("employees.assignments.changeHint")}
      columns={2}
      command={change}
      onSubmit={submit(change.run)}
      onClose={onClose}
    >
      <EffectiveFromField {...field("effectiveFrom")} />
      {unitFields.map((name) => (
        <NativeSelect
          key={name}
          label={t(`employees.fields.${name}`)}
          withAsterisk
          data={[{ value: "", label: t("employees.form.pick") }, ...choices[name]]}
          {...field(name)}
          value={shown[name]}
        />
      ))}
      <LongSelect
        label={t("employees.fields.managerEmployeeId")}
        placeholder={t("employees.form.noManager")}
        clearable
        data={options.managerEmployeeId}
        {...choice("managerEmployeeId")}
        value={shown.managerEmployeeId || null}
      />
      <ReasonFields state={reason} />
    </FormDialog>
  );
}
