/*
 * Renders a loaded payslip from top to bottom: the net with the employee's details, a note on
 * currency transfer, the lines, then payments, advances and the insured wage. PayslipView takes
 * the payslip apart and leaves out the optional sections that have nothing to show. It fetches no
 * payslip itself, so the staff page and the employee's own page can share it. Labels follow the
 * user's language preference, and codes and numbers set within translated text are isolated left
 * to right so that Arabic text does not reorder them.
 */
import { Alert, Stack, Text } from "@mantine/core";
import type { ReactNode } from "react";
import { KeyValueList } from "../../client/kit/details";
import { Section } from "../../client/kit/page";
import { RowList, RowListItem } from "../../client/kit/row-list";
import { DateText, LtrText } from "../../client/kit/values";
import { factLine, isolateLtr, useFormat, useLocalizedName } from "../../client/prefs/format";
import { usePrefs } from "../../client/prefs/prefs";
import { useT } from "../../client/prefs/translate";
import type { Payslip, PayslipLine } from "../../contracts/payslips";
import { PayComponentNamesContext, usePayComponentNames } from "../explanation";
import { ExplainButton } from "../explanation-parts";
import { MoneyList, PayrollMoney, WhyButton } from "../payroll-parts";
import classes from "./payslips.module.css";

/** What somebody was paid for a month, what it is made of and how it reached them. */
export function PayslipView({ payslip }: { payslip: Payslip }) {
  const t = useT();
  const { currencyTransfer, earnings, deductions, employerBorneTax, payments, advances, insuredWage } = payslip;
  // One explanation covers the whole payslip: the net card and the line sections all hand this
  // same object to their explain buttons, under different titles.
  const why = payslip.explanation;
  // The hook inside the JSX is sound because this is the component's one return, so it runs on
  // each render in the same order; an early return added above would break that. The
  // employer-borne tax is checked for lines here, although PayslipLines hides itself when empty,
  // because its note would otherwise stand alone. Payments and advances are checked for the same
  // reason: their Section would show a bare heading.
  return (
    <PayComponentNamesContext value={usePayComponentNames()}>
      <Stack gap="lg">
        <NetCard payslip={payslip} />
        {currencyTransfer && <TransferNote {...currencyTransfer} />}
        <PayslipLines title={t("payrollOutputs.payslip.earnings")} lines={earnings} why={why} />
        <PayslipLines title={t("payrollOutputs.payslip.deductions")} lines={deductions} why={why} />
        {employerBorneTax.length > 0 && (
          <div>
            <PayslipLines title={t("payrollOutputs.payslip.employerBorneTax")} lines={employerBorneTax} why={why} />
            <Text size="sm" c="dimmed" mt="xs">
              {t("payrollOutputs.payslip.employerBorneNote")}
            </Text>
          </div>
        )}
        {payments.length > 0 && (
          <Section title={t("payrollOutputs.payslip.payments")}>
            <RowList label={t("payrollOutputs.payslip.payments")}>
              {payments.map(({ method, institutionName, accountMasked, temporary, amount }, index) => (
                <RowListItem
                  // biome-ignore lint/suspicious/noArrayIndexKey: payments have no id, and their order is fixed
                  key={index}
                  title={t.or(`payrollOutputs.payslip.methods.${method}`, method)}
                  meta={factLine(
                    institutionName,
                    accountMasked && isolateLtr(accountMasked),
                    temporary && t("payrollOutputs.payslip.temporary"),
                  )}
                  actions={<Amount>{<PayrollMoney value={amount} />}</Amount>}
                />
              ))}
            </RowList>
          </Section>
        )}
        {advances.length > 0 && (
          <Section
            title={t("payrollOutputs.payslip.advances")}
            action={
              <WhyButton label={t("payrollOutputs.payslip.advances")} text={t("payrollOutputs.payslip.advanceWhy")} />
            }
          >
            <RowList label={t("payrollOutputs.payslip.advances")}>
              {advances.map(({ advanceId, installment, remainingAfter }) => (
                <RowListItem
                  key={advanceId}
                  title={
                    <>
                      {t("payrollOutputs.payslip.installment")}: <PayrollMoney value={installment} />
                    </>
                  }
                  meta={
                    <>
                      {t("payrollOutputs.payslip.remaining")}: <PayrollMoney value={remainingAfter} />
                    </>
                  }
                />
              ))}
            </RowList>
          </Section>
        )}
        {insuredWage && (
          <Text size="sm" c="dimmed">
            {t("payrollOutputs.payslip.insured")}: <PayrollMoney value={insuredWage} />
          </Text>
        )}
      </Stack>
    </PayComponentNamesContext>
  );
}

/**
 * Gives the amounts of payments and of payslip lines one weight and size, so the two kinds of row
 * match.
 */
const Amount = ({ children }: { children: ReactNode }) => (
  <Text span size="sm" fw={600}>
    {children}
  </Text>
);

/**
 * The card at the top: net pay, the exchange rate if the payslip has one, and who was paid, when
 * and under which reference.
 */
