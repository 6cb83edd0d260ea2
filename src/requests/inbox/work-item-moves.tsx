import { Button, Text } from "@mantine/core";
import IconCircleCheck from "@tabler/icons-react/icons/IconCircleCheck";
import IconHandGrab from "@tabler/icons-react/icons/IconHandGrab";
import IconHandMove from "@tabler/icons-react/icons/IconHandMove";
import { useQueryClient } from "@tanstack/react-query";
import { useCommand } from "../../client/api/command";
import { RowActionsMenu } from "../../client/kit/actions-menu";
import { useT } from "../../client/prefs/translate";
import type { WorkItem } from "../../contracts/work-items";
import { actOnWorkItem, refreshInbox, type WorkItemMove } from "../work-items-data";

export type ItemMove = { item: WorkItem; move: WorkItemMove };

/** Claims, releases or closes an item. `onClosed` hears of it before the item leaves the list. */
export function useActOnWorkItem(onClosed?: (itemId: string) => void) {
  const cache = useQueryClient();
  return useCommand({
    send: async ({ item, move }: ItemMove) => {
      try {
        await actOnWorkItem(item, move);
        if (move === "done") onClosed?.(item.id);
      } catch (error) {
        void refreshInbox(cache); // a colleague was faster: the list shows who has it
        throw error;
      }
    },
    refresh: refreshInbox,
  });
}

type MoveProps = { item: WorkItem; myId: string; onMove: (wanted: ItemMove) => void };

/** Takes an item off the queue, or gives it back; or tells that somebody else has it. */
export function WorkItemClaimControl({ item, myId, pending, onMove }: MoveProps & { pending: boolean }) {
  const t = useT();
  if (item.status !== "open" || item.kind === "task") return null;
  if (item.claimedBy && item.claimedBy !== myId)
    return (
      <Text size="sm" c="dimmed">
        {t("inbox.claimedByOther")}
      </Text>
    );
  const move = item.claimedBy ? "release" : "claim";
  return (
    <Button variant={item.claimedBy ? "default" : "light"} loading={pending} onClick={() => onMove({ item, move })}>
      {t(`inbox.${move}`)}
    </Button>
  );
}

const icons = { claim: IconHandGrab, release: IconHandMove, done: IconCircleCheck };

export function WorkItemActionsMenu({ item, myId, onMove }: MoveProps) {
  const t = useT();
  const isOpen = item.status === "open";
  const moves: (WorkItemMove | false)[] = [
    isOpen && item.kind !== "task" && !item.claimedBy && "claim",
    isOpen && item.claimedBy === myId && "release",
    isOpen && item.closableByUser && "done",
  ];
  const entries = moves.map((move) => {
    if (!move) return false;
    const Icon = icons[move];
    return { label: t(`inbox.${move}`), icon: <Icon size={16} />, onClick: () => onMove({ item, move }) };
  });
  return <RowActionsMenu label={t("inbox.itemActions")} items={entries} />;
}
