import type * as v from "valibot";
import type { AuditedAction } from "../../src/contracts/audited-actions";
import type { ReasonInput } from "../../src/contracts/body";
import type { Permission } from "../../src/contracts/permissions";
import { pageOf } from "../../src/contracts/values";
import type { Ground } from "../company";
import type { Asker } from "./access";
import { takePage } from "./paging";
import { Refusal } from "./refusal";
import type { Route } from "./server";
import type { Fields, Stored, Table } from "./table";

type Entry = Stored & { archivedAt: string | null };
type PageQuery = { limit: number; cursor?: string; includeArchived?: boolean };
type Stem = { [Action in AuditedAction]: Action extends `${infer Name}.archived` ? Name : never }[AuditedAction];

type Catalogue<Row extends Entry, Query extends PageQuery, Create, Change> = {
  path: `/${string}`;
  table: Table<Row>;
  record: v.GenericSchema<Row, unknown>;
  /** Its filters are fields of the record. */
  query: v.GenericSchema<unknown, Query>;
  create: v.GenericSchema<unknown, Create>;
  change: v.GenericSchema<unknown, Change>;
  /** What a new entry has where its body says nothing. */
  blank: Omit<Fields<Row>, keyof Create | "archivedAt"> & Partial<Row>;
  /** One of these permissions, or a rule. Who manages the list reads it too. */
  read: Permission[] | ((asker: Asker) => boolean);
  manage: Permission;
  /** The audited actions without their verb. */
  action: Stem;
  /** The record's name in the audit log, when it is not the end of the actions'. */
  entityType?: string;
  listsArchived?: boolean;
  /** Refuses what the contract cannot know, and may add what the server keeps by itself. */
  check?: (changes: Create | Change, before: Row | undefined) => Partial<Row> | undefined;
  /** Refuses to archive what is still needed. */
  release?: (row: Row) => void;
};

/** The calls of a list that the company keeps: read, add, change, archive. */
export function catalogueRoutes<
  Row extends Entry,
  Query extends PageQuery,
  Create extends object,
  Change extends object,
>(route: Route, { audit, clock }: Ground, catalogue: Catalogue<Row, Query, Create, Change>) {
  const { path, table, read, manage, action, entityType, blank, check, release } = catalogue;
  const { listsArchived = false } = catalogue;
  const record: v.GenericSchema<Entry, unknown> = catalogue.record as never;
  const actionOf = (verb: string) => `${action}.${verb}` as AuditedAction;

  function expected(id: string, version: number) {
    const row = table.expect(id, version);
    if (row.archivedAt) throw new Refusal("CONFLICT");
    return row;
  }

  route(`GET ${path}`, {
    needs: typeof read === "function" ? undefined : [...read, manage],
    query: catalogue.query,
    answer: pageOf(record),
    handle: ({ asker, query: { limit, cursor, includeArchived = listsArchived, ...filters } }) => {
      if (typeof read === "function" && !read(asker)) asker.demand(manage);
      const isWanted = (row: Row) =>
        Object.entries(filters).every(([field, value]) => value === undefined || row[field as keyof Row] === value);
      return takePage(
        table.where((row) => (includeArchived || !row.archivedAt) && isWanted(row)),
        { limit, cursor },
      );
    },
  });

  route(`POST ${path}`, {
    needs: manage,
    body: catalogue.create,
    answer: record,
    handle: ({ asker, body }) =>
      audit(actionOf("created"), {
        by: asker,
        entityType,
        change: () =>
          table.add({ archivedAt: null, ...blank, ...body, ...check?.(body, undefined) } as unknown as Fields<Row>),
      }),
  });

  route(`PATCH ${path}/:id`, {
    needs: manage,
    body: catalogue.change,
    answer: record,
    handle: ({ asker, params, body, ifMatch }) => {
      const before = expected(params.id, ifMatch);
      const { reason, reasonCode, ...changes } = body as Change & ReasonInput;
      return audit(actionOf("updated"), {
        by: asker,
        body: { reason, reasonCode },
        entityType,
        before,
        change: () => table.set(before.id, { ...(changes as object), ...check?.(body, before) } as Partial<Row>),
      });
    },
  });

  route(`POST ${path}/:id/archive`, {
    needs: manage,
    answer: record,
    handle: ({ asker, params, ifMatch }) => {
      const before = expected(params.id, ifMatch);
      return audit(actionOf("archived"), {
        by: asker,
        entityType,
        before,
        change: () => {
          release?.(before);
          return table.set(before.id, { archivedAt: clock.now() } as Partial<Row>);
        },
      });
    },
  });
}
