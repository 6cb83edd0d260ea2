/*
 * Renders the link to the punch page and counts beside it the operations that are still waiting or
 * were refused. The outbox hook supplies both the list and the open database, and the identity is
 * stored in that database once it is there. Without an employee id nothing is rendered or
 * remembered.
 */
import { VisuallyHidden } from "@mantine/core";
import IconFingerprint from "@tabler/icons-react/icons/IconFingerprint";
import { Link } from "@tanstack/react-router";
import { useEffect } from "react";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { openOffline } from "../../workers/register";
import { rememberIdentity } from "./identity";
import { isRefused, isUnsent } from "./outbox";
import classes from "./outbox-badge.module.css";
import type { PunchIdentity } from "./punch-identity";
import { useOutbox } from "./use-outbox";

type OutboxBadgeProps = { identity: PunchIdentity; signedIn: boolean; onDark?: boolean };

/** The way to punch from every page, with what has not arrived yet. While it shows, that is being sent. */
export function OutboxBadge({ identity, signedIn, onDark = false }: OutboxBadgeProps) {
  const t = useT();
  const { number } = useFormat();
  const { ops, outbox } = useOutbox(identity.userId, signedIn);
  useEffect(() => {
    // A failure to store is ignored, as the link works without it.
    if (outbox && identity.employeeId) rememberIdentity(outbox.db, identity).catch(() => {});
  }, [outbox, identity]);
  useEffect(() => openOffline("punch"), []);
  // Stands after the hooks, because React needs them to run in the same order on each render.
  if (!identity.employeeId) return null;
  // A punch waiting with its picture counts as 1, not 2.
  const shown = ops.filter(({ kind }) => kind !== "punchSelfie");
  const count = shown.filter((op) => isUnsent(op) || isRefused(op)).length;
  return (
    <Link to="/punch" className={classes.link} data-dark={onDark || undefined}>
      <IconFingerprint size={22} stroke={1.7} aria-hidden />
      {onDark ? t("nav.punch") : <VisuallyHidden>{t("nav.punch")}</VisuallyHidden>}
      {count > 0 && (
        <>
          <span aria-hidden className={classes.count} data-refused={shown.some(isRefused) || undefined}>
            {number(count)}
          </span>
          <VisuallyHidden>{t("outbox.badge", { n: number(count) })}</VisuallyHidden>
        </>
      )}
    </Link>
  );
}
