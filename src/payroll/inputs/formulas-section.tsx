/*
 * Shows the pay formulas of one picked employee and lets the user add or void them. The section
 * holds the picked id and whether the add dialog is open, and hands the id to the list and the
 * dialog, which make their own requests with it. Both writes pass refreshPayFormulas to their
 * step, so the list is marked stale and fetched again after a change. The pay components come from
 * one shared query: the list reads it for titles, the dialog for its options.
 */
import { Button, NativeSelect, TextInput } from "@mantine/core";
import IconPlus from "@tabler/icons-react/icons/IconPlus";
import { useQuery } from "@tanstack/react-query";
import { useState } from "react";
import { useCommand } from "../../client/api/command";
import { RowActions } from "../../client/kit/actions-menu";
import { DateField } from "../../client/kit/date-field";
import { FullRow } from "../../client/kit/full-row";
import { useKept } from "../../client/kit/kept";
import { Section } from "../../client/kit/page";
import { EmptyState, QueryView } from "../../client/kit/query-view";
import { RowList, RowListItem } from "../../client/kit/row-list";
import { useForm } from "../../client/kit/use-form";
import { DateText, LtrText } from "../../client/kit/values";
import { todayIsoDate } from "../../client/prefs/days";
import { useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { PayFormula } from "../../contracts/pay-formulas";
import type { CreatePayFormula } from "../../contracts/pay-formulas-bodies";
import { type Currency, currencyCodes } from "../../contracts/values";
import { EmployeePicker } from "../../employees/employee-picker";
import { payComponentsQuery } from "../../employees/pay/pay-components-data";
import { ReasonStep, TwoStepDialog } from "../reason-step";
import { createPayComponentFormula, payFormulasQuery, refreshPayFormulas, voidPayComponentFormula } from "./rates-data";

/** Pay components of one employee that are worked out anew each month. */
export function FormulasSection() {
  const t = useT();
  // Empty means that nobody is picked. The add button is then disabled and the list is not
  // rendered, so no request is built with an empty id in its path.
  const [employeeId, setEmployeeId] = useKept("employee", "");
  // The dialog is mounted just while this is true, so each opening mounts a new FormulaDialog with
  // its own component state.
  const [isAdding, setAdding] = useState(false);
  return (
    <Section
      variant="card"
      title={t("payroll.formulas.title")}
      description={t("payroll.formulas.hint")}
      action={
        <Button
          variant="light"
          size="compact-md"
          leftSection={<IconPlus size={16} />}
          disabled={!employeeId}
          onClick={() => setAdding(true)}
        >
          {t("payroll.formulas.add")}
        </Button>
      }
    >
      <EmployeePicker value={employeeId} onChange={setEmployeeId} />
      {employeeId && <Formulas key={employeeId} employeeId={employeeId} />}
      {isAdding && <FormulaDialog employeeId={employeeId} onClose={() => setAdding(false)} />}
    </Section>
  );
}

/**
 * The parent keys this component by employee, so picking another one mounts it anew. That drops a
 * formula still waiting for its void reason; without the key, the void request would join the new
 * employee's id with the former employee's formula.
 */
function Formulas({ employeeId }: { employeeId: string }) {
  const t = useT();
  const nameOf = useLocalizedName();
  const formulas = useQuery(payFormulasQuery(employeeId));
  const { data: components = [] } = useQuery(payComponentsQuery);
  // The formula whose void was asked for, not one that is voided already. The row menu sets it,
  // the reason step takes the id from it, and closing that step puts it back to null.
  const [voided, setVoided] = useState<PayFormula | null>(null);
  // A formula carries the id of its component but not the name, so the name is looked up in the
  // component list. While that list is loading, or when it lacks the id, the raw id serves as the
  // title and the row can still be read and voided.
  const titleOf = ({ payComponentId }: PayFormula) => {
    const component = components.find(({ id }) => id === payComponentId);
    return component ? nameOf(component) : payComponentId;
  };
  return (
    <>
      <QueryView
        query={formulas}
        isEmpty={(rows) => rows.length === 0}
        empty={<EmptyState compact title={t("payroll.formulas.empty")} />}
      >
        {(rows) => (
          <RowList label={t("payroll.formulas.title")}>
            {rows.map((formula) => (
              <RowListItem
                key={formula.id}
                title={titleOf(formula)}
                meta={
                  <>
                    <LtrText>{formula.formula}</LtrText> · {t("payroll.rates.from")}{" "}
                    <DateText value={formula.validFrom} />
                  </>
                }
                actions={
                  <RowActions
                    actions={[{ label: t("payroll.rates.void"), danger: true, onClick: () => setVoided(formula) }]}
                  />
                }
              />
            ))}
          </RowList>
        )}
      </QueryView>
      {voided && (
        <ReasonStep
          action="payroll.payComponentFormula.voided"
          title={t("payroll.formulas.void")}
          send={(reason) => voidPayComponentFormula(employeeId, voided.id, reason)}
          refresh={refreshPayFormulas}
          onClose={() => setVoided(null)}
        />
      )}
    </>
  );
}

function FormulaDialog({ employeeId, onClose }: { employeeId: string; onClose: () => void }) {
  const t = useT();
  const nameOf = useLocalizedName();
  const { data: components = [] } = useQuery(payComponentsQuery);
  // Binds the employee to the request, so the form's values need no employee id. A successful save
  // closes the dialog through onDone.
  const save = useCommand({
    send: (body: CreatePayFormula) => createPayComponentFormula(employeeId, body),
    refresh: refreshPayFormulas,
    onDone: onClose,
  });
  // Each check gives false for a good field or the translation key of its message. Only emptiness
  // is checked here: "basic * (0.1" passes, and its syntax is judged when the request is made. The
  // command's error goes in as well, so the form knows of a refused save.
  const { values, field, submit } = useForm(
    { payComponentId: "", currency: "SYP" as Currency, formula: "", validFrom: todayIsoDate() },
    ({ payComponentId, formula }) => ({
      payComponentId: !payComponentId && "payroll.formulas.componentRequired",
      formula: !formula.trim() && "payroll.formulas.formulaRequired",
    }),
    save.error,
  );
  // The formula is trimmed on its way out and not while it is typed: " basic * 0.1 " is sent as
  // "basic * 0.1". The check above trims too, so a field of blanks counts as empty. The reason's
  // fields are spread last and travel in the same body as the values.
  return (
    <TwoStepDialog
      title={t("payroll.formulas.add")}
      nextLabel={t("payroll.formulas.next")}
      saveLabel={t("payroll.formulas.save")}
      action="payroll.payComponentFormula.changed"
      command={save}
      submit={submit}
      onSave={(reason) => save.run({ ...values, formula: values.formula.trim(), ...reason })}
      onClose={onClose}
    >
      <NativeSelect
        withAsterisk
        label={t("payroll.formulas.component")}
        data={[
          { value: "", label: t("payroll.formulas.componentRequired") },
          ...components.map((each) => ({ value: each.id, label: nameOf(each) })),
        ]}
        {...field("payComponentId")}
      />
      <NativeSelect
        label={t("payroll.currency")}
        data={currencyCodes.map((value) => ({ value, label: t(`currency.${value}`) }))}
        {...field("currency")}
      />
      <FullRow>
        <TextInput
          withAsterisk
          label={t("payroll.formulas.formula")}
          description={t("payroll.formulas.formulaHint")}
          autoComplete="off"
          dir="ltr"
          maxLength={2000}
          {...field("formula")}
        />
      </FullRow>
      <DateField withAsterisk label={t("payroll.rates.validFrom")} {...field("validFrom")} />
    </TwoStepDialog>
  );
}
