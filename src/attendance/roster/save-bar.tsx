/*
 * Shows how many roster cells are unsaved and saves or discards them. The changes belong to the
 * parent, which passes them in and gets updater functions back. A submit goes through the reason
 * check if the roster is published, then to the save command, which stores the answer in the query
 * cache and takes the saved changes out of the parent's map.
 */
import { Button, Group, Text } from "@mantine/core";
import { useQueryClient } from "@tanstack/react-query";
import { type FormEvent, useState } from "react";
import { useCommand } from "../../client/api/command";
import { CommandError } from "../../client/kit/form";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { Roster } from "../../contracts/rosters";
import { AttendanceReasonFields, useAttendanceReason } from "../attendance-reason";
import classes from "./roster.module.css";
import { type Changes, withoutSaved } from "./roster-changes";
import { keepRoster, refreshRosterList, rosterPeriodQuery, saveRosterEntries } from "./roster-data";

/**
 * onChange takes a function of the current changes rather than a new map, so a save that ends late
 * works on what is there by then.
 */
type SaveBarProps = { roster: Roster; changes: Changes; onChange: (next: (before: Changes) => Changes) => void };

/** Stays in sight while there is something to save. People know a published roster, so its changes need a reason. */
export function SaveBar({ roster, changes, onChange }: SaveBarProps) {
  const t = useT();
  const { counted } = useFormat();
  const cache = useQueryClient();
  const isPublished = roster.status === "published";
  // Set by the first submit, so the reason fields of a published roster appear only once somebody
  // tries to save.
  const [isAsking, setAsking] = useState(false);
  const reason = useAttendanceReason("attendance.roster.changed");
  const save = useCommand({
    send: async (sent: Changes) => {
      // For a draft the spread of false adds nothing, and the body holds the entries alone.
      await saveRosterEntries(roster, { entries: [...sent.values()], ...(isPublished && reason.body) }).then(
        keepRoster(cache),
      );
      // Reached only after the save has succeeded; a failed one leaves the changes in place for
      // another try. Passing what was sent lets edits made in the meantime be told apart.
      onChange((before) => withoutSaved(before, sent));
    },
    refresh: refreshRosterList,
  });
  const submit = (event: FormEvent) => {
    event.preventDefault();
    setAsking(isPublished);
    // The check runs in the same submit that reveals the fields, so the first press without a
    // reason shows them with their error and sends nothing.
    if (!isPublished || reason.check()) save.run(changes);
  };
  const title = counted("roster.unsaved", changes.size);
  return (
    <form noValidate aria-label={title} className={classes.save} onSubmit={submit}>
      {isAsking && <AttendanceReasonFields state={reason} required />}
      <CommandError command={save} onReload={() => void cache.invalidateQueries(rosterPeriodQuery(roster.id))} />
      <Group justify="space-between" gap="sm">
        <Text fw={600} size="sm" role="status">
          {title}
        </Text>
        <Group gap="sm">
          <Button variant="default" disabled={save.pending} onClick={() => onChange(() => new Map())}>
            {t("roster.discard")}
          </Button>
          <Button type="submit" loading={save.pending}>
            {t("roster.save")}
          </Button>
        </Group>
      </Group>
    </form>
  );
}
