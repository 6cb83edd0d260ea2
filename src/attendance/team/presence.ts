/*
 * Sorts the people of the team board into counter groups and into list order, and gives each state
 * its badge tone. The tones object serves twice: its values are the tones and the order of its
 * keys is the order of the list, so moving a line in it moves people on the page.
 */
import type { Tone } from "../../client/kit/status-badge";
import type { TeamTodayBoard } from "../../contracts/team-today";

export type Presence = TeamTodayBoard["data"][number];
type State = Presence["state"];

/** What the counters count, in their order. */
export const presenceGroups = {
  present: ["in", "out"],
  late: ["late"],
  away: ["on_leave", "mission"],
  coming: ["not_yet"],
} satisfies Record<string, State[]>;
/**
 * The states holiday, rest and not_scheduled belong to no group, so the counters can add up to
 * fewer than all people.
 */
export type PresenceGroup = keyof typeof presenceGroups;
export const groupNames = Object.keys(presenceGroups) as PresenceGroup[];

export const isInGroup = (group: PresenceGroup, { state }: Presence) =>
  (presenceGroups[group] as State[]).includes(state);

/** In the order of the list: who may need somebody's attention comes first. */
const tones: Record<State, Tone> = {
  late: "warning",
  in: "success",
  not_yet: "neutral",
  out: "neutral",
  on_leave: "info",
  mission: "info",
  holiday: "neutral",
  rest: "neutral",
  not_scheduled: "neutral",
};
export const presenceStateTone = (state: State) => tones[state];

const order = Object.keys(tones);
/**
 * Sorts a copy, since sort changes its array in place and the caller's data must stay as it was.
 * People in the same state keep their given order.
 */
export const inPresenceOrder = (people: Presence[]) =>
  [...people].sort((one, other) => order.indexOf(one.state) - order.indexOf(other.state));
