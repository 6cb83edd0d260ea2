import { expect, test } from "vitest";
import { sessionEndState } from "./session-end";

const at = (minute: number, second = 0) =>
  `2026-03-01T10:${String(minute).padStart(2, "0")}:${String(second).padStart(2, "0")}Z`;
const now = Date.parse(at(30));

test.each([
  ["live", { revokedAt: null, expiresAt: at(40) }, { revokedAt: null, expiresAt: at(50) }],
  ["expired", { revokedAt: null, expiresAt: at(40) }, { revokedAt: null, expiresAt: at(20) }],
  ["expired", { revokedAt: null, expiresAt: at(20) }, { revokedAt: null, expiresAt: at(50) }],
  ["withdrawn", { revokedAt: null, expiresAt: at(40) }, { revokedAt: at(25), expiresAt: at(50) }],
  ["withdrawn", { revokedAt: null, expiresAt: at(40) }, { revokedAt: at(31), expiresAt: at(50) }], // by the server's clock
  ["withdrawn", { revokedAt: at(24, 59), expiresAt: at(40) }, { revokedAt: at(25), expiresAt: at(50) }],
  ["left", { revokedAt: at(24), expiresAt: at(40) }, { revokedAt: at(25), expiresAt: at(50) }],
  ["left", { revokedAt: at(10), expiresAt: at(40) }, undefined],
  ["expired", { revokedAt: at(20), expiresAt: at(40) }, { revokedAt: null, expiresAt: at(20, 1) }],
])("%s: %o under %o", (state, session, grant) => {
  expect(sessionEndState(session, grant, now)).toBe(state);
});
