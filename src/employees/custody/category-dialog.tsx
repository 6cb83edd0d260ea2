import { Button, Group, Text, TextInput } from "@mantine/core";
import { useState } from "react";
import { useCommand } from "../../client/api/command";
import { FormDialog } from "../../client/kit/dialogs";
import { EmployeeSearchSelect } from "../../client/kit/employee-search";
import { FullRow } from "../../client/kit/full-row";
import { useForm } from "../../client/kit/use-form";
import { useT } from "../../client/prefs/translate";
import type { CustodyCategory } from "../../contracts/custody";
import type { CustodyCategoryBody } from "../../contracts/custody-bodies";
import type { Me } from "../../contracts/me";
import { createCustodyCategory, refreshCustodyCategories, updateCustodyCategory } from "./custody-data";
import { useCustodianText } from "./custody-parts";

type CustodyCategoryDialogProps = {
  /** Null for a new one. */
  category: CustodyCategory | null;
  me: Me;
  onClose: () => void;
};

export function CustodyCategoryDialog({ category, me, onClose }: CustodyCategoryDialogProps) {
  const t = useT();
  const custodianText = useCustodianText(me);
  const [asksForCustodian, askForCustodian] = useState(!category?.custodianUserId);
  const save = useCommand({
    send: (body: CustodyCategoryBody) =>
      category ? updateCustodyCategory(category, body) : createCustodyCategory(body),
    refresh: refreshCustodyCategories,
    onDone: onClose,
  });
  const { field, submit } = useForm(
    { nameAr: category?.nameAr ?? "", nameEn: category?.nameEn ?? "", custodianUserId: null as string | null },
    ({ nameAr }) => ({ nameAr: !nameAr.trim() && "employees.form.required" }),
    save.error,
  );
  const send = submit(({ nameAr, nameEn, custodianUserId }) =>
    save.run({
      nameAr: nameAr.trim(),
      nameEn: nameEn.trim() || null,
      // What was never asked stays as it is.
      ...((custodianUserId || (category?.custodianUserId && asksForCustodian)) && { custodianUserId }),
    }),
  );
  return (
    <FormDialog
      title={t(category ? "custody.categories.edit" : "custody.categories.add")}
      columns={2}
      command={save}
      onSubmit={send}
      onClose={onClose}
    >
      <TextInput label={t("employees.fields.nameAr")} withAsterisk maxLength={200} {...field("nameAr")} />
      <TextInput label={t("employees.fields.nameEn")} dir="ltr" maxLength={200} {...field("nameEn")} />
      <FullRow>
        {asksForCustodian || !category ? (
          <EmployeeSearchSelect
            label={t("custody.categories.custodian")}
            description={t("custody.categories.custodianHint")}
            withUser
            {...field("custodianUserId")}
          />
        ) : (
          <Group gap="xs">
            <Text size="sm">
              {t("custody.categories.custodian")}: {custodianText(category)}
            </Text>
            <Button variant="subtle" size="compact-sm" onClick={() => askForCustodian(true)}>
              {t("custody.categories.custodianChange")}
            </Button>
          </Group>
        )}
      </FullRow>
    </FormDialog>
  );
}
