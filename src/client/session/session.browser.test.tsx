import { QueryClient, QueryClientProvider } from "@tanstack/react-query";
import type { ReactNode } from "react";
import { beforeEach, expect, test } from "vitest";
import { renderHook } from "vitest-browser-react";
import type { Me } from "../../contracts/me";
import type { Session } from "../../contracts/session";
import { path } from "../api/path";
import { apiRequest, setCsrfToken } from "../api/request";
import {
  hasPermission,
  hasPermissionBeyondSelf,
  hasWidePermission,
  sessionQuery,
  useApplySession,
  useSession,
} from "./session-data";

const id = "00000000-0000-4000-8000-000000000001";
const session: Session = {
  userId: id,
  sessionId: id,
  expiresAt: "2099-01-01T00:00:00Z",
  mfaVerified: false,
  mfaMethods: [],
  csrfToken: "fresh",
};
const refused = () => Response.json({ code: "UNAUTHENTICATED" }, { status: 401 });

let answers: Record<string, () => Response | Promise<Response>>;
let token: string | null;
let cache: QueryClient;
const wrapper = ({ children }: { children: ReactNode }) => (
  <QueryClientProvider client={cache}>{children}</QueryClientProvider>
);

beforeEach(() => {
  cache = new QueryClient({ defaultOptions: { queries: { retry: false } } });
  answers = { "/api/v1/me": refused };
  globalThis.fetch = (url, init) =>
    new Promise((resolve, reject) => {
      token = new Headers(init?.headers).get("X-CSRF-Token");
      init?.signal?.addEventListener("abort", () => reject(init.signal?.reason));
      Promise.resolve(answers[String(url)]?.() ?? new Response()).then(resolve, reject);
    });
});

async function tokenSent() {
  await apiRequest("POST", path`/anything`);
  return token;
}

test("a reader learns who is signed in, and keeps it when the line breaks", async () => {
  answers["/api/v1/auth/session"] = () => Response.json(session);
  const { result } = await renderHook(() => useSession(), { wrapper });
  expect(result.current.status).toBe("loading");
  await expect.poll(() => result.current).toEqual({ status: "authenticated", session, me: null });
  expect(await tokenSent()).toBe("fresh");

  answers["/api/v1/auth/session"] = () => Promise.reject(new TypeError("no network"));
  await cache.refetchQueries(sessionQuery);
  expect(result.current.status).toBe("authenticated");

  answers["/api/v1/auth/session"] = refused;
  await cache.refetchQueries(sessionQuery);
  await expect.poll(() => result.current.status).toBe("anonymous");
  expect(await tokenSent()).toBe(null);
});

test("a session that cannot be read can be read again", async () => {
  answers["/api/v1/auth/session"] = () => Promise.reject(new TypeError("no network"));
  const { result } = await renderHook(() => useSession(), { wrapper });
  await expect.poll(() => result.current.status).toBe("error");
  answers["/api/v1/auth/session"] = refused;
  if (result.current.status === "error") result.current.retry();
  await expect.poll(() => result.current.status).toBe("anonymous");
});

test("a sign-in forgets what the last user has read, and an older answer does not undo it", async () => {
  let answerLate = () => {};
  answers["/api/v1/auth/session"] = () =>
    new Promise((resolve) => {
      answerLate = () => resolve(refused());
    });
  cache.setQueryData(["payslips"], "of the last user");
  cache.setQueryData(["tenant"], "the company");
  setCsrfToken(null);
  const { result } = await renderHook(() => ({ session: useSession(), apply: useApplySession() }), { wrapper });
  result.current.apply(session);
  answerLate();
  await expect.poll(() => result.current.session.status).toBe("authenticated");
  expect(await tokenSent()).toBe("fresh");
  expect(result.current.session.status).toBe("authenticated");
  expect([cache.getQueryData(["payslips"]), cache.getQueryData(["tenant"])]).toEqual([undefined, "the company"]);
});

test.each([
  [[], [true, false, false]],
  [["self"], [true, false, false]],
  [
    ["self", "team"],
    [true, true, false],
  ],
  [["branch"], [true, true, true]],
])("a permission in the scopes %j", (scopes, held) => {
  const me = { permissions: [{ permission: "leave.read", scopes }] } as unknown as Me;
  const tests = [hasPermission, hasPermissionBeyondSelf, hasWidePermission];
  expect(tests.map((holds) => holds(me, "leave.read"))).toEqual(held);
  expect(tests.map((holds) => holds(me, "leave.create") || holds(null, "leave.read"))).toEqual([false, false, false]);
});
