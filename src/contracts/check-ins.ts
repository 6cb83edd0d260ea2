import type * as v from "valibot";
import { code, day, id, record } from "./values";

/** In the order in which they are offered. `phrase-texts.ts` has their words. */
export const checkInPhrases = ["thinking_of_you", "get_well", "miss_you"] as const;

/** A kind line to a colleague who is away, once a day. */
export const CheckIn = record({ id, employeeId: id, phraseCode: code(checkInPhrases), sentOn: day });
export type CheckIn = v.InferOutput<typeof CheckIn>;