function NetCard({ payslip }: { payslip: Payslip }) {
  const t = useT();
  const { number } = useFormat();
  const { language } = usePrefs().prefs;
  // `useLocalizedName()` is a hook that returns a function, which is applied to the employee at
  // once.
  const name = useLocalizedName()(payslip.employee);
  const { employee, exchangeRate, totals, payDate, referenceNo } = payslip;
  // Just null drops the job title row below, so an empty title would still get a row. The job
  // title does not fall back to the other language: with Arabic chosen and `jobTitleAr` null the
  // row is left out even if `jobTitleEn` is set.
  const title = language === "ar" ? employee.jobTitleAr : employee.jobTitleEn;
  // The rate is cut to at most six decimals for display, so 1.23456789 would read 1.234568; the
  // payslip's own value is untouched. Rows whose condition fails put `false` into `items`, which
  // KeyValueList has to skip.
  return (
    <Section
      variant="card"
      title={t("payrollOutputs.payslip.net")}
      action={<ExplainButton explanation={payslip.explanation} title={t("payrollOutputs.payslip.net")} />}
    >
      <div>
        <Text className={classes.net}>
          <MoneyList items={totals.net} />
        </Text>
        {exchangeRate && (
          <Text size="sm" c="dimmed">
            {t("payrollOutputs.payslip.rate", {
              one: isolateLtr(number(1)),
              rate: isolateLtr(number(exchangeRate.rate, { maximumFractionDigits: 6 })),
            })}
          </Text>
        )}
      </div>
      <KeyValueList
        label={t("myPages.payslip.about")}
        items={[
          {
            label: t("myPages.payslip.employee"),
            value: (
              <>
                {name} · <LtrText>{employee.employeeCode}</LtrText>
              </>
            ),
          },
          title !== null && { label: t("myPages.payslip.jobTitle"), value: title },
          { label: t("myPages.payslip.payDate"), value: <DateText value={payDate} /> },
          referenceNo !== null && { label: t("myPages.payslip.reference"), value: <LtrText>{referenceNo}</LtrText> },
        ]}
      />
    </Section>
  );
}

/**
 * PayslipView spreads `currencyTransfer` into the props after checking that it is set, which is
 * why the type strips null.
 */
function TransferNote({ from, converted }: NonNullable<Payslip["currencyTransfer"]>) {
  const t = useT();
  const currency = t(`currency.${from}`);
  // The translation takes strings, so the amount cannot be a PayrollMoney element here. It goes in
  // as it was received, and is isolated together with its currency name so that the two stay side
  // by side.
  return (
    <Alert color="info">
      {t("payrollOutputs.payslip.transfer", {
        converted: isolateLtr(`${converted.amount} ${t(`currency.${converted.currency}`)}`),
        from: currency,
      })}
    </Alert>
  );
}

/**
 * `why` is `unknown` because PayslipLines never looks inside it and only passes it to
 * ExplainButton.
 */
type PayslipLinesProps = { title: string; lines: PayslipLine[]; why: unknown };

/**
 * One titled list of payslip lines, used alike for earnings, deductions and employer-borne tax.
 */
function PayslipLines({ title, lines, why }: PayslipLinesProps) {
  const t = useT();
  const { decimal, month: monthLabel } = useFormat();
  const { language } = usePrefs().prefs;
  // An empty list hides the heading and the explain button too. The check has to stay below the
  // hooks, since React needs them to run on each render, even when `lines` goes from empty to
  // filled.
  if (lines.length === 0) return null;
  const nameOf = ({ lineCode, labelAr, labelEn, month }: PayslipLine) => {
    // Three sources in order: the line's own label in the user's language, the translation for its
    // code, then the bare code. `||` and not `??` lets an empty label fall through as well as
    // null, so `labelEn` of "" with code "X" ends as "X" if that code has no translation.
    const name = (language === "ar" ? labelAr : labelEn) || t.or(`payrollOutputs.payslip.line.${lineCode}`, lineCode);
    // A line that carries a month has it added to its name, which tells apart two lines of the
    // same kind for different months.
    return month ? t("payrollOutputs.payslip.ofMonth", { name, month: monthLabel(month) }) : name;
  };
  // A line without a quantity has no second text. With one, the unit follows after a space, and a
  // missing unit leaves the number alone without a trailing space.
  return (
    <Section title={title} action={<ExplainButton explanation={why} title={title} />}>
      <RowList label={title}>
        {lines.map((line, index) => (
          <RowListItem
            // biome-ignore lint/suspicious/noArrayIndexKey: lines have no id, and their order is fixed
            key={index}
            title={nameOf(line)}
            meta={
              line.quantity &&
              `${decimal(line.quantity, 3)}${line.unit ? ` ${t(`payrollOutputs.payslip.units.${line.unit}`)}` : ""}`
            }
            actions={
              <Amount>
                <PayrollMoney value={line.amount} />
              </Amount>
            }
          />
        ))}
      </RowList>
    </Section>
  );
}
