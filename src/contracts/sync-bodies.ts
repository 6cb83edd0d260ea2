import * as v from "valibot";
import { commaList, pageQuery } from "./body";
import { syncKinds } from "./sync";
import { record } from "./values";

/** Without a cursor everything comes, without kinds all of them. */
export const SyncQuery = record({ cursor: pageQuery.cursor, kinds: v.optional(commaList(syncKinds)) });
export type SyncQuery = v.InferInput<typeof SyncQuery>;

export const StationRosterQuery = record({ cursor: pageQuery.cursor });
export type StationRosterQuery = v.InferInput<typeof StationRosterQuery>;
