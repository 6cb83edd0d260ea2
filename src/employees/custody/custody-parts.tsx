import { Text } from "@mantine/core";
import { FullRow } from "../../client/kit/full-row";
import { StatusBadge, type Tone } from "../../client/kit/status-badge";
import { LtrText } from "../../client/kit/values";
import { factLine, useFormat, useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { CustodyAssignment, CustodyCategory } from "../../contracts/custody";
import type { Me } from "../../contracts/me";
import { custodyConditions } from "../../contracts/shared-lists";

export const custodyTones: Record<CustodyAssignment["status"], Tone> = {
  pending_ack: "warning",
  held: "info",
  returned: "neutral",
  transferred: "neutral",
  lost: "danger",
  settled: "neutral",
};

export function CustodyLineStatusBadge({ line: { status, settlement } }: { line: CustodyAssignment }) {
  const t = useT();
  const isSettled = status === "settled" && settlement;
  return (
    <StatusBadge tone={custodyTones[status]}>
      {t(isSettled ? `custody.settlements.${settlement}` : `custody.statuses.${status}`)}
    </StatusBadge>
  );
}

type Titled = Pick<CustodyAssignment["item"], "nameAr" | "nameEn" | "serialNumber">;

/** What the thing is called, and its number. */
export const CustodyTitle = ({ item }: { item: Titled }) => (
  <span>
    {useLocalizedName()(item)}
    {item.serialNumber && (
      <Text span size="sm" c="dimmed" ms="xs">
        <LtrText>{item.serialNumber}</LtrText>
      </Text>
    )}
  </span>
);

/** Which of an employee's things a dialog is about. */
export const CustodyLineItem = ({ line }: { line: CustodyAssignment }) => (
  <FullRow>
    <Text size="sm" fw={600}>
      <CustodyTitle item={line.item} />
    </Text>
  </FullRow>
);

/** Tells a line in two texts: what it is about, and what became of it. */
export function useCustodyLineFacts() {
  const t = useT();
  const { date, number } = useFormat();
  const condition = (value: CustodyAssignment["conditionAtReturn"]) => (value ? t(`custody.conditions.${value}`) : "");
  return (line: CustodyAssignment) => {
    const { acknowledgedAt, returnedAt, returnConfirmedAt, closedAt } = line;
    const isPassedOn = line.status === "transferred";
    return {
      main: factLine(
        line.item.tracking === "quantity" && t("custody.facts.quantity", { count: number(line.quantity) }),
        t("custody.facts.issued", { date: date(line.issuedAt), condition: condition(line.conditionAtIssue) }),
      ),
      more: factLine(
        acknowledgedAt &&
          t(`custody.facts.acknowledged.${line.acknowledgedVia ?? "app"}`, { date: date(acknowledgedAt) }),
        returnedAt &&
          t("custody.facts.returned", { date: date(returnedAt), condition: condition(line.conditionAtReturn) }),
        returnConfirmedAt && t("custody.facts.returnConfirmed", { date: date(returnConfirmedAt) }),
        isPassedOn && closedAt && t("custody.facts.transferred", { date: date(closedAt) }),
        !isPassedOn && line.transferredFromId && t("custody.facts.fromTransfer"),
      ),
    };
  };
}

/** The conditions an item can be in, for a select that starts with none chosen. */
export function useCustodyConditionOptions() {
  const t = useT();
  return [
    { value: "", label: t("employees.form.pick") },
    ...custodyConditions.map((value) => ({ value, label: t(`custody.conditions.${value}`) })),
  ];
}

/** Whether somebody keeps a category. Who it is stays between them and whoever manages all custody. */
export function useCustodianText(me: Me) {
  const t = useT();
  return ({ custodianUserId }: CustodyCategory) => {
    if (!custodianUserId) return t("custody.categories.noCustodian");
    return t(`custody.categories.${custodianUserId === me.user.id ? "custodianYou" : "custodianSet"}`);
  };
}
