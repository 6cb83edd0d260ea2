import { useQuery } from "@tanstack/react-query";
import { teamTodayQuery } from "../../attendance/attendance-days-data";
import { Stat } from "../../client/kit/details";
import { Section } from "../../client/kit/page";
import { EmptyState, Loading, QueryView } from "../../client/kit/query-view";
import { RowList, RowListItem } from "../../client/kit/row-list";
import { StatusBadge, type Tone } from "../../client/kit/status-badge";
import { useFormat, useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { hasPermission, useMe } from "../../client/session/session-data";
import type { TeamTodayBoard } from "../../contracts/team-today";

type Person = TeamTodayBoard["data"][number];

/** In the order of the lists; who is off today stands in none. */
const tones: { [State in Person["state"]]?: Tone } = {
  late: "warning",
  not_yet: "neutral",
  on_leave: "info",
  mission: "info",
  in: "success",
  out: "neutral",
};
const order = Object.keys(tones);

const groups = {
  present: ["in", "out"],
  late: ["late"],
  away: ["on_leave", "mission"],
} satisfies Record<string, Person["state"][]>;

const scheduledOf = ({ data }: TeamTodayBoard) =>
  data
    .filter(({ state }) => state in tones)
    .sort((one, other) => order.indexOf(one.state) - order.indexOf(other.state));

const useTeamToday = () =>
  useQuery({ ...teamTodayQuery, enabled: hasPermission(useMe(), "dailyAttendance.read"), select: scheduledOf });

export function TeamStat({ group }: { group: keyof typeof groups }) {
  const t = useT();
  const { number } = useFormat();
  const { data: people, isLoading } = useTeamToday();
  const count = people?.filter(({ state }) => (groups[group] as string[]).includes(state)).length;
  const hint =
    group === "present"
      ? people && t("homes.stats.presentHint", { n: number(people.length) })
      : t(`homes.stats.${group}Hint`);
  return (
    <Stat
      label={t(`homes.stats.${group}`)}
      hint={hint}
      value={count ?? (isLoading ? <Loading variant="inline" /> : "—")}
      tone={group === "late" && count ? "action" : "default"}
      link={{ to: "/attendance" }}
    />
  );
}

/** The first of the team today, or of those who are late. */
export function TeamTodaySection({ only }: { only?: "late" }) {
  const t = useT();
  const texts = only ? "homes.absent" : "homes.team";
  const title = t(`${texts}.title`);
  const board = useTeamToday();
  const people = board.data?.filter(({ state }) => !only || state === only).slice(0, 8);
  return (
    <Section title={title} more={{ to: "/attendance", label: t(`${texts}.all`) }}>
      <QueryView
        query={{ ...board, data: people }}
        isEmpty={(list) => list.length === 0}
        empty={<EmptyState compact card title={t(`${texts}.none`)} description={t(`${texts}.noneHint`)} />}
      >
        {(list) => (
          <RowList label={title}>
            {list.map((person) => (
              <TeamPersonRow key={person.employeeId} person={person} />
            ))}
          </RowList>
        )}
      </QueryView>
    </Section>
  );
}

function TeamPersonRow({ person }: { person: Person }) {
  const t = useT();
  const nameOf = useLocalizedName();
  const { time, weekday } = useFormat();
  const { state, at, until } = person;
  return (
    <RowListItem
      title={nameOf(person)}
      badges={<StatusBadge tone={tones[state]}>{t(`attendance.team.badge.${state}`)}</StatusBadge>}
      meta={t(`attendance.team.state.${state}`, { time: time(at), until: until ? weekday(until) : "" })}
    />
  );
}
