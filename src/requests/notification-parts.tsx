import { useQueryClient } from "@tanstack/react-query";
import { useNavigate } from "@tanstack/react-router";
import { useFormat } from "../client/prefs/format";
import { usePrefs } from "../client/prefs/prefs";
import { useT } from "../client/prefs/translate";
import type { Notification } from "../contracts/notifications";
import { isNotificationKind, renderNotification } from "../contracts/render-notification";
import { notificationLinkRoute } from "./notification-links";
import classes from "./notification-parts.module.css";
import { markNotificationRead, refreshNotifications } from "./notifications-data";

const dateParams = ["date", "dateFrom", "dateTo"];

/** What a notification says, in the user's language. */
export function useNotificationText() {
  const t = useT();
  const { date } = useFormat();
  const { language, numerals } = usePrefs().prefs;
  return ({ kind, params }: Notification) => {
    if (!isNotificationKind(kind)) return { title: t("notifications.unknown"), body: "" };
    const shown = Object.entries(params).map(([name, value]) => [
      name,
      dateParams.includes(name) && typeof value === "string" ? date(value) : value,
    ]);
    return renderNotification(kind, Object.fromEntries(shown), { locale: language, numerals });
  };
}

/** Goes where a notification points, and marks it read on the way. */
export function useOpenNotification() {
  const navigate = useNavigate();
  const cache = useQueryClient();
  return ({ id, readAt, link }: Notification) => {
    const refresh = () => refreshNotifications(cache);
    if (!readAt) markNotificationRead(id).then(refresh, refresh);
    void navigate({ href: notificationLinkRoute(link) });
  };
}

type NotificationRowProps = { notification: Notification; onOpen: (notification: Notification) => void };

export function NotificationRow({ notification, onOpen }: NotificationRowProps) {
  const { moment } = useFormat();
  const { title, body } = useNotificationText()(notification);
  const { readAt, category, createdAt } = notification;
  return (
    <button
      type="button"
      aria-label={title}
      className={classes.notification}
      data-unread={readAt ? undefined : category}
      onClick={() => onOpen(notification)}
    >
      <span className={classes.mark} />
      <span className={classes.text}>
        <span className={classes.title}>{title}</span>
        {body && <span className={classes.body}>{body}</span>}
        <span className={classes.time}>{moment(createdAt)}</span>
      </span>
    </button>
  );
}
