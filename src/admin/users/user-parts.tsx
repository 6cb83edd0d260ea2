/*
 * Provides what the views of a user share: badges, contacts, and the actions on an account.
 * Unlocking and enabling run at once, while disabling first stores the user and waits for a
 * confirmation. A view that uses the actions must also render the results, where the dialog and
 * the errors appear.
 */
import { useState } from "react";
import { useCommand } from "../../client/api/command";
import type { RowAction } from "../../client/kit/actions-menu";
import { ConfirmDialog } from "../../client/kit/dialogs";
import { ErrorAlert } from "../../client/kit/error-alert";
import { StatusBadge } from "../../client/kit/status-badge";
import { LtrText } from "../../client/kit/values";
import { isolate, useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { hasPermission, useMe } from "../../client/session/session-data";
import type { User } from "../../contracts/accounts";
import { refreshAdmin } from "../admin-data";
import { setUserEnabled, unlockUser } from "./users-data";

/**
 * Status and lock are separate facts, so an active account can carry both badges.
 */
export function UserBadges({ user: { status, locked } }: { user: User }) {
  const t = useT();
  return (
    <>
      <StatusBadge tone={status === "active" ? "success" : "neutral"}>{t(`admin.users.status.${status}`)}</StatusBadge>
      {locked && <StatusBadge tone="warning">{t("admin.users.locked")}</StatusBadge>}
    </>
  );
}

export const Contacts = ({ user: { email, phone } }: { user: User }) => (
  <>
    {email && <LtrText>{email}</LtrText>}
    {email && phone && " · "}
    {phone && <LtrText>{phone}</LtrText>}
  </>
);

/** What may be done with an account, for the buttons of its row or card, and the dialog and the error that come of it. */
export function useUserActions() {
  const t = useT();
  const me = useMe();
  const nameOf = useLocalizedName();
  // The user whose disabling awaits confirmation; null means that the dialog is closed.
  const [disabled, setDisabled] = useState<User | null>(null);
  const change = { refresh: refreshAdmin, refreshOnFailure: true };
  const unlock = useCommand({ send: unlockUser, ...change });
  const enable = useCommand({ send: (user: User) => setUserEnabled(user, "enable"), ...change });
  const disable = useCommand({
    send: (user: User) => setUserEnabled(user, "disable"),
    ...change,
    onDone: () => setDisabled(null),
  });

  // Each condition gives an action or `false`, and the filter drops the `false` ones. A locked,
  // active account of somebody else yields unlock and disable if both permissions are held. On
  // one's own account neither disable nor enable is offered. One unlock command serves all rows,
  // so its input is compared with the user to show only the right button as pending.
  const actionsOf = (user: User): RowAction[] =>
    [
      user.locked &&
        hasPermission(me, "user.update") && {
          label: t("admin.users.unlock"),
          buttonName: t("admin.users.unlockOf", { name: isolate(nameOf(user)) }),
          variant: "light" as const,
          pending: unlock.pending && unlock.input?.id === user.id,
          onClick: () => unlock.run(user),
        },
      hasPermission(me, "user.disable") &&
        user.id !== me?.user.id &&
        (user.status === "active"
          ? { label: t("admin.users.disable"), danger: true, onClick: () => setDisabled(user) }
          : { label: t("admin.users.enable"), onClick: () => enable.run(user) }),
    ].filter((action) => action !== false);

  // While the dialog is open, errors of the other two commands are hidden. A failed disabling is
  // shown through the command given to the dialog.
  const error = !disabled && (unlock.error ?? enable.error);
  const results = (
    <>
      {error && <ErrorAlert error={error} />}
      {disabled && (
        <ConfirmDialog
          title={t("admin.users.disableTitle")}
          danger
          confirmLabel={t("admin.users.disable")}
          command={disable}
          onConfirm={() => disable.run(disabled)}
          onClose={() => {
            setDisabled(null);
            // The command belongs to the hook and outlives the dialog, so it is reset, or the next
            // user's dialog could open with the old error.
            disable.reset();
          }}
        >
          {t("admin.users.disableText", { name: isolate(nameOf(disabled)) })}
        </ConfirmDialog>
      )}
    </>
  );
  return { actionsOf, results };
}
