import * as v from "valibot";
import { expect, test } from "vitest";
import { failures } from "./failures";
import { reportDefinitions } from "./report-definitions";
import { ReportExportQuery, ReportQuery } from "./reports-bodies";

const ids = (count: number) => Array(count).fill("00000000-0000-0000-0000-000000000000").join(",");

test.each([
  [{}, []],
  [{ branchIds: ids(50), includeArchived: "true" }, []],
  [{ branchIds: ids(51) }, ["branchIds TOO_BIG"]],
  [{ branchIds: "" }, ["branchIds INVALID_VALUE"]],
  [{ limit: "101" }, ["limit TOO_BIG"]],
  [{ limit: "1a" }, ["limit INVALID_FORMAT"]],
  [{ monthFrom: "2026-13" }, ["monthFrom INVALID_DATE"]],
])("%#: a report's query", (query, expected) => {
  expect(failures(ReportQuery, query)).toEqual(expected);
});

test("only the list of exports has a page size of its own", () => {
  expect(v.parse(ReportQuery, {})).toEqual({});
  expect(v.parse(ReportExportQuery, { all: "false" })).toEqual({ all: false, limit: 25 });
});

test("a view without sort keys sorts by its numbers, but not by money or by what only summaries have", () => {
  expect(reportDefinitions.payrollCost.views[0]?.sort).toEqual(["group", "employees"]);
  const sort = reportDefinitions.attendance.views[0]?.sort;
  expect(sort).toHaveLength(14);
  expect(sort?.slice(0, 2)).toEqual(["group", "presentDays"]);
});
