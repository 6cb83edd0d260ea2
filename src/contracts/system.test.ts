import * as v from "valibot";
import { expect, test } from "vitest";
import { failures } from "./failures";
import { SystemCommand, UpdateManifest } from "./host-agent";
import { GrantInternalAccess } from "./staff-access-bodies";
import { OpenSupportTicket } from "./support-bodies";
import { ApplyUpdate } from "./system-bodies";

const id = "00000000-0000-0000-0000-000000000000";
const ticket = { category: "bug", subject: " Payslips ", body: "They are empty" };

test.each([
  [ApplyUpdate, { version: "2026.03.001", at: "23:59" }, []],
  [ApplyUpdate, { version: "26.3.1" }, ["version INVALID_FORMAT"]],
  [ApplyUpdate, { version: "2026.3.1000", at: "24:00" }, ["version INVALID_FORMAT", "at INVALID_FORMAT"]],
  [ApplyUpdate, { version: "2026.3.1", at: "7:00" }, ["at INVALID_FORMAT"]],
  [OpenSupportTicket, { ...ticket, subject: ` ${"x".repeat(200)} ` }, []],
  [OpenSupportTicket, { ...ticket, subject: "x".repeat(201) }, ["subject INVALID_VALUE"]],
  [OpenSupportTicket, { ...ticket, priority: "high" }, ["priority INVALID_VALUE"]],
  [OpenSupportTicket, { ...ticket, fileIds: [id, id, id, id] }, ["fileIds TOO_BIG"]],
  [GrantInternalAccess, { internalUserId: id, roleId: id }, ["expiresAt REQUIRED"]],
  [
    SystemCommand,
    { id, kind: "tunnel.open", requestedAt: "2026-03-01T07:30:00Z", requestedBy: null, params: { hours: 25 } },
    ["params.hours TOO_BIG"],
  ],
])("%#: a body is refused at the right field", (schema, body, expected) => {
  expect(failures(schema, body)).toEqual(expected);
});

test("defaults of a ticket", () => {
  expect(v.parse(OpenSupportTicket, ticket)).toEqual({
    ...ticket,
    subject: "Payslips",
    priority: "normal",
    fileIds: [],
  });
});

test("an update writes only inside its own folder", () => {
  const { path } = UpdateManifest.entries.files.pipe[0].item.entries;
  for (const inside of ["app/main.js", "a..b/.env", "..."]) expect(failures(path, inside)).toEqual([]);
  for (const outside of ["/etc/passwd", "../a", "a/../b", "a/..", "..", "a b", "a\n/../b", ""])
    expect(failures(path, outside)).toEqual(["INVALID_FORMAT"]);
});
