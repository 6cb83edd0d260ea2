import { Checkbox, NativeSelect, Text, Textarea } from "@mantine/core";
import { useQuery } from "@tanstack/react-query";
import { useState } from "react";
import { useCommand } from "../../client/api/command";
import { DecimalField } from "../../client/kit/decimal-field";
import { FormDialog } from "../../client/kit/dialogs";
import { QueryView } from "../../client/kit/query-view";
import { type FormErrors, useForm } from "../../client/kit/use-form";
import { useFormat, useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { hasPermission, useMe } from "../../client/session/session-data";
import type { InternalAccessRequest, RoleOption } from "../../contracts/staff-access";
import { createAccessGrant, grantRolesQuery, refreshInternalAccess, rejectAccessRequest } from "./staff-access-data";

const mostDays = 30;
const dayLength = 86_400_000;
const withinBounds = (typed: string) =>
  /\d/.test(typed) ? String(Math.min(mostDays, Math.max(1, Math.round(Number(typed) || 1)))) : "";

type DialogProps = { request: InternalAccessRequest; onClose: () => void };
type ApproveAccessDialogProps = DialogProps & { memberName: string };

export function ApproveAccessDialog(props: ApproveAccessDialogProps) {
  const roles = useQuery(grantRolesQuery);
  // The form begins with the role that was asked for, so it waits for the list.
  return (
    <QueryView query={roles} loading="inline" isKept>
      {(options) => <ApproveForm {...props} roles={options} />}
    </QueryView>
  );
}

function ApproveForm({ request, memberName, roles, onClose }: ApproveAccessDialogProps & { roles: RoleOption[] }) {
  const t = useT();
  const { counted, number } = useFormat();
  const nameOf = useLocalizedName();
  const mayGrantPayroll = hasPermission(useMe(), "payrollAccess.grant");
  const initial = {
    roleId: roles.find(({ key }) => key !== null && key === request.suggestedRoleKey)?.id ?? "",
    days: String(Math.min(request.requestedDays, mostDays)),
    payrollAccess: mayGrantPayroll && request.wantsPayroll,
    reason: request.reasonNote,
  };
  type Form = typeof initial;
  const check = ({ roleId, days, reason }: Form): FormErrors<Form> => ({
    roleId: !roleId && "internalAccess.form.required",
    days: !/^([1-9]|[12]\d|30)$/.test(days) && ["internalAccess.form.daysRange", { max: number(mostDays) }],
    reason: !reason.trim() && "internalAccess.form.required",
  });
  const approve = useCommand({
    send: ({ days, reason, ...form }: Form) => {
      const now = Date.now();
      return createAccessGrant({
        ...form,
        internalUserId: request.internalUserId,
        startsAt: new Date(now).toISOString(),
        expiresAt: new Date(now + Number(days) * dayLength).toISOString(),
        internalAccessRequestId: request.id,
        reason: reason.trim(),
      });
    },
    refresh: refreshInternalAccess,
    onDone: onClose,
  });
  const { values, set, field, box, submit } = useForm(initial, check, approve.error);
  return (
    <FormDialog
      title={t("internalAccess.form.title")}
      intro={t("internalAccess.form.intro", {
        name: memberName,
        days: counted("internalAccess.dayCount", request.requestedDays),
      })}
      command={approve}
      submitLabel={t("internalAccess.form.submit")}
      onSubmit={submit(approve.run)}
      onClose={onClose}
    >
      <NativeSelect
        label={t("internalAccess.form.role")}
        withAsterisk
        data={[
          { value: "", label: t("internalAccess.form.pick") },
          ...roles.map((role) => ({ value: role.id, label: nameOf(role) || (role.key ?? "") })),
        ]}
        {...field("roleId")}
      />
      <DecimalField
        label={t("internalAccess.form.days")}
        description={t("internalAccess.form.daysHint", { max: number(mostDays) })}
        withAsterisk
        inputMode="numeric"
        {...field("days")}
        onBlur={() => set({ days: withinBounds(values.days) })}
      />
      {mayGrantPayroll && (
        <Checkbox
          label={t("internalAccess.form.payroll")}
          description={t("internalAccess.form.payrollHint")}
          {...box("payrollAccess")}
        />
      )}
      {!mayGrantPayroll && request.wantsPayroll && (
        <Text size="sm" c="var(--zarnel-warning)" role="note">
          {t("internalAccess.form.payrollDenied")}
        </Text>
      )}
      <Textarea
        label={t("internalAccess.form.reason")}
        description={t("internalAccess.form.reasonHint")}
        withAsterisk
        rows={3}
        maxLength={1000}
        {...field("reason")}
      />
    </FormDialog>
  );
}

export function RejectAccessDialog({ request, onClose }: DialogProps) {
  const t = useT();
  const [note, setNote] = useState("");
  const reject = useCommand({
    send: () => rejectAccessRequest(request.id, note.trim()),
    refresh: refreshInternalAccess,
    onDone: onClose,
  });
  return (
    <FormDialog
      title={t("internalAccess.reject.title")}
      intro={t("internalAccess.reject.text")}
      danger
      command={reject}
      submitLabel={t("internalAccess.reject.submit")}
      onSubmit={() => reject.run()}
      onClose={onClose}
    >
      <Textarea
        label={t("internalAccess.reject.note")}
        rows={3}
        maxLength={500}
        value={note}
        onChange={(event) => setNote(event.currentTarget.value)}
      />
    </FormDialog>
  );
}
