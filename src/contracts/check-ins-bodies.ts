import type * as v from "valibot";
import { checkInPhrases } from "./check-ins";
import { oneOf, record } from "./values";

export const SendCheckIn = record({ phraseCode: oneOf(checkInPhrases) });
export type SendCheckIn = v.InferInput<typeof SendCheckIn>;
