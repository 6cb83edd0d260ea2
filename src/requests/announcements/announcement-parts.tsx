import { StatusBadge, type Tone } from "../../client/kit/status-badge";
import { useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { Announcement, MyAnnouncement } from "../../contracts/announcements";

/** Title and text in the user's language, or else in the other. */
export function useAnnouncementText() {
  const nameOf = useLocalizedName();
  return ({ titleAr, titleEn, bodyAr, bodyEn }: MyAnnouncement | Announcement) => ({
    title: nameOf({ nameAr: titleAr, nameEn: titleEn }),
    body: nameOf({ nameAr: bodyAr, nameEn: bodyEn }),
  });
}

/** The employee has still to read it, or to confirm that they did. */
export const waitsForMe = ({ readAt, requiresAck, acknowledgedAt }: MyAnnouncement) =>
  !readAt || (requiresAck && !acknowledgedAt);

const tones: Record<Announcement["status"], Tone> = {
  draft: "neutral",
  pending_approval: "warning",
  scheduled: "info",
  published: "success",
  expired: "neutral",
  withdrawn: "neutral",
};

export const AnnouncementStatusBadge = ({ status }: Pick<Announcement, "status">) => (
  <StatusBadge tone={tones[status]}>{useT()(`announcements.status.${status}`)}</StatusBadge>
);

export function ImportantBadge({ importance }: Pick<Announcement, "importance">) {
  const t = useT();
  return importance === "important" && <StatusBadge tone="danger">{t("announcements.important")}</StatusBadge>;
}
