import { describe, expect, test, vi } from "vitest";
import { listOf, record, timeOfDay } from "../src/contracts/values";
import { makeServer } from "./core/server";
import { totpAt } from "./core/totp";
import { openCompany, visit } from "./visit";

const names = (grants: { permission: string }[]) => grants.map(({ permission }) => permission);

describe("signing in", () => {
  test("a disabled account, a wrong password, then a locked account are refused in words", async () => {
    const { signIn } = visit();
    expect((await signIn("former")).answer.message).toBe("Your account has been disabled. Please talk to HR.");
    for (let tries = 0; tries < 5; tries++)
      expect((await signIn("hr", "wrong")).answer.code).toBe("INVALID_CREDENTIALS");
    expect(await signIn("hr")).toMatchObject({ status: 429, answer: { code: "USER_LOCKED" } });
  });

  test("salaries wait for the second factor, which an authenticator gives", async () => {
    const { call, signIn, control } = visit();
    await signIn("authenticator");
    const before = (await call("GET /me")).answer;
    expect(names(before.pendingPermissions)).toContain("payrollRun.lock");
    expect(before.permissions).toContainEqual({ permission: "payslip.read", scopes: ["self"] });

    const { authenticator } = (await control({ codes: "authenticator@acme.example" })) as never;
    const { secret } = authenticator as { secret: string };
    const verify = (code: string) => call("POST /auth/mfa/verify", { body: { method: "totp", code } });
    expect((await verify(await totpAt(secret, 9))).answer.code).toBe("MFA_CODE_INVALID");
    expect((await verify(await totpAt(secret))).answer.mfaVerified).toBe(true);
    expect(names((await call("GET /me")).answer.permissions)).toContain("payrollRun.lock");
  });

  test("a code that was sent signs in once", async () => {
    const { call, control } = visit();
    const login = "employee@acme.example";
    await call("POST /auth/login/code", { body: { login } });
    const { codes } = (await control({ codes: login })) as { codes: string[] };
    const body = { login, code: codes[0] };
    expect((await call("POST /auth/login/code/verify", { body })).status).toBe(200);
    expect((await call("POST /auth/login/code/verify", { body })).answer.code).toBe("MFA_CODE_INVALID");
  });
});

test("an employee reads only their own record, a manager the team's, and neither the salaries of others", async () => {
  const company = openCompany();
  const people = async (name: string) => {
    const call = await company.as(name);
    return (await call("GET /employees?limit=100")).answer.data as { id: string; basicSalary?: unknown }[];
  };
  expect(await people("employee")).toEqual([expect.objectContaining({ basicSalary: expect.anything() })]);
  const team = await people("manager");
  expect(team.length).toBeGreaterThan(5);
  expect(team.filter(({ basicSalary }) => basicSalary)).toHaveLength(1);
});

test("a change needs its token, its version, and is done once under its key", async () => {
  const { call, signIn } = visit();
  await signIn("hr");
  const change = (headers: Record<string, string>, theme = "dark") =>
    call("PATCH /me/preferences", { body: { theme }, headers });
  expect((await change({ "X-CSRF-Token": "" })).answer.code).toBe("CSRF_FAILED");
  expect((await change({ "Idempotency-Key": "" })).answer.code).toBe("IDEMPOTENCY_KEY_REQUIRED");
  expect((await change({})).answer.code).toBe("PRECONDITION_REQUIRED");
  const first = { "If-Match": '"1"', "Idempotency-Key": "k" };
  expect((await change(first)).etag).toBe('"2"');
  expect((await change(first)).answer.version).toBe(2);
  expect((await change(first, "light")).answer.code).toBe("IDEMPOTENCY_KEY_REUSED");
  expect((await change({ "If-Match": '"1"' })).answer.code).toBe("VERSION_MISMATCH");
});

test("whatever a visitor is refused, it is said in an envelope", async () => {
  const { call } = visit();
  for (const [name, body, code] of [
    ["GET /nothing", undefined, "NOT_FOUND"],
    ["GET /me", undefined, "UNAUTHENTICATED"],
    ["POST /auth/login", "no JSON", "MALFORMED_REQUEST"],
  ] as const)
    expect((await call(name, { body })).answer).toMatchObject({ code, requestId: expect.any(String) });
});

describe("an answer", () => {
  const answerTo = async (start: string) => {
    const { route, fetch } = makeServer({ sessions: new Map() } as never);
    const row = { start, approvedBy: "somebody" };
    route("GET /shifts", { open: true, answer: listOf(record({ start: timeOfDay })), handle: () => ({ data: [row] }) });
    return (await fetch(new Request("http://demo/api/v1/shifts"))).json();
  };

  test("has only what its contract lists", async () => {
    expect(await answerTo("07:05")).toEqual({ data: [{ start: "07:05" }] });
  });

  test("that breaks its contract fails with the call and the path", async () => {
    const logged = vi.spyOn(console, "error").mockReturnValue();
    expect((await answerTo("7:05")).code).toBe("INTERNAL_ERROR");
    expect(String(logged.mock.lastCall)).toContain("GET /shifts: data.0.start INVALID_FORMAT");
    logged.mockRestore();
  });
});
