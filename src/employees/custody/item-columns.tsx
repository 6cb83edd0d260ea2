import { Text } from "@mantine/core";
import { useQuery } from "@tanstack/react-query";
import { Fragment } from "react";
import { AnchorLink } from "../../client/kit/link";
import { StatusBadge } from "../../client/kit/status-badge";
import type { Column } from "../../client/kit/table";
import { LtrText, MoneyAmount } from "../../client/kit/values";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { hasPermission, meQuery } from "../../client/session/session-data";
import type { CustodyItem } from "../../contracts/custody";
import { managesCustodyOf } from "../access";
import { employeeLink } from "../employee-link";
import { useKnownOrgNames } from "../org-data";
import classes from "./custody.module.css";
import { useCustodyCategoryName } from "./custody-data";
import { custodyTones } from "./custody-parts";
import { CustodyItemPhotos } from "./item-photos";

type ItemProps = { item: CustodyItem };

export const columns: Column<CustodyItem>[] = [
  {
    key: "item",
    header: "custody.item",
    cell: (item, { nameOf }) => (
      <div className={classes.named}>
        <Text span size="sm" fw={500}>
          {nameOf(item)}
        </Text>
        <ItemPhotos item={item} />
      </div>
    ),
    width: "20%",
    phone: "title",
  },
  {
    key: "serial",
    header: "custody.items.columns.serial",
    cell: ({ serialNumber }) => (
      <Text span size="sm" c="dimmed" style={{ whiteSpace: "nowrap" }}>
        {serialNumber ? <LtrText>{serialNumber}</LtrText> : "—"}
      </Text>
    ),
    phoneCell: ({ serialNumber }) => serialNumber && <LtrText>{serialNumber}</LtrText>,
  },
  { key: "category", header: "custody.category", cell: (item) => <CategoryName item={item} /> },
  {
    key: "condition",
    header: "custody.items.columns.condition",
    cell: (item) => <ConditionBadge item={item} />,
    phone: "badge",
  },
  {
    key: "value",
    header: "custody.items.columns.value",
    cell: ({ estimatedValue }) => (estimatedValue ? <MoneyAmount value={estimatedValue} /> : "—"),
    phoneCell: ({ estimatedValue }, { t }) =>
      estimatedValue && (
        <>
          {t("custody.items.valueShort")} <MoneyAmount value={estimatedValue} />
        </>
      ),
    numeric: true,
  },
  {
    key: "holder",
    header: "custody.items.columns.holder",
    cell: (item) => <Holders item={item} />,
    phoneCell: (item, { t }) =>
      item.holders.length > 0 && (
        <>
          {t("custody.items.with")} <Holders item={item} />
        </>
      ),
    width: "20%",
  },
  {
    key: "status",
    header: "custody.items.columns.status",
    cell: (item) => <StatusOfItem item={item} />,
    phone: "badge",
  },
];

const CategoryName = ({ item }: ItemProps) => useCustodyCategoryName()(item.categoryId) || "—";

const ConditionBadge = ({ item: { condition } }: ItemProps) => (
  <StatusBadge tone={condition === "needs_repair" ? "warning" : "neutral"}>
    {useT()(`custody.conditions.${condition}`)}
  </StatusBadge>
);

function ItemPhotos({ item }: ItemProps) {
  const { data: me = null } = useQuery({ ...meQuery, enabled: false }); // its page has read it
  const canEdit = managesCustodyOf(me, item.categoryId) && hasPermission(me, "file.upload");
  return <CustodyItemPhotos item={item} canEdit={canEdit} />;
}

/** How much of a stock is left, or whether somebody has the thing. */
function StatusOfItem({ item }: ItemProps) {
  const t = useT();
  const { number } = useFormat();
  const { tracking, quantityAvailable, quantityTotal, holders } = item;
  const [holder] = holders;
  if (tracking === "quantity")
    return (
      <StatusBadge tone={quantityAvailable > 0 ? "success" : "neutral"}>
        {t("custody.items.available", { available: number(quantityAvailable), total: number(quantityTotal) })}
      </StatusBadge>
    );
  return holder ? (
    <StatusBadge tone={custodyTones[holder.status]}>{t(`custody.statuses.${holder.status}`)}</StatusBadge>
  ) : (
    <StatusBadge tone="success">{t("custody.items.free")}</StatusBadge>
  );
}

function Holders({ item: { tracking, holders } }: ItemProps) {
  const t = useT();
  const { number } = useFormat();
  const nameOf = useKnownOrgNames().person;
  if (holders.length === 0) return "—";
  const isStock = tracking === "quantity";
  return (
    <span className={holders.length > 10 ? classes.manyHolders : undefined}>
      {holders.map(({ assignmentId, employeeId, quantity, status }, index) => (
        <Fragment key={assignmentId}>
          {index > 0 && "، "}
          <AnchorLink {...employeeLink(employeeId)} search={{ tab: "custody" }} inherit>
            <bdi>{nameOf(employeeId) ?? t("employees.activity.openFile")}</bdi>
          </AnchorLink>
          {isStock && ` (${number(quantity)})`}
          {isStock && status !== "held" && ` · ${t(`custody.statuses.${status}`)}`}
        </Fragment>
      ))}
    </span>
  );
}
