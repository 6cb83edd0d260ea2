import { useQuery, useQueryClient } from "@tanstack/react-query";
import { useDeferredValue, useEffect, useMemo } from "react";
import { changeType, subscribeEvents } from "../../client/api/events";
import { Stat, StatGrid } from "../../client/kit/details";
import { useKept } from "../../client/kit/kept";
import { Section } from "../../client/kit/page";
import { EmptyState, QueryView } from "../../client/kit/query-view";
import { RowList, useScreenfulFirst } from "../../client/kit/row-list";
import { Toolbar, ToolbarFilter } from "../../client/kit/toolbar";
import { useFormat, useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { useMe } from "../../client/session/session-data";
import type { TeamTodayBoard } from "../../contracts/team-today";
import { attendanceAccess } from "../access";
import { dailyAttendanceQuery, teamTodayKey, teamTodayQuery } from "../attendance-days-data";
import { AttendanceHubFrame, AttendanceHubNote } from "../attendance-hub";
import { groupNames, inPresenceOrder, isInGroup, type PresenceGroup } from "./presence";
import { PresenceRow } from "./presence-row";

/** Where everybody in the team is now. */
export function TeamTodayPage() {
  const t = useT();
  const { weekday } = useFormat();
  const me = useMe();
  const { team } = attendanceAccess(me);
  useTeamTodayLiveRefresh();
  const board = useQuery({ ...teamTodayQuery, enabled: team });
  if (!me) return null;
  const intro = board.data
    ? t("attendance.team.intro", { date: weekday(board.data.date) })
    : t("attendance.team.introPlain");
  return (
    <AttendanceHubFrame description={intro}>
      {team ? (
        <QueryView
          query={board}
          isKept
          isEmpty={({ data }) => data.length === 0}
          empty={<EmptyState card title={t("attendance.team.empty")} description={t("attendance.team.emptyHint")} />}
        >
          {(loaded) => <Board board={loaded} />}
        </QueryView>
      ) : (
        <AttendanceHubNote text={t("attendance.noAccess")} />
      )}
    </AttendanceHubFrame>
  );
}

/** A punch or a decided leave moves somebody while the page is open. */
function useTeamTodayLiveRefresh() {
  const cache = useQueryClient();
  useEffect(() => {
    if (typeof EventSource === "undefined") return;
    const refresh = () => void cache.invalidateQueries({ queryKey: teamTodayKey });
    return subscribeEvents((event) => {
      if (/^(attendance|leave)\./.test(changeType(event) ?? "")) refresh();
    }, refresh);
  }, [cache]);
}

function Board({ board }: { board: TeamTodayBoard }) {
  const t = useT();
  const nameOf = useLocalizedName();
  const [group, setGroup] = useKept<PresenceGroup | "">("group", "");
  const [search, setSearch] = useKept("search", "");
  const days = useQuery(dailyAttendanceQuery(board.date)).data;
  const firstIns = useMemo(() => new Map(days?.map(({ employeeId, firstIn }) => [employeeId, firstIn])), [days]);
  const people = useMemo(() => inPresenceOrder(board.data), [board]);

  // The counter and the letter show at once, the list follows.
  const shownGroup = useDeferredValue(group);
  const wanted = useDeferredValue(search).trim().toLowerCase();
  const found = people.filter(
    (person) => (!shownGroup || isInGroup(shownGroup, person)) && nameOf(person).toLowerCase().includes(wanted),
  );
  const shown = useScreenfulFirst(found);
  return (
    <>
      <StatGrid>
        {groupNames.map((name) => {
          const count = board.data.filter((person) => isInGroup(name, person)).length;
          return (
            <Stat
              key={name}
              label={t(`attendance.team.stats.${name}`)}
              value={count}
              tone={name === "late" && count > 0 ? "action" : "default"}
              onClick={() => setGroup(group === name ? "" : name)}
            />
          );
        })}
      </StatGrid>
      <Section title={t("attendance.team.listTitle")}>
        <Toolbar
          search={{ value: search, onChange: setSearch, placeholder: t("attendance.team.search") }}
          filters={
            <ToolbarFilter
              label={t("attendance.team.filter")}
              value={group}
              onChange={setGroup}
              options={groupNames.map((value) => ({ value, label: t(`attendance.team.stats.${value}`) }))}
            />
          }
          count={found.length}
        />
        {found.length === 0 ? (
          <EmptyState
            compact
            card
            title={t("attendance.team.noMatch")}
            description={t("attendance.team.noMatchHint")}
          />
        ) : (
          <RowList label={t("attendance.team.listTitle")}>
            {shown.map((person) => (
              <PresenceRow key={person.employeeId} person={person} firstIn={firstIns.get(person.employeeId)} />
            ))}
          </RowList>
        )}
      </Section>
    </>
  );
}
