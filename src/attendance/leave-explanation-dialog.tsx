import { Stack, Text } from "@mantine/core";
import { useQuery } from "@tanstack/react-query";
import { Dialog } from "../client/kit/dialogs";
import { QueryView } from "../client/kit/query-view";
import { RowList, RowListItem } from "../client/kit/row-list";
import { LtrText } from "../client/kit/values";
import { factLine, useFormat } from "../client/prefs/format";
import { useT } from "../client/prefs/translate";
import type { ExplanationNode } from "../contracts/explanation";
import type { LeaveType } from "../contracts/leave-types";
import { LeaveAvailabilityFigures } from "./leave-availability";
import { leaveExplanationQuery } from "./leave-data";
import { LeaveErrorAlert, useLeaveTypeName } from "./leave-parts";

type LeaveBalanceExplanationDialogProps = {
  /** Null for the user's own balance. */
  employeeId: string | null;
  type: LeaveType;
  onClose: () => void;
};

/** The lines that a balance is the sum of. */
export function LeaveBalanceExplanationDialog({ employeeId, type, onClose }: LeaveBalanceExplanationDialogProps) {
  const t = useT();
  const { decimal } = useFormat();
  const typeName = useLeaveTypeName();
  const explanation = useQuery(leaveExplanationQuery(employeeId, type.id));
  return (
    <Dialog size="lg" title={t("leave.explain.title", { type: typeName(type.id) })} onClose={onClose}>
      <QueryView query={explanation} Failure={LeaveErrorAlert}>
        {({ explanation: { value, children = [] }, availability }) => (
          <Stack>
            <Text>{t("leave.explain.total", { n: decimal(daysIn(value) ?? 0) })}</Text>
            {children.length === 0 ? (
              <Text c="dimmed">{t("leave.explain.empty")}</Text>
            ) : (
              <RowList label={t("leave.explain.lines")}>
                {children.map((line, index) => (
                  // biome-ignore lint/suspicious/noArrayIndexKey: lines have no id, and their order is fixed
                  <Line key={`${line.code} ${index}`} line={line} />
                ))}
              </RowList>
            )}
            <LeaveAvailabilityFigures balance={availability} />
          </Stack>
        )}
      </QueryView>
    </Dialog>
  );
}

function Line({ line }: { line: ExplanationNode }) {
  const textOf = useExplanationText();
  const days = daysIn(line.value);
  return (
    <RowListItem
      title={textOf(line)}
      meta={factLine(...(line.children ?? []).map(textOf))}
      actions={days !== undefined && <SignedDays value={days} />}
    />
  );
}

/** A balance is a number of days; other figures explained this way are amounts. */
const daysIn = (value: ExplanationNode["value"]) => (typeof value === "number" ? value : undefined);

/** A line in words, with each of its values formatted by what its name says it is. */
function useExplanationText() {
  const t = useT();
  const { date, decimal, digits, month } = useFormat();
  const format = (name: string, value: unknown) => {
    if (value === null || value === undefined) return "";
    if (["fromYear", "leaveYear", "year"].includes(name)) return digits(String(value));
    if (typeof value === "number") return decimal(value);
    if (name === "month") return month(String(value));
    return ["from", "to", "asOf", "date", "effectiveOn"].includes(name) ? date(String(value)) : String(value);
  };
  return ({ code, params, value }: ExplanationNode) => {
    const values = { annualDays: value, ...params };
    const formatted = Object.entries(values).map(([name, each]) => [name, format(name, each)]);
    return t.or(`leave.explain.${code}`, code, Object.fromEntries(formatted));
  };
}

export function SignedDays({ value }: { value: number }) {
  const { decimal } = useFormat();
  const sign = value > 0 ? "+" : value < 0 ? "\u2212" : "";
  return (
    <Text span size="sm" fw={600}>
      <LtrText>
        {sign}
        {decimal(Math.abs(value))}
      </LtrText>
    </Text>
  );
}
