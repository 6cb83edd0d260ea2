import { Button, type ButtonProps } from "@mantine/core";
import IconAlertTriangle from "@tabler/icons-react/icons/IconAlertTriangle";
import IconCheck from "@tabler/icons-react/icons/IconCheck";
import { useQuery } from "@tanstack/react-query";
import { type ComponentProps, useState } from "react";
import { lazyDialog } from "../../client/kit/lazy-dialog";
import { StatusBadge } from "../../client/kit/status-badge";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { TidyItem } from "../../contracts/tidy";
import { tidyQuery } from "./tidy-data";
import type { TidyPopover } from "./tidy-popover";

const TidyDismissDialog = lazyDialog(() => import("./tidy-dismiss-dialog"), "TidyDismissDialog");
const loadPopover = () => import("./tidy-popover");
const ignore = () => {};

type TidyNotesProps = { employeeId: string; canDismiss: boolean };

/** What the server finds missing or late in a file. */
export function TidyNotes({ employeeId, canDismiss }: TidyNotesProps) {
  const { data: items } = useQuery(tidyQuery(employeeId));
  const [dismissed, setDismissed] = useState<TidyItem | null>(null);
  return (
    <>
      {items && <Notes employeeId={employeeId} items={items} onDismiss={canDismiss ? setDismissed : undefined} />}
      {dismissed && <TidyDismissDialog item={dismissed} onClose={() => setDismissed(null)} />}
    </>
  );
}

type NotesProps = { employeeId: string; items: TidyItem[]; onDismiss?: (item: TidyItem) => void };

/** A button for those who want to read them; only then the notes are downloaded. */
function Notes({ items, ...props }: NotesProps) {
  const t = useT();
  const [Popover, setPopover] = useState<typeof TidyPopover>();
  // Whoever does not keep the file is shown a part of what is looked for: nothing there says nothing.
  if (items.length === 0)
    return props.onDismiss && <StatusBadge tone="success">{t("employees.tidy.clean")}</StatusBadge>;
  const press = () => {
    loadPopover().then((module) => setPopover(() => module.TidyPopover), ignore); // a failed one can be pressed again
  };
  return Popover ? (
    <Popover items={items} trigger={(pressed) => <TidyButton items={items} {...pressed} />} {...props} />
  ) : (
    <TidyButton
      items={items}
      aria-haspopup="dialog"
      aria-expanded={false}
      onPointerEnter={() => void loadPopover().catch(ignore)}
      onClick={press}
    />
  );
}

type TidyButtonProps = { items: TidyItem[] } & ButtonProps & ComponentProps<"button">;

function TidyButton({ items, ...props }: TidyButtonProps) {
  const t = useT();
  const { number } = useFormat();
  const open = items.filter((item) => !item.dismissed);
  const isClean = open.length === 0;
  const hasWarning = open.some(({ severity }) => severity === "warning");
  return (
    <Button
      variant="light"
      size="compact-sm"
      radius="xl"
      color={isClean ? "success" : hasWarning ? "warning" : "info"}
      leftSection={isClean ? <IconCheck size={14} /> : <IconAlertTriangle size={14} />}
      {...props}
    >
      {isClean ? t("employees.tidy.clean") : t("employees.tidy.badge", { count: number(open.length) })}
    </Button>
  );
}
