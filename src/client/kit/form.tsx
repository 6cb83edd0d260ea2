import { Box, Button, Group, Stack, Text, Title } from "@mantine/core";
import { type CSSProperties, type FormEvent, type ReactNode, useEffect, useId, useRef } from "react";
import { flushSync } from "react-dom";
import type { CommandState } from "../api/command";
import { useT } from "../prefs/translate";
import { ErrorAlert } from "./error-alert";
import classes from "./kit.module.css";
import { ReloadOnConflict } from "./query-view";

type FormGridProps = {
  /** The accessible name of the form. */
  label?: string;
  columns?: number;
  command: CommandState;
  submitLabel?: string;
  cancelLabel?: string;
  danger?: boolean;
  disabled?: boolean;
  /** Of the submit button: `light` where the page has a weightier one. */
  variant?: "filled" | "light";
  onSubmit: () => void;
  onCancel?: () => void;
  /** After a conflict the record is read again. A form on a page is then keyed by the version, or reset here. */
  onReload?: () => void;
  children: ReactNode;
};

/** A form: its fields in a grid (`FullRow` spans it), what went wrong with its command, and its buttons. */
export function FormGrid({ label, columns = 1, command, onSubmit, onReload, children, ...buttons }: FormGridProps) {
  const t = useT();
  const form = useRef<HTMLFormElement>(null);
  useEffect(() => sayRequired(form.current));
  useEffect(() => beginInFirstField(form.current), []);
  const submit = (event: FormEvent<HTMLFormElement>) => {
    event.preventDefault();
    if (command.pending) return;
    flushSync(onSubmit);
    event.currentTarget.querySelector<HTMLElement>("[aria-invalid=true]")?.focus();
  };
  return (
    <form ref={form} noValidate aria-label={label} onSubmit={submit}>
      <Stack>
        <FieldGrid columns={columns}>{children}</FieldGrid>
        <CommandEnd command={command} onReload={onReload}>
          <FormActions pending={command.pending} {...buttons} submitLabel={buttons.submitLabel ?? t("common.save")} />
        </CommandEnd>
      </Stack>
    </form>
  );
}

/** A dialog opens with the focus in its form. A phone's keyboard would cover half of it, so there it waits for a tap. */
function beginInFirstField(form: HTMLFormElement | null) {
  if (!matchMedia("(min-width: 48em) and (pointer: fine)").matches) return;
  form?.querySelector("input:not([type=file]), select, textarea")?.setAttribute("data-autofocus", "true");
}

/** The kit marks a field that must be filled in for the eye alone. */
function sayRequired(form: HTMLFormElement | null) {
  for (const { control, dataset } of form?.querySelectorAll("label") ?? []) {
    if (control instanceof HTMLButtonElement) continue; // chooses a file: no button can be required
    if (dataset.required) control?.setAttribute("aria-required", "true");
    else control?.removeAttribute("aria-required");
  }
}

// Not the kit's responsive grid: it adds a style sheet, and the browser then looks through the whole page behind.
export const FieldGrid = ({ columns, children }: { columns: number; children: ReactNode }) => (
  <div className={classes.fieldGrid} style={{ "--columns": columns } as CSSProperties}>
    {children}
  </div>
);

type CommandEndProps = { command: CommandState; onReload?: () => void; children: ReactNode };

/** What went wrong with a command, and its buttons: in a dialog on a phone, both stay at hand. */
export const CommandEnd = ({ command, onReload, children }: CommandEndProps) => (
  <Stack className={classes.commandEnd}>
    <CommandError command={command} onReload={onReload} />
    {children}
  </Stack>
);

/** Why a command failed and, after a conflict, the way to the latest version. */
export function CommandError({ command, onReload }: { command: CommandState; onReload?: () => void }) {
  if (!command.error) return null;
  const reload = () => {
    command.refresh();
    onReload?.();
  };
  return (
    <Stack gap="xs" ref={leadToFailure}>
      <ErrorAlert error={command.error} />
      <ReloadOnConflict error={command.error} onReload={reload} />
    </Stack>
  );
}

/** A long form is sent from anywhere in it, by Enter. A button that was pressed has lost the focus while it waited. */
function leadToFailure(failure: HTMLElement | null) {
  failure?.scrollIntoView({ block: "nearest" });
  if (document.activeElement !== document.body) return;
  const form = failure?.closest("form, [role=dialog]");
  const next =
    form?.querySelector("[aria-invalid=true]") ?? form?.querySelector("[type=submit], button[data-autofocus]");
  (next as HTMLElement | null | undefined)?.focus();
}

type FormActionsProps = {
  submitLabel: string;
  pending?: boolean;
  onCancel?: () => void;
  cancelLabel?: string;
  danger?: boolean;
  disabled?: boolean;
  variant?: "filled" | "light";
  /** In place of submitting the form around it. The button then has the focus when its dialog opens. */
  onConfirm?: () => void;
};

export function FormActions({ submitLabel, cancelLabel, onCancel, onConfirm, ...state }: FormActionsProps) {
  const t = useT();
  const { pending, danger, disabled, variant } = state;
  return (
    <Group justify="flex-end" gap="sm" className={classes.formActions}>
      {onCancel && (
        <Button variant="default" onClick={onCancel} disabled={pending}>
          {cancelLabel ?? t("ui.cancel")}
        </Button>
      )}
      <Button
        type={onConfirm ? "button" : "submit"}
        data-autofocus={onConfirm && true}
        loading={pending}
        disabled={disabled}
        variant={variant}
        onClick={onConfirm}
        {...(danger && { variant: "light", color: "danger" })}
      >
        {submitLabel}
      </Button>
    </Group>
  );
}

type FormSectionProps = {
  title: string;
  description?: string;
  /** Stands beside the title. */
  action?: ReactNode;
  columns?: number;
  children: ReactNode;
};

/** A titled group of fields with a grid of its own. */
export function FormSection({ title, description, action, columns = 1, children }: FormSectionProps) {
  const id = useId();
  return (
    <Box component="fieldset" aria-labelledby={id} className={classes.formSection}>
      <Group justify="space-between" gap="sm">
        <Title order={3} id={id}>
          {title}
        </Title>
        {action}
      </Group>
      {description && (
        <Text size="sm" c="dimmed">
          {description}
        </Text>
      )}
      <FieldGrid columns={columns}>{children}</FieldGrid>
    </Box>
  );
}
