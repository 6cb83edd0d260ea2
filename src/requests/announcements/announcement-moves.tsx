import { Alert } from "@mantine/core";
import IconBellRinging from "@tabler/icons-react/icons/IconBellRinging";
import IconSend from "@tabler/icons-react/icons/IconSend";
import IconSpeakerphone from "@tabler/icons-react/icons/IconSpeakerphone";
import IconX from "@tabler/icons-react/icons/IconX";
import { useState } from "react";
import { useCommand } from "../../client/api/command";
import type { MenuAction } from "../../client/kit/actions-menu";
import { ErrorAlert } from "../../client/kit/error-alert";
import { lazyDialog } from "../../client/kit/lazy-dialog";
import { useT } from "../../client/prefs/translate";
import { hasPermission, useMe } from "../../client/session/session-data";
import type { Announcement } from "../../contracts/announcements";
import { actOnAnnouncement, refreshAnnouncements } from "./announcements-data";

const WithdrawDialog = lazyDialog(() => import("./withdraw-dialog"), "WithdrawAnnouncementDialog");

export function useAnnouncementAccess() {
  const me = useMe();
  const canPropose = hasPermission(me, "announcement.propose");
  const canPublish = hasPermission(me, "announcement.publish");
  return {
    canRead: hasPermission(me, "announcement.read"),
    canPropose,
    canPublish,
    canWrite: canPropose || canPublish,
    canSeeReceipts: hasPermission(me, "announcement.readReceipts"),
  };
}

/** What can be done with an announcement as it stands, and what came of it. */
export function useAnnouncementActions() {
  const t = useT();
  const { canPropose, canPublish, canSeeReceipts } = useAnnouncementAccess();
  const [withdrawn, withdraw] = useState<Announcement | null>(null);
  const move = useCommand({
    send: ({ id, name }: { id: string; name: "publish" | "submit" | "remind" }) => actOnAnnouncement(id, name),
    refresh: refreshAnnouncements,
    refreshOnFailure: true,
  });
  const isReminded = move.input?.name === "remind" && !move.pending && !move.error;

  const itemsOf = (announcement: Announcement): MenuAction[] => {
    const { id, status } = announcement;
    const items: (MenuAction | false)[] = [
      status === "draft" &&
        canPublish && {
          label: t("announcements.publish"),
          icon: <IconSpeakerphone size={18} />,
          onClick: () => move.run({ id, name: "publish" }),
        },
      status === "draft" &&
        canPropose &&
        !canPublish && {
          label: t("announcements.propose"),
          icon: <IconSend size={18} />,
          onClick: () => move.run({ id, name: "submit" }),
        },
      status === "published" &&
        canSeeReceipts && {
          label: t("announcements.remind"),
          icon: <IconBellRinging size={18} />,
          onClick: () => move.run({ id, name: "remind" }),
        },
      (status === "published" || status === "scheduled") &&
        canPublish && {
          label: t("announcements.withdraw"),
          icon: <IconX size={18} />,
          danger: true,
          onClick: () => withdraw(announcement),
        },
    ];
    return items.filter((item) => item !== false);
  };
  const feedback = move.error ? (
    <ErrorAlert error={move.error} />
  ) : (
    isReminded && (
      <Alert color="success" role="status">
        {t("announcements.reminded")}
      </Alert>
    )
  );
  const dialog = withdrawn && <WithdrawDialog announcement={withdrawn} onClose={() => withdraw(null)} />;
  return { itemsOf, feedback, dialog, pending: move.pending };
}
