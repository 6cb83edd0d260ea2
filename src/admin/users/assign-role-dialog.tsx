/*
 * Shows the form that gives a user a role, together with the scope on which it acts. The form's
 * values pass through the check on submit and then to the command, which refreshes the admin data
 * and closes the dialog. Choosing a role can suggest a scope, and the scope decides whether a
 * place must be picked too.
 */
import { NativeSelect } from "@mantine/core";
import { useCommand } from "../../client/api/command";
import { FormDialog } from "../../client/kit/dialogs";
import { type FormErrors, useForm } from "../../client/kit/use-form";
import { useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { Role } from "../../contracts/accounts";
import { type PermissionScope, permissionScopes } from "../../contracts/permissions";
import { refreshAdmin } from "../admin-data";
import { templateOf, usePlaces, useRoleName } from "./role-names";
import { assignRole } from "./users-data";

/**
 * The cast lets `Assignment` hold either a real scope or the `""` of a select where nothing is
 * picked.
 */
const empty = { roleId: "", scope: "" as PermissionScope | "", scopeRefId: "" };
type Assignment = typeof empty;

const hasPlace = (scope: Assignment["scope"]) => scope === "branch" || scope === "department";
/**
 * A field in order gets `false`, a faulty one the key of its message. With a role, scope `branch`
 * and no place, only `scopeRefId` is faulty; with no scope, the place is not asked for.
 */
const check = ({ roleId, scope, scopeRefId }: Assignment): FormErrors<Assignment> => ({
  roleId: !roleId && "admin.form.required",
  scope: !scope && "admin.form.required",
  scopeRefId: hasPlace(scope) && !scopeRefId && "admin.form.required",
});

type AssignRoleDialogProps = { userId: string; roles: Role[]; onClose: () => void };

export function AssignRoleDialog({ userId, roles, onClose }: AssignRoleDialogProps) {
  const t = useT();
  const nameOf = useLocalizedName();
  const roleName = useRoleName();
  const { branches, departments } = usePlaces();
  const assign = useCommand({
    // The fallback to `self` narrows the type, as `""` is no `PermissionScope`. Spreading `false`
    // adds nothing, so a place is sent only with a scope that has one.
    send: ({ roleId, scope, scopeRefId }: Assignment) =>
      assignRole({ userId, roleId, scope: scope || "self", ...(hasPlace(scope) && { scopeRefId }) }),
    refresh: refreshAdmin,
    onDone: onClose,
  });
  const { values, set, field, submit } = useForm(empty, check, assign.error);
  const pick = { value: "", label: t("admin.form.pick") };

  function chooseRole(roleId: string) {
    const role = roles.find(({ id }) => id === roleId);
    // The role's default scope is only a suggestion: a scope that is already set stays when the
    // role changes. The place needs no clearing here, because each change of scope in its own
    // select has already emptied it.
    set({ roleId, scope: values.scope || (role && templateOf(role)?.defaultScope) || "" });
  }
  return (
    <FormDialog
      title={t("admin.assign.title")}
      command={assign}
      submitLabel={t("admin.assign.submit")}
      onSubmit={submit(assign.run)}
      onClose={onClose}
    >
      <NativeSelect
        label={t("admin.assign.role")}
        withAsterisk
        data={[
          pick,
          ...roles.filter(({ archivedAt }) => !archivedAt).map((role) => ({ value: role.id, label: roleName(role) })),
        ]}
        {...field("roleId")}
        onChange={(event) => chooseRole(event.currentTarget.value)}
      />
      <NativeSelect
        label={t("admin.assign.scope")}
        description={t("admin.assign.scopeHint")}
        withAsterisk
        data={[pick, ...permissionScopes.map((value) => ({ value, label: t(`admin.scope.${value}`) }))]}
        {...field("scope")}
        onChange={(event) => set({ scope: event.currentTarget.value as Assignment["scope"], scopeRefId: "" })}
      />
      {(values.scope === "branch" || values.scope === "department") && (
        <NativeSelect
          label={t(`admin.assign.${values.scope}`)}
          withAsterisk
          data={[
            pick,
            ...(values.scope === "branch" ? branches : departments).map((place) => ({
              value: place.id,
              label: nameOf(place),
            })),
          ]}
          {...field("scopeRefId")}
        />
      )}
    </FormDialog>
  );
}
