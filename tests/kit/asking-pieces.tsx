import { Button, Checkbox, Textarea, TextInput } from "@mantine/core";
import IconDownload from "@tabler/icons-react/icons/IconDownload";
import { useState } from "react";
import { DateField } from "../../src/client/kit/date-field";
import { DecimalField } from "../../src/client/kit/decimal-field";
import { EmployeeSearchSelect } from "../../src/client/kit/employee-search";
import { FileField } from "../../src/client/kit/file-field";
import { FormGrid, FormSection } from "../../src/client/kit/form";
import { FullRow } from "../../src/client/kit/full-row";
import { LongSelect } from "../../src/client/kit/long-select";
import { LinkTabs, TabsBar } from "../../src/client/kit/tabs";
import { TimeField } from "../../src/client/kit/time-field";
import { Toolbar, ToolbarFilter } from "../../src/client/kit/toolbar";
import { type FormErrors, useForm } from "../../src/client/kit/use-form";
import { useT } from "../../src/client/prefs/translate";
import { commandIn, Piece, useRefusals } from "./piece";

const emptyForm = {
  nameAr: "",
  nameEn: "",
  day: "2026-05-01",
  time: "08:30",
  kind: "",
  amount: "",
  note: "",
  file: null as File | null,
  required: false,
};

const check = ({ nameAr, day }: typeof emptyForm): FormErrors<typeof emptyForm> => ({
  nameAr: !nameAr.trim() && "employees.form.required",
  day: !day && "employees.form.required",
});

export function AskingPieces() {
  const t = useT();
  const [search, setSearch] = useState("");
  const [currency, setCurrency] = useState<"SYP" | "USD" | "">("");
  const [tab, setTab] = useState<"people" | "pay">("people");
  return (
    <>
      <Piece name="Toolbar · ToolbarFilter">
        <Toolbar
          search={{ value: search, onChange: setSearch }}
          filters={
            <ToolbarFilter
              label={t("payroll.employees.status")}
              value={currency}
              onChange={setCurrency}
              options={[
                { value: "SYP", label: t("currency.SYP") },
                { value: "USD", label: t("currency.USD") },
              ]}
            />
          }
          count={128}
          end={
            <Button variant="default" leftSection={<IconDownload size={16} />}>
              {t("reports.exports.download")}
            </Button>
          }
        />
      </Piece>
      <Piece name="TabsBar · LinkTabs">
        <TabsBar
          value={tab}
          onChange={setTab}
          tabs={[
            { value: "people", label: t("employees.title"), count: 12 },
            { value: "pay", label: t("payroll.run.totals.net") },
          ]}
        >
          {tab}
        </TabsBar>
        <LinkTabs
          label={t("payroll.rates.title")}
          tabs={[
            { to: "/payroll", label: t("payroll.runs.label") },
            { to: "/payroll/rates", label: t("payroll.rates.title"), count: 3 },
          ]}
        />
      </Piece>
      <Piece name="FormGrid · FormSection · FullRow · LongSelect · useForm">
        <TrialForm />
      </Piece>
      <Piece name="EmployeeSearchSelect">
        <People />
      </Piece>
    </>
  );
}

function TrialForm() {
  const t = useT();
  const { conflict } = useRefusals();
  const { field, choice, box, submit } = useForm(emptyForm, check, conflict);
  return (
    <FormGrid
      label={t("leave.holidays.add")}
      columns={2}
      command={commandIn({ error: conflict })}
      onSubmit={submit(() => {})}
      onCancel={() => {}}
    >
      <TextInput label={t("leave.holidays.nameAr")} withAsterisk {...field("nameAr")} />
      <TextInput label={t("leave.holidays.nameEn")} dir="ltr" {...field("nameEn")} />
      <DateField label={t("leave.holidays.from")} withAsterisk {...field("day")} />
      <TimeField label={t("attendance.shifts.start")} {...field("time")} />
      <FormSection title={t("leave.holidays.note")} description={t("leave.holidays.noteHint")} columns={2}>
        <LongSelect
          label={t("payroll.employees.status")}
          data={["SYP", "USD"]}
          placeholder={t("employees.reason.pick")}
          clearable
          {...choice("kind")}
        />
        <DecimalField label={t("employees.pay.amount")} {...field("amount")} />
        <Checkbox label={t("docSettings.types.required")} {...box("required")} />
      </FormSection>
      <FullRow>
        <Textarea label={t("leave.holidays.note")} rows={2} {...field("note")} />
      </FullRow>
      <FileField label={t("leave.request.attachment")} {...field("file")} />
    </FormGrid>
  );
}

function People() {
  const t = useT();
  const [id, setId] = useState<string | null>(null);
  return <EmployeeSearchSelect label={t("payroll.employee")} value={id} onChange={setId} />;
}
