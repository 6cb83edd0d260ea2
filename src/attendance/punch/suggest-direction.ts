import type { Punch } from "../../contracts/punches";
import type { OutboxOp } from "../outbox/outbox";
import { opTime } from "./op-texts";

const memory = 16 * 60 * 60 * 1000; // longer than any shift

/** The opposite of the last punch, which this device may know before the server does. */
export function suggestDirection(ops: OutboxOp[], punches: Pick<Punch, "punchedAt" | "direction">[], now = Date.now()) {
  const own = ops
    .filter(({ kind, status }) => kind === "punch" && status !== "rejected")
    .map((op) => ({ at: opTime(op).getTime(), direction: op.payload?.direction }));
  const known = punches.map(({ punchedAt, direction }) => ({ at: Date.parse(punchedAt), direction }));
  const [last] = [...own.reverse(), ...known.reverse()] // of two at the same moment, the newest of this device decides
    .filter(({ at, direction }) => direction && now - at <= memory)
    .sort((one, other) => other.at - one.at);
  return last?.direction === "in" ? "out" : "in";
}
