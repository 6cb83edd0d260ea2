/*
 * Two dialogs for payroll changes that must be given a reason. ReasonStep asks for the reason
 * alone and runs its own command; TwoStepDialog shows the fields first and the reason second, with
 * a command that the caller owns. Both end in ReasonDialog, whose answer goes to the server call.
 */
import type { QueryClient } from "@tanstack/react-query";
import { type ReactNode, useState } from "react";
import { type CommandState, useCommand } from "../client/api/command";
import { FormDialog } from "../client/kit/dialogs";
import { ReasonDialog } from "../client/kit/reason-fields";
import type { AuditedAction } from "../contracts/audited-actions";
import type { ReasonInput } from "../contracts/body";

type ReasonStepProps = {
  action: AuditedAction;
  /** Names the dialog and its button. */
  title: string;
  intro?: string;
  danger?: boolean;
  send: (reason: ReasonInput) => Promise<unknown>;
  refresh: (cache: QueryClient) => Promise<void>;
  onClose: () => void;
};

/** A change that needs nothing but its reason. */
export function ReasonStep({ send, refresh, title, ...dialog }: ReasonStepProps) {
  // `onClose` stays in `dialog` as well, so the dialog closes the same way after a successful send
  // and when the user gives up.
  const command = useCommand({ send, refresh, onDone: dialog.onClose });
  return (
    <ReasonDialog
      {...dialog}
      labels={["payroll"]}
      title={title}
      submitLabel={title}
      command={command}
      onSubmit={command.run}
    />
  );
}

/**
 * The caller holds the command and the field values. The fields in `children` are unmounted while
 * the reason is asked, so a value kept only inside them would be gone on the way back.
 */
type TwoStepDialogProps = {
  title: string;
  nextLabel: string;
  saveLabel: string;
  action: AuditedAction;
  command: CommandState & { reset: () => void };
  /** `useForm`'s: goes on when the fields are right. */
  submit: (goOn: () => void) => () => void;
  onSave: (reason: ReasonInput) => void;
  onClose: () => void;
  children: ReactNode;
};

/** First what changes, then why. Whoever closes the reason is back at the fields. */
export function TwoStepDialog(props: TwoStepDialogProps) {
  const { title, nextLabel, saveLabel, action, command, submit, onSave, onClose, children } = props;
  const [isAsking, ask] = useState(false);
  const goOn = () => {
    // Both steps show the same command, so an error left from an earlier save would greet the user
    // in the reason dialog if it were not cleared first.
    command.reset();
    ask(true);
  };
  // Closing the reason only goes back a step; `onClose` is called from the form alone. Closing the
  // whole dialog after a save is therefore up to the caller's command.
  return isAsking ? (
    <ReasonDialog
      key="reason"
      action={action}
      labels={["payroll"]}
      title={saveLabel}
      submitLabel={saveLabel}
      command={command}
      onSubmit={onSave}
      onClose={() => ask(false)}
    />
  ) : (
    <FormDialog
      key="form"
      title={title}
      columns={2}
      submitLabel={nextLabel}
      command={command}
      onSubmit={submit(goOn)}
      onClose={onClose}
    >
      {children}
    </FormDialog>
  );
}
