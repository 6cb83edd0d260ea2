/*
 * Small display pieces that payroll screens share: money, run status, lists of checks and the
 * "Why?" buttons. They take data from the contracts and turn codes into translated text and tones,
 * without requesting anything themselves. Amounts arrive as values with a currency and are rounded
 * for display alone, so what is shown here should not be read back for calculation.
 */
import { Button, Text } from "@mantine/core";
import IconHelp from "@tabler/icons-react/icons/IconHelp";
import { Fragment, useState } from "react";
import { RowActions } from "../client/kit/actions-menu";
import { Dialog } from "../client/kit/dialogs";
import { EmptyState } from "../client/kit/query-view";
import { RowList, RowListItem } from "../client/kit/row-list";
import { StatusBadge, type Tone } from "../client/kit/status-badge";
import { LtrText } from "../client/kit/values";
import { useFormat } from "../client/prefs/format";
import { useT } from "../client/prefs/translate";
import type { CheckSeverity, PayrollReadiness, PayrollRun, RunHealth } from "../contracts/payroll-runs";
import type { Money } from "../contracts/values";

/** Whole amounts without decimals, others with two. */
export function PayrollMoney({ value }: { value: Money | null | undefined }) {
  const t = useT();
  const { number } = useFormat();
  if (!value) return "-";
  // Decided on the amount before rounding: 1250 shows no decimals, 12.5 shows as 12.50, and 99.999
  // shows as 100.00 and not as 100.
  const digits = Number(value.amount) % 1 === 0 ? 0 : 2;
  // Rounds to hundredths, with halves going up: 0.125 gives 0.13 and -0.125 gives -0.12. An amount
  // of -0.001 rounds to -0, which would be printed with a minus sign.
  const shown = Math.round(Number(value.amount) * 100) / 100 + 0; // the sum turns -0 into 0
  return (
    <LtrText>
      {number(shown, { minimumFractionDigits: digits, maximumFractionDigits: digits })}
      {"\u00A0"}
      <bdi>{t(`currency.${value.currency}`)}</bdi>
    </LtrText>
  );
}

/** An amount in each currency. */
export function MoneyList({ items }: { items: Money[] | null | undefined }) {
  if (!items?.length) return "-";
  // The currency is the key, so the list must hold at most one amount for each currency; amounts
  // in the same one have to be summed before.
  return items.map((value, index) => (
    <Fragment key={value.currency}>
      {index > 0 && " · "}
      <PayrollMoney value={value} />
    </Fragment>
  ));
}

/**
 * Typed over the statuses of a run, so a new status has to be given a tone before the code
 * compiles.
 */
const statusTones: Record<PayrollRun["status"], Tone> = {
  draft: "neutral",
  calculating: "info",
  calculated: "info",
  hr_review: "warning",
  finance_review: "warning",
  executive_review: "warning",
  approved: "success",
  locked: "info",
  paid: "success",
  cancelled: "danger",
};

export const RunStatusBadge = ({ status }: { status: PayrollRun["status"] }) => (
  <StatusBadge tone={statusTones[status]}>{useT()(`payroll.status.${status}`)}</StatusBadge>
);

const severityTones: Record<CheckSeverity, Tone> = { blocking: "danger", warning: "warning", info: "neutral" };

/**
 * The union ties `kind` to its own type of items, so readiness items cannot be shown under the
 * health titles or the other way round.
 */
type PayrollCheckListProps =
  { kind: "readiness"; items: PayrollReadiness["items"] } | { kind: "health"; items: RunHealth["checks"] };

/** What the server found before or after a calculation, and where it is put right. */
export function PayrollCheckList({ kind, items }: PayrollCheckListProps) {
  const t = useT();
  const { decimal } = useFormat();
  // Just the health checks carry a hint on how to fix them. A code without a hint gives an empty
  // string, which the filter on `meta` drops together with a missing count, so no stray dash is
  // left.
  const fixOf = (code: string) => (kind === "health" ? t.or(`payroll.health.fixes.${code}`, "") : "");
  return (
    <RowList label={t(`payroll.${kind}.title`)}>
      {items.map((item) => {
        // Not every item type has a `link`, so its presence is tested first. Without one the row
        // has no action.
        const link = "link" in item ? item.link : null;
        // Falls back to the code itself, so a check that has no translation yet still appears in
        // the list.
        const title = t.or(`payroll.${kind}.codes.${item.code}`, item.code);
        const count = item.count > 0 && t("payroll.count", { count: decimal(item.count, 0) });
        return (
          <RowListItem
            key={item.code}
            title={title}
            badges={
              <StatusBadge tone={severityTones[item.severity]}>{t(`payroll.severity.${item.severity}`)}</StatusBadge>
            }
            meta={[count, fixOf(item.code)].filter(Boolean).join(" — ")}
            actions={
              link && (
                <RowActions
                  actions={[
                    {
                      label: t("payroll.fix"),
                      buttonName: `${t("payroll.fix")}: ${title}`,
                      variant: "light",
                      to: link as "/", // the server names the screen, so no table of routes can check it
                    },
                  ]}
                />
              )
            }
          />
        );
      })}
    </RowList>
  );
}

/** Opens a text that says how a figure comes about. */
export function WhyButton({ text, label }: { text: string; label: string }) {
  // Each button holds its own open state, and its dialog is mounted only while that is true.
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <WhyLink label={label} onClick={() => setOpen(true)} />
      {isOpen && (
        <Dialog title={label} onClose={() => setOpen(false)}>
          <Text size="sm">{text}</Text>
        </Dialog>
      )}
    </>
  );
}

/** The small "Why?" beside a figure. */
export function WhyLink({ label, onClick }: { label?: string; onClick: () => void }) {
  // With a label the accessible name becomes "Why?: label" in the user's language, which tells
  // several of these buttons apart and still begins with the visible text.
  const t = useT();
  return (
    <Button
      variant="subtle"
      size="compact-sm"
      leftSection={<IconHelp size={16} />}
      aria-label={label ? `${t("payroll.why")}: ${label}` : t("payroll.why")}
      onClick={onClick}
    >
      {t("payroll.why")}
    </Button>
  );
}

/** In place of what a run has only after its calculation. */
export const NotYetNotice = ({ title }: { title: string }) => <EmptyState compact card title={title} />;
