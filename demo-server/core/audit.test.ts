import { expect, test } from "vitest";
import type { AuditedAction } from "../../src/contracts/audited-actions";
import type { ReasonInput } from "../../src/contracts/body";
import type { Asker } from "./access";
import { entryFor, makeAudit } from "./audit";
import { makeClock } from "./clock";
import { makeEvents } from "./events";
import { makeTables } from "./table";

const { audit, auditLog } = makeAudit(makeTables(makeClock()), makeEvents());
const employeeId = "00000000-0000-4000-8000-000000000001";
const latest = () => auditLog.all().at(-1);

test.each<[AuditedAction, ReasonInput, string | undefined]>([
  ["employees.employee.archived", {}, "REASON_REQUIRED"],
  ["employees.employee.archived", { reason: "Left long ago" }, "REASON_REQUIRED"],
  ["employees.employee.archived", { reasonCode: "other" }, "REASON_REQUIRED"],
  ["employees.employee.archived", { reasonCode: "promotion" }, "VALIDATION_FAILED"],
  ["employees.employee.archived", { reasonCode: "duplicate" }, undefined],
  ["onPrem.supportTunnel.opened", {}, "REASON_REQUIRED"],
  ["onPrem.supportTunnel.opened", { reason: "A broken backup" }, undefined],
  ["attendance.month.closed", { reasonCode: "other" }, undefined],
  ["employees.employee.updated", {}, undefined],
])("%s with %o: %s", (action, body, refusal) => {
  const before = auditLog.all().length;
  let isChanged = false;
  const change = () => {
    isChanged = true;
    return { id: "1" };
  };
  const attempt = () => audit(action, { by: null, body, change });
  if (refusal) expect(attempt).toThrow(refusal);
  else attempt();
  expect(isChanged).toBe(!refusal);
  expect(auditLog.all()).toHaveLength(before + (refusal ? 0 : 1));
});

test("an entry holds what has changed, and no secret", () => {
  const before = { id: employeeId, mobile: null, email: "a@b.sy", nationalId: "01020304050" };
  audit("employees.employee.updated", {
    by: null,
    before,
    change: () => ({ ...before, mobile: "+963970000000", nationalId: "01020304051" }),
  });
  expect(latest()).toMatchObject({
    subjectEmployeeId: employeeId,
    before: { mobile: null, nationalId: "set" },
    after: { mobile: "+963970000000", nationalId: "changed" },
    fieldGroups: ["identity"],
  });
  expect(latest()?.after).not.toHaveProperty("email");

  const manager = { may: () => false } as unknown as Asker;
  const entry = latest();
  expect(entry && entryFor(manager, entry)).toMatchObject({ after: { mobile: "+963970000000" }, restricted: false });
});

test("a raise is closed to who may not read the pay", () => {
  const raise = { id: "2", employeeId, amount: { amount: "5.0000", currency: "USD" } };
  audit("employees.payComponentValue.changed", {
    by: null,
    body: { reasonCode: "annual_raise", reason: "Five is fair" },
    change: () => raise,
  });
  const entry = latest();
  const seenBy = (may: boolean) => entry && entryFor({ may: () => may } as unknown as Asker, entry);
  expect(seenBy(true)).toMatchObject({ after: { amount: raise.amount }, restricted: false });
  expect(seenBy(false)).toMatchObject({ after: null, reason: null, reasonCode: "annual_raise", restricted: true });
});
