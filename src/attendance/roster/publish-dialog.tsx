/*
 * Asks for confirmation and then publishes the roster. The roster in the answer is written to the
 * query cache, the roster queries are refreshed, and the dialog closes when the command is done.
 */
import { useQueryClient } from "@tanstack/react-query";
import { useCommand } from "../../client/api/command";
import { ConfirmDialog } from "../../client/kit/dialogs";
import { useT } from "../../client/prefs/translate";
import type { Roster } from "../../contracts/rosters";
import { keepRoster, publishRoster, refreshRosters } from "./roster-data";

export function PublishDialog({ roster, onClose }: { roster: Roster; onClose: () => void }) {
  const t = useT();
  const cache = useQueryClient();
  const publish = useCommand({
    // The request carries the version of the roster passed in, and the answer goes into the cache
    // under that period's own key.
    send: () => publishRoster(roster).then(keepRoster(cache)),
    refresh: refreshRosters,
    onDone: onClose,
  });
  return (
    <ConfirmDialog
      title={t("roster.publishTitle")}
      command={publish}
      confirmLabel={t("roster.publishYes")}
      onConfirm={publish.run}
      onClose={onClose}
    >
      {t("roster.publishHint")}
    </ConfirmDialog>
  );
}
