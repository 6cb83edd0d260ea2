import { useCommand } from "../../client/api/command";
import { ReasonDialog } from "../../client/kit/reason-fields";
import { useT } from "../../client/prefs/translate";
import type { Announcement } from "../../contracts/announcements";
import type { ReasonInput } from "../../contracts/body";
import { refreshAnnouncements, withdrawAnnouncement } from "./announcements-data";

type WithdrawAnnouncementDialogProps = { announcement: Announcement; onClose: () => void };

export function WithdrawAnnouncementDialog({ announcement, onClose }: WithdrawAnnouncementDialogProps) {
  const t = useT();
  const withdraw = useCommand({
    send: (reason: ReasonInput) => withdrawAnnouncement(announcement.id, reason),
    refresh: refreshAnnouncements,
    refreshOnFailure: true,
    onDone: onClose,
  });
  return (
    <ReasonDialog
      action="notifications.announcement.withdrawn"
      title={t("announcements.withdrawTitle")}
      intro={t("announcements.withdrawIntro")}
      labels={["announcements", "requests"]}
      submitLabel={t("announcements.withdraw")}
      danger
      command={withdraw}
      onSubmit={withdraw.run}
      onClose={onClose}
    />
  );
}
