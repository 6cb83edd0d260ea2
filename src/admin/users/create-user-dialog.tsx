/*
 * Shows the form that creates a user, linked to an employee if wanted. The rules of the form live
 * in the functions of `new-user`; this dialog holds the state and passes it through them. Picking
 * an employee fills in names and contacts, and submitting turns the raw values into the request
 * body.
 */
import { Checkbox, Text, TextInput } from "@mantine/core";
import { useState } from "react";
import { useCommand } from "../../client/api/command";
import { FormDialog } from "../../client/kit/dialogs";
import { EmployeeSearchSelect } from "../../client/kit/employee-search";
import { FullRow } from "../../client/kit/full-row";
import { useForm } from "../../client/kit/use-form";
import { useT } from "../../client/prefs/translate";
import { refreshAdmin } from "../admin-data";
import { bodyOfNewUser, checkNewUser, type Details, detailsOf, emptyUser, fillIn, type NewUser } from "./new-user";
import { createUser } from "./users-data";

export function CreateUserDialog({ onClose }: { onClose: () => void }) {
  const t = useT();
  const create = useCommand({
    // The body is built only here, so the form keeps the text just as it was typed.
    send: (user: NewUser) => createUser(bodyOfNewUser(user)),
    refresh: refreshAdmin,
    onDone: onClose,
  });
  const { values, set, field, box, submit } = useForm(emptyUser, checkNewUser, create.error);
  // Remembers what the last picked employee brought, which is how `fillIn` tells such values from
  // typed ones.
  const [filled, setFilled] = useState<Details | null>(null);
  // `as const` keeps `"ltr"` a literal type, as the inputs' `dir` needs. These fields read from
  // left to right even on an Arabic page.
  const latin = { dir: "ltr", autoComplete: "off" } as const;
  return (
    <FormDialog
      title={t("admin.users.createTitle")}
      columns={2}
      command={create}
      submitLabel={t("admin.users.create")}
      onSubmit={submit(create.run)}
      onClose={onClose}
    >
      <FullRow>
        <Checkbox
          label={t("admin.users.linkEmployee")}
          description={t("admin.users.linkEmployeeHint")}
          {...box("isEmployee")}
        />
      </FullRow>
      {values.isEmployee && (
        <FullRow>
          <EmployeeSearchSelect
            label={t("admin.users.employee")}
            {...field("employeeId")}
            onPick={(employee) => {
              const details = detailsOf(employee);
              // `filled` is still the previous employee's details here, since the new state shows
              // only in the next render. Passing `details` twice would make the old employee's
              // values look typed, and they would stay.
              set(fillIn(values, filled, details));
              setFilled(details);
            }}
          />
        </FullRow>
      )}
      <TextInput label={t("admin.users.nameAr")} withAsterisk autoComplete="off" {...field("nameAr")} />
      <TextInput label={t("admin.users.nameEn")} withAsterisk {...latin} {...field("nameEn")} />
      <FullRow>
        <Text size="sm" c="dimmed">
          {t("admin.users.contactHint")}
        </Text>
      </FullRow>
      <TextInput label={t("admin.users.email")} type="email" {...latin} {...field("email")} />
      <TextInput
        label={t("admin.users.phone")}
        description={t("admin.users.phoneHint")}
        type="tel"
        {...latin}
        {...field("phone")}
      />
    </FormDialog>
  );
}
