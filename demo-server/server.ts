import { Me } from "../src/contracts/me";
import { SessionWithToken } from "../src/contracts/session";
import { SignIn } from "../src/contracts/session-bodies";
import { makeClock } from "./core/clock";
import { makeServer, type ServerOptions } from "./core/server";

const id = "00000000-0000-4000-8000-000000000000";

export function createDemoServer(options: ServerOptions = {}) {
  const { route, fetch, control, signIn } = makeServer(makeClock(), options);

  route("POST /auth/login", {
    open: true,
    body: SignIn,
    answer: SessionWithToken,
    handle: ({ body, context }) => {
      signIn(context, body.login, body.password);
      return {
        userId: id,
        sessionId: id,
        expiresAt: "2099-01-01T00:00:00Z",
        mfaVerified: false,
        mfaMethods: [],
        csrfToken: null,
        token: null,
      };
    },
  });
  route("GET /me", {
    answer: Me,
    handle: ({ person: { nameAr, nameEn, permissions } }) => ({
      user: { id, nameAr, nameEn, employeeId: null },
      version: 1,
      preferences: { locale: "ar" as const, numerals: "latn" as const, theme: "system" as const },
      permissions: permissions.map((permission) => ({ permission, scopes: ["all"] })),
      mfaRequired: false,
      baseCurrency: "SYP" as const,
    }),
  });
  return { fetch, control };
}
