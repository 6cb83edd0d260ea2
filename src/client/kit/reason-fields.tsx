import { NativeSelect, Stack, Textarea } from "@mantine/core";
import type { ReactNode } from "react";
import type { AuditedAction } from "../../contracts/audited-actions";
import type { ReasonInput } from "../../contracts/body";
import type { CommandState } from "../api/command";
import { useT } from "../prefs/translate";
import { FormDialog } from "./dialogs";
import { FullRow } from "./full-row";
import { type ReasonState, useReason } from "./reason";
import { useReasonLabel } from "./reason-label";

type ReasonFieldsProps = {
  state: ReasonState;
  /** The areas whose `reasons` name the codes, such as `leave`, the first before the next. */
  labels?: string[];
};

export function ReasonFields({ state, labels = [] }: ReasonFieldsProps) {
  const nameOf = useReasonLabel(...labels);
  return (
    <FullRow>
      <Stack gap="sm">
        <ReasonCode state={state} nameOf={nameOf} />
        <ReasonText state={state} rows={3} />
      </Stack>
    </FullRow>
  );
}

type ApproveNowReasonFieldsProps = {
  state: ReasonState;
  /** The group of messages that names the codes. */
  labels?: string;
};

/** With `useApproveNowReason`: the text is asked for only where it counts. */
export function ApproveNowReasonFields({ state, labels = "approveNowReason.codes" }: ApproveNowReasonFieldsProps) {
  const t = useT();
  return (
    <FullRow>
      <Stack gap="sm">
        <ReasonCode state={state} nameOf={(code) => t.or(`${labels}.${code}`, code)} />
        {state.textRequired && <ReasonText state={state} rows={2} />}
      </Stack>
    </FullRow>
  );
}

function ReasonCode({ state, nameOf }: { state: ReasonState; nameOf: (code: string) => string }) {
  const t = useT();
  if (state.codes.length === 0) return null;
  return (
    <NativeSelect
      label={t("employees.reason.code")}
      withAsterisk
      data={[
        { value: "", label: t("employees.reason.pick") },
        ...state.codes.map((code) => ({ value: code, label: nameOf(code) })),
      ]}
      value={state.code}
      onChange={(event) => state.setCode(event.currentTarget.value)}
      error={state.codeError}
    />
  );
}

function ReasonText({ state, rows }: { state: ReasonState; rows: number }) {
  const t = useT();
  return (
    <Textarea
      label={t("employees.reason.text")}
      description={!state.textRequired && t("employees.reason.textHint")}
      withAsterisk={state.textRequired}
      rows={rows}
      maxLength={1000}
      value={state.text}
      onChange={(event) => state.setText(event.currentTarget.value)}
      error={state.textError}
    />
  );
}

type ReasonDialogProps = {
  /** The audited change, whose rule decides which reasons are offered and whether one is needed. */
  action: AuditedAction;
  title: string;
  intro?: string;
  labels?: string[];
  columns?: number;
  submitLabel: string;
  danger?: boolean;
  command: CommandState;
  onSubmit: (reason: ReasonInput) => void;
  onClose: () => void;
  /** Fields above the reason, judged by `onSubmit` once there is one. To mark all at once, a `FormDialog` has `useForm` and `ReasonFields`. */
  children?: ReactNode;
};

/** Asks why before an audited change. */
export function ReasonDialog({ action, labels, onSubmit, children, ...dialog }: ReasonDialogProps) {
  const reason = useReason(action);
  return (
    <FormDialog {...dialog} onSubmit={() => reason.check() && onSubmit(reason.body)}>
      {children}
      <ReasonFields state={reason} labels={labels} />
    </FormDialog>
  );
}
