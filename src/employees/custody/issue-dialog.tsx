import { Alert, Badge, Group, NativeSelect, Text, Textarea } from "@mantine/core";
import { useQuery } from "@tanstack/react-query";
import { useCommand } from "../../client/api/command";
import { DecimalField } from "../../client/kit/decimal-field";
import { FormDialog } from "../../client/kit/dialogs";
import { EmployeeSearchSelect } from "../../client/kit/employee-search";
import { AnchorLink } from "../../client/kit/link";
import { LongSelect } from "../../client/kit/long-select";
import { QueryView } from "../../client/kit/query-view";
import { useForm } from "../../client/kit/use-form";
import { factLine, useFormat, useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { CustodyItem } from "../../contracts/custody";
import type { CustodyIssueBody } from "../../contracts/custody-bodies";
import type { Me } from "../../contracts/me";
import { managesCustodyOf } from "../access";
import {
  custodyItemsQuery,
  issueCustodyItem,
  refreshCustody,
  refreshCustodyItems,
  useCustodyCategories,
  useCustodyCategoryName,
} from "./custody-data";
import { CustodyTitle, useCustodyConditionOptions } from "./custody-parts";

type IssueForm = {
  itemId: string;
  employeeId: string | null;
  quantity: string;
  condition: CustodyItem["condition"] | "";
  note: string;
};

/** How many are handed over; nothing when the stock has no such number left. */
function piecesOf({ quantity }: IssueForm, { tracking, quantityAvailable }: CustodyItem) {
  if (tracking === "unique") return 1;
  const pieces = /^\d+$/.test(quantity.trim()) ? Number(quantity) : 0;
  return pieces >= 1 && pieces <= quantityAvailable ? pieces : undefined;
}

type IssueCustodyDialogProps = {
  /** Asked for when it is not given. */
  employeeId?: string;
  item?: CustodyItem;
  me: Me;
  onClose: () => void;
};

/** Hands something of the company to an employee. */
export function IssueCustodyDialog({ employeeId, item: given, me, onClose }: IssueCustodyDialogProps) {
  const t = useT();
  const { number } = useFormat();
  const conditions = useCustodyConditionOptions();
  useCustodyCategories(me); // they name the groups of items
  const categoryName = useCustodyCategoryName();
  const list = useQuery({ ...custodyItemsQuery, enabled: !given });
  const free = (list.data ?? []).filter(
    ({ archivedAt, quantityAvailable, categoryId }) =>
      !archivedAt && quantityAvailable > 0 && managesCustodyOf(me, categoryId),
  );
  const itemOf = ({ itemId }: IssueForm) => given ?? free.find(({ id }) => id === itemId);

  const issue = useCommand({
    send: ({ item, ...body }: CustodyIssueBody & { item: CustodyItem }) => issueCustodyItem(item, body),
    refresh: employeeId ? refreshCustody : refreshCustodyItems,
    onDone: onClose,
  });
  const { values, set, field, choice, submit } = useForm<IssueForm>(
    { itemId: "", employeeId: employeeId ?? null, quantity: "1", condition: given?.condition ?? "", note: "" },
    (form) => {
      const chosen = itemOf(form);
      return {
        itemId: !chosen && "employees.form.required",
        employeeId: !form.employeeId && "employees.form.required",
        quantity: chosen && !piecesOf(form, chosen) && ["custody.issue.quantityInvalid", { min: number(1) }],
        condition: !form.condition && "employees.form.required",
      };
    },
    issue.error,
  );
  const item = itemOf(values);
  const send = submit((form) => {
    const note = form.note.trim();
    if (item && form.employeeId && form.condition)
      issue.run({
        item,
        employeeId: form.employeeId,
        quantity: piecesOf(form, item),
        condition: form.condition,
        ...(note && { note }),
      });
  });
  const hasNothing = list.data !== undefined && free.length === 0;
  return (
    <FormDialog
      title={t("custody.issue.title")}
      submitLabel={t("custody.issue.submit")}
      command={issue}
      disabled={hasNothing}
      onSubmit={send}
      onClose={onClose}
    >
      {given ? (
        <Group gap="xs">
          <CustodyTitle item={given} />
          <Badge color="neutral">{categoryName(given.categoryId)}</Badge>
        </Group>
      ) : (
        <QueryView
          query={list}
          loading="inline"
          isKept
          isEmpty={() => hasNothing}
          empty={<NothingToIssue canOpenCatalogue={employeeId !== undefined} />}
        >
          {() => (
            <ItemSelect
              items={free}
              {...choice("itemId")}
              onChange={(chosen) => set({ itemId: chosen?.id ?? "", condition: chosen?.condition ?? "" })}
            />
          )}
        </QueryView>
      )}
      {!hasNothing && (
        <>
          {!employeeId && <EmployeeSearchSelect label={t("custody.issue.employee")} {...field("employeeId")} />}
          {item?.tracking === "quantity" && (
            <DecimalField
              label={t("custody.quantity")}
              description={t("custody.issue.available", { count: number(item.quantityAvailable) })}
              withAsterisk
              inputMode="numeric"
              {...field("quantity")}
            />
          )}
          <NativeSelect label={t("custody.issue.condition")} withAsterisk data={conditions} {...field("condition")} />
          <Textarea
            label={t("custody.issue.note")}
            description={t("employees.reason.textHint")}
            rows={2}
            maxLength={1000}
            {...field("note")}
          />
          <Text size="sm" c="dimmed">
            {t("custody.issue.hint")}
          </Text>
        </>
      )}
    </FormDialog>
  );
}

type ItemSelectProps = {
  items: CustodyItem[];
  value: string | null;
  error?: string;
  onChange: (item?: CustodyItem) => void;
};

/** By category. Whoever has the thing in their hand finds it by its number. */
function ItemSelect({ items, onChange, ...field }: ItemSelectProps) {
  const t = useT();
  const nameOf = useLocalizedName();
  const categoryName = useCustodyCategoryName();
  const groups = new Map<string, { value: string; label: string }[]>();
  for (const item of items) {
    const name = categoryName(item.categoryId);
    const group = groups.get(name) ?? [];
    group.push({ value: item.id, label: factLine(nameOf(item), item.serialNumber) });
    groups.set(name, group);
  }
  return (
    <LongSelect
      label={t("custody.item")}
      withAsterisk
      placeholder={t("employees.form.pick")}
      data={Array.from(groups, ([group, options]) => ({ group, items: options }))}
      onChange={(id) => onChange(items.find((item) => item.id === id))}
      {...field}
    />
  );
}

function NothingToIssue({ canOpenCatalogue }: { canOpenCatalogue: boolean }) {
  const t = useT();
  return (
    <Alert color="info">
      {t("custody.issue.noItems")}{" "}
      {canOpenCatalogue && (
        <AnchorLink to="/custody" size="sm">
          {t("custody.issue.toCatalog")}
        </AnchorLink>
      )}
    </Alert>
  );
}
