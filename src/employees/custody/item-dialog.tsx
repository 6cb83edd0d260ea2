import { NativeSelect, SegmentedControl, Stack, Text, TextInput } from "@mantine/core";
import { useState } from "react";
import { useCommand } from "../../client/api/command";
import { DecimalField } from "../../client/kit/decimal-field";
import { FormDialog } from "../../client/kit/dialogs";
import { FullRow } from "../../client/kit/full-row";
import { useForm } from "../../client/kit/use-form";
import { useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { type CustodyCategory, type CustodyItem, custodyTrackings } from "../../contracts/custody";
import { createCustodyItem, refreshCustodyItems, updateCustodyItem } from "./custody-data";
import { useCustodyConditionOptions } from "./custody-parts";
import { bodyOfItem, changesOfItem, checkItem, type ItemForm, itemForm } from "./item-form";

type CustodyItemDialogProps = {
  /** Null for a new one. */
  item: CustodyItem | null;
  /** Those that the user may put it in. */
  categories: CustodyCategory[];
  onClose: () => void;
};

export function CustodyItemDialog({ item, categories, onClose }: CustodyItemDialogProps) {
  const t = useT();
  const nameOf = useLocalizedName();
  const conditions = useCustodyConditionOptions();
  const save = useCommand({
    send: (form: ItemForm) =>
      item ? updateCustodyItem(item, changesOfItem(form, item)) : createCustodyItem(bodyOfItem(form)),
    refresh: refreshCustodyItems,
    onDone: onClose,
  });
  const [initial] = useState(() => itemForm(item, categories));
  const { values, field, submit } = useForm(initial, checkItem, save.error);
  return (
    <FormDialog
      title={t(item ? "custody.items.edit" : "custody.items.add")}
      columns={2}
      command={save}
      onSubmit={submit(save.run)}
      onClose={onClose}
    >
      <FullRow>
        <NativeSelect
          label={t("custody.category")}
          withAsterisk
          data={[
            { value: "", label: t("employees.form.pick") },
            ...categories.map((category) => ({ value: category.id, label: nameOf(category) })),
          ]}
          {...field("categoryId")}
        />
      </FullRow>
      <TextInput label={t("employees.fields.nameAr")} withAsterisk maxLength={200} {...field("nameAr")} />
      <TextInput label={t("employees.fields.nameEn")} dir="ltr" maxLength={200} {...field("nameEn")} />
      {!item && <TrackingSwitch {...field("tracking")} />}
      <TextInput
        label={t("custody.items.serial")}
        description={t("custody.items.serialHint")}
        dir="ltr"
        maxLength={100}
        autoCapitalize="characters"
        autoCorrect="off"
        autoComplete="off"
        spellCheck={false}
        {...field("serialNumber")}
      />
      {values.tracking === "quantity" && (
        <DecimalField
          label={t("custody.items.quantityTotal")}
          withAsterisk
          inputMode="numeric"
          maxLength={6}
          {...field("quantityTotal")}
        />
      )}
      <NativeSelect label={t("custody.items.condition")} withAsterisk data={conditions} {...field("condition")} />
      <DecimalField label={t("custody.items.value")} description={t("custody.items.valueHint")} {...field("value")} />
      <NativeSelect
        label={t("custody.currency")}
        data={(["USD", "SYP"] as const).map((value) => ({ value, label: t(`employees.currencies.${value}`) }))}
        {...field("currency")}
      />
    </FormDialog>
  );
}

type TrackingSwitchProps = { value: CustodyItem["tracking"]; onChange: (value: CustodyItem["tracking"]) => void };

/** One thing with a number, or a stock of like things. */
function TrackingSwitch({ value, onChange }: TrackingSwitchProps) {
  const t = useT();
  return (
    <FullRow>
      <Stack gap={4}>
        <Text size="sm" fw={500}>
          {t("custody.items.tracking")}
        </Text>
        <SegmentedControl
          aria-label={t("custody.items.tracking")}
          data={custodyTrackings.map((tracking) => ({ value: tracking, label: t(`custody.trackings.${tracking}`) }))}
          value={value}
          onChange={onChange}
        />
        <Text size="xs" c="dimmed">
          {t(`custody.items.trackingHints.${value}`)}
        </Text>
      </Stack>
    </FullRow>
  );
}
