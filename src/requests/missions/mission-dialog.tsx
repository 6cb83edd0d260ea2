/*
 * Shows one form for two tasks: an employee asks for a mission, or someone sends an employee on
 * one. The assign flag picks the words, the extra employee field, the check and the call that
 * files the request. Values live in useForm, are checked by checkMission and are turned into the
 * request's data by dataOfMission just before sending. After success the missions are refreshed
 * and the dialog closes.
 */
import { NativeSelect, Text, Textarea, TextInput } from "@mantine/core";
import { useCommand } from "../../client/api/command";
import { DateField } from "../../client/kit/date-field";
import { FormDialog } from "../../client/kit/dialogs";
import { EmployeeSearchSelect } from "../../client/kit/employee-search";
import { FullRow } from "../../client/kit/full-row";
import { useForm } from "../../client/kit/use-form";
import { useT } from "../../client/prefs/translate";
import { governorates, missionTransports } from "../../contracts/missions";
import { missionScopes } from "../../contracts/shared-lists";
import { fileMyRequest, fileRequest } from "../requests-data";
import { checkMission, dataOfMission, emptyMission, type MissionForm } from "./mission-form";
import { refreshMissions } from "./missions-data";

/** Asks for a mission or, with `assign`, sends an employee on one. */
export function MissionDialog({ assign, onClose }: { assign: boolean; onClose: () => void }) {
  const t = useT();
  // The employee travels beside the data, not in it, because dataOfMission leaves employeeId out.
  // Without assign the request goes through fileMyRequest, which is given no employee at all.
  const send = useCommand({
    send: (form: MissionForm) =>
      assign
        ? fileRequest({ type: "mission", subjectEmployeeId: form.employeeId, data: dataOfMission(form) })
        : fileMyRequest("mission", dataOfMission(form)),
    refresh: refreshMissions,
    onDone: onClose,
  });
  // The check is wrapped because it also has to know about assign: only then is a missing employee
  // an error. The command's error is handed to the form too, so that it can take part in what the
  // fields show.
  const { values, set, field, submit } = useForm(emptyMission, (form) => checkMission(form, assign), send.error);
  // Used as a prefix for translation keys, such as "missions.assign.title", so both groups need a
  // title and a submit text.
  const words = assign ? "missions.assign" : "missions.request";
  // Where value or onChange follows the spread of field(), it replaces what field() gave, so the
  // order matters. The employee search works with null for no choice while the form keeps an empty
  // text, hence the conversion both ways. The country is put in capitals while typing, "lb"
  // becoming "LB". Changing the scope swaps the governorate for the country but does not clear the
  // hidden one; dataOfMission drops it when sending.
  return (
    <FormDialog
      title={t(`${words}.title`)}
      columns={2}
      command={send}
      submitLabel={t(`${words}.submit`)}
      onSubmit={submit(send.run)}
      onClose={onClose}
    >
      {assign && (
        <FullRow>
          <EmployeeSearchSelect
            label={t("missions.employee")}
            {...field("employeeId")}
            value={values.employeeId || null}
            onChange={(id) => set({ employeeId: id ?? "" })}
          />
        </FullRow>
      )}
      <FullRow>
        <NativeSelect
          label={t("missions.form.scope")}
          data={missionScopes.map((value) => ({ value, label: t(`missions.scopes.${value}`) }))}
          {...field("scope")}
        />
      </FullRow>
      {values.scope === "domestic" ? (
        <NativeSelect
          label={t("missions.form.governorate")}
          withAsterisk
          data={[
            { value: "", label: t("missions.form.pick") },
            ...governorates.map((value) => ({ value, label: t(`missions.governorates.${value}`) })),
          ]}
          {...field("governorate")}
        />
      ) : (
        <TextInput
          label={t("missions.form.country")}
          description={t("missions.form.countryHint")}
          withAsterisk
          dir="ltr"
          maxLength={2}
          autoComplete="off"
          autoCorrect="off"
          spellCheck={false}
          {...field("country")}
          onChange={({ currentTarget }) => set({ country: currentTarget.value.toUpperCase() })}
        />
      )}
      <TextInput label={t("missions.form.city")} maxLength={100} {...field("city")} />
      <FullRow>
        <Textarea label={t("missions.form.purpose")} withAsterisk rows={2} maxLength={500} {...field("purpose")} />
      </FullRow>
      <DateField label={t("missions.form.from")} withAsterisk {...field("fromDate")} />
      <DateField label={t("missions.form.to")} withAsterisk {...field("toDate")} />
      <NativeSelect
        label={t("missions.form.transport")}
        data={[
          { value: "", label: t("missions.form.none") },
          ...missionTransports.map((value) => ({ value, label: t(`missions.transports.${value}`) })),
        ]}
        {...field("transport")}
      />
      <TextInput label={t("missions.form.accommodation")} maxLength={200} {...field("accommodation")} />
      {assign && (
        <FullRow>
          <Text size="sm" c="dimmed">
            {t("missions.assign.note")}
          </Text>
        </FullRow>
      )}
    </FormDialog>
  );
}
