import { Popover, Stack, Text, UnstyledButton } from "@mantine/core";
import { type ReactNode, type Ref, useEffect, useRef, useState } from "react";
import { useCommand } from "../../client/api/command";
import { ErrorAlert } from "../../client/kit/error-alert";
import { Loading } from "../../client/kit/query-view";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { TidyItem } from "../../contracts/tidy";
import { refreshEmployeeFile } from "../employees-data";
import classes from "./overview.module.css";
import { restoreTidyDismissal } from "./tidy-data";
import { useTidyText } from "./tidy-text";

type TidyPopoverProps = {
  employeeId: string;
  items: TidyItem[];
  trigger: (props: { ref: Ref<HTMLButtonElement>; onClick: () => void }) => ReactNode;
  /** Only for who may set an item aside, and bring it back. */
  onDismiss?: (item: TidyItem) => void;
};

/** The notes themselves. They have just been asked for, so they open by themselves. */
export function TidyPopover({ employeeId, items, trigger, onDismiss }: TidyPopoverProps) {
  const t = useT();
  const { number } = useFormat();
  const [opened, setOpened] = useState(false);
  const button = useRef<HTMLButtonElement>(null);
  useEffect(() => {
    button.current?.focus(); // as the pressed one had it, whose place this button took
    setOpened(true);
  }, []);
  const restore = useCommand({
    send: ({ id, version }: NonNullable<TidyItem["dismissal"]>) => restoreTidyDismissal(id, version),
    refresh: refreshEmployeeFile(employeeId),
  });
  const open = items.filter(({ dismissed }) => !dismissed);
  const setAside = items.filter(({ dismissed }) => dismissed);
  const dismiss = (item: TidyItem) => {
    button.current?.focus(); // the dialog gives the focus back to it
    setOpened(false);
    onDismiss?.(item);
  };
  return (
    <Popover opened={opened} onChange={setOpened} position="bottom" width={300} withArrow trapFocus returnFocus>
      <Popover.Target>{trigger({ ref: button, onClick: () => setOpened(!opened) })}</Popover.Target>
      <Popover.Dropdown>
        <Stack gap="xs">
          <Text fw={600}>{t("employees.tidy.title")}</Text>
          <Hint>{t("employees.tidy.hint")}</Hint>
          {open.length > 0 && (
            <ul className={classes.notes}>
              {open.map((item) => (
                <Note key={keyOf(item)} item={item} action="dismiss" onAct={onDismiss && (() => dismiss(item))} />
              ))}
            </ul>
          )}
          {setAside.length > 0 && (
            <>
              <Text size="sm" fw={600}>
                {t("employees.tidy.dismissed", { count: number(setAside.length) })}
              </Text>
              <ul className={classes.notes}>
                {setAside.map((item) => {
                  const { dismissal } = item;
                  return (
                    <Note
                      key={keyOf(item)}
                      item={item}
                      action="restore"
                      pending={restore.pending}
                      onAct={onDismiss && dismissal ? () => restore.run(dismissal) : undefined}
                    />
                  );
                })}
              </ul>
              <Hint>{t("employees.tidy.dismissedHint")}</Hint>
            </>
          )}
          {restore.error && <ErrorAlert error={restore.error} />}
        </Stack>
      </Popover.Dropdown>
    </Popover>
  );
}

const keyOf = ({ ruleKey, fingerprint }: TidyItem) => `${ruleKey}:${fingerprint}`;

const Hint = ({ children }: { children: string }) => (
  <Text size="xs" c="dimmed">
    {children}
  </Text>
);

type NoteProps = { item: TidyItem; action: "dismiss" | "restore"; pending?: boolean; onAct?: () => void };

function Note({ item, action, pending, onAct }: NoteProps) {
  const t = useT();
  const text = useTidyText()(item);
  const isAside = action === "restore";
  return (
    <li data-dimmed={isAside || item.severity === "info" || undefined}>
      {isAside ? <s>{text}</s> : text}
      {onAct && (
        <UnstyledButton
          aria-label={t(`employees.tidy.${action}Item`, { item: text })}
          disabled={pending}
          onClick={onAct}
        >
          {pending ? <Loading variant="inline" /> : t(`employees.tidy.${action}`)}
        </UnstyledButton>
      )}
    </li>
  );
}
