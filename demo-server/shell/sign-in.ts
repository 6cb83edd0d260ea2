import type { Context } from "hono";
import { deleteCookie, setCookie } from "hono/cookie";
import {
  HandoffTicket,
  MfaTotpSetup,
  type Session as SessionAnswer,
  Session as SessionRecord,
  SessionWithToken,
  StaffHandoff,
} from "../../src/contracts/session";
import {
  ConfirmTotp,
  RequestCode,
  SignIn,
  SignInWithCode,
  TakeHandoff,
  VerifyMfa,
} from "../../src/contracts/session-bodies";
import type { Company } from "../company";
import type { Account } from "../core/accounts";
import { Refusal } from "../core/refusal";
import type { AddWord, Route } from "../core/server";
import { newSession, type Session } from "../core/sessions";
import type { IssueTicket } from "../core/tickets";
import { makeSecret, totpAt } from "../core/totp";

const fifteenMinutes = 15 * 60 * 1000;
const mostFailures = 5;

type Options = {
  company: Company;
  tokenOf: (context: Context) => string | undefined;
  word: AddWord;
  issueTicket: IssueTicket;
  isInPage: boolean;
  /** Where codes "arrive", for lack of a mail server. */
  tell: (message: string) => void;
};

export function signInRoutes(route: Route, { company, tokenOf, word, issueTicket, isInPage, tell }: Options) {
  const { clock, users, sessions, tenant, options, events } = company;
  const sent: { to: Account; code: string }[] = [];
  const loginCodes = new Map<string, { code: string; until: string }[]>();
  const codesOf = (userId: string) => (loginCodes.get(userId) ?? []).filter(({ until }) => until > clock.now());

  const accountOf = (login: string) =>
    users.find(({ email, phone }) => email === login.toLowerCase() || phone === login);

  const newCode = (to: Account, by: string) => {
    const code = String(crypto.getRandomValues(new Uint32Array(1))[0])
      .slice(-6)
      .padStart(6, "0");
    sent.push({ to, code });
    tell(`Code ${code} sent to ${to.email} by ${by}`);
    return code;
  };

  const answerOf = (session: Session): SessionAnswer => ({
    userId: session.userId,
    sessionId: session.sessionId,
    expiresAt: session.expiresAt,
    mfaVerified: session.mfaVerified,
    mfaMethods: users.get(session.userId).mfaMethods,
    csrfToken: session.csrfToken,
    internalAccess: session.internalAccess,
  });

  function start(context: Context, { id }: Account, transport: "cookie" | "bearer", own: Partial<Session> = {}) {
    const session = { ...newSession(clock, id, transport), ...own };
    const token = isInPage && transport === "cookie" ? "" : crypto.randomUUID();
    sessions.set(token, session);
    if (transport === "bearer") return { ...answerOf(session), token };
    setCookie(context, "session", token, { httpOnly: true, sameSite: "Strict", path: "/" });
    return { ...answerOf(session), token: null };
  }

  /** The account that may sign in by this method, or why not. */
  function admit(login: string, method: "password" | "code", isRight: (account: Account) => boolean) {
    if (!tenant.loginMethods.includes(method)) throw new Refusal("LOGIN_METHOD_DISABLED");
    const account = accountOf(login);
    const wrong = method === "code" ? "MFA_CODE_INVALID" : "INVALID_CREDENTIALS";
    if (!account) throw new Refusal(wrong);
    const isLocked = account.lockedUntil && account.lockedUntil > clock.now();
    if (isLocked) throw new Refusal("USER_LOCKED", undefined, fifteenMinutes / 1000);
    if (!isRight(account)) {
      const failedSignIns = account.failedSignIns + 1;
      const locked = failedSignIns >= mostFailures;
      users.set(account.id, {
        failedSignIns: locked ? 0 : failedSignIns,
        locked,
        lockedUntil: locked ? clock.after(fifteenMinutes) : null,
      });
      throw new Refusal(wrong);
    }
    if (account.status === "disabled") throw new Refusal("USER_DISABLED");
    if (account.failedSignIns || account.locked)
      users.set(account.id, { failedSignIns: 0, locked: false, lockedUntil: null });
    return account;
  }

  route("POST /auth/login", {
    open: true,
    body: SignIn,
    answer: SessionWithToken,
    handle: ({ body, context }) =>
      start(
        context,
        admit(body.login, "password", () => body.password === options.password),
        body.transport,
      ),
  });

  route("POST /auth/login/code", {
    open: true,
    body: RequestCode,
    handle: ({ body }) => {
      if (!tenant.loginMethods.includes("code")) throw new Refusal("LOGIN_METHOD_DISABLED");
      const account = accountOf(body.login);
      if (!account) return; // and is not told so
      const codes = codesOf(account.id);
      if (codes.some(({ until }) => until > clock.after(540_000))) return; // one a minute
      loginCodes.set(account.id, [...codes, { code: newCode(account, "e-mail"), until: clock.after(600_000) }]);
    },
  });

  route("POST /auth/login/code/verify", {
    open: true,
    body: SignInWithCode,
    answer: SessionWithToken,
    handle: ({ body, context }) => {
      const account = admit(body.login, "code", ({ id }) => codesOf(id).some(({ code }) => code === body.code));
      loginCodes.delete(account.id);
      return start(context, account, body.transport);
    },
  });

  route("GET /auth/session", { answer: SessionRecord, handle: ({ asker }) => answerOf(asker.session) });

  const signOut = {
    handle: ({ context }: { context: Context }) => {
      const token = tokenOf(context) ?? "-";
      company.staffAccess.left(sessions.get(token)?.sessionId ?? "");
      sessions.delete(token);
      deleteCookie(context, "session", { path: "/" });
    },
  };
  route("POST /auth/logout", signOut);
  route("POST /auth/internal/logout", signOut);

  const handoffs = new Map<string, { until: string; expiresAt: string; minutes: number }>();
  /** Lets somebody of the maker's staff in: open `/internal-handoff#<token>` within a minute. */
  word("handoff", ({ minutes }: { minutes: number }) => {
    const token = crypto.randomUUID();
    handoffs.set(token, { until: clock.after(60_000), expiresAt: clock.after(minutes * 60_000), minutes });
    return { token };
  });
  route("POST /auth/internal/handoff", {
    open: true,
    body: TakeHandoff,
    answer: StaffHandoff,
    handle: ({ body: { token }, context }) => {
      const handoff = handoffs.get(token);
      handoffs.delete(token);
      if (!handoff || handoff.until <= clock.now()) throw new Refusal("HANDOFF_INVALID");
      const { expiresAt } = handoff;
      const { grant, account } = company.staffAccess.enter(handoff.minutes);
      const { id: internalUserId, nameAr, nameEn } = account;
      const internalAccess = { grantId: grant.id, expiresAt, nameAr, nameEn };
      const { sessionId } = start(context, account, "cookie", { expiresAt, internalAccess });
      company.staffAccess.visits.add({
        id: sessionId,
        internalUserId,
        nameAr,
        nameEn,
        grantId: grant.id,
        startedAt: clock.now(),
        lastSeenAt: null,
        expiresAt,
        revokedAt: null,
      });
      return { expiresAt };
    },
  });

  for (const [method, name] of [
    ["email", "e-mail"],
    ["whatsapp", "WhatsApp"],
  ] as const)
    route(`POST /auth/mfa/${method}`, {
      handle: ({ asker: { session, user } }) => {
        const account = users.get(user.id);
        if (!account.mfaMethods.includes(method)) throw new Refusal("MFA_METHOD_UNAVAILABLE");
        session.sentCodes = { [method]: newCode(account, name) };
      },
    });

  const isTotp = async (secret: string | null, code: string) =>
    secret !== null && (await Promise.all([-1, 0, 1].map((step) => totpAt(secret, step)))).includes(code);

  route("POST /auth/mfa/verify", {
    body: VerifyMfa,
    answer: SessionRecord,
    handle: async ({ asker: { session, user }, body: { method, code } }) => {
      const { mfaMethods, totp } = users.get(user.id);
      if (!mfaMethods.includes(method)) throw new Refusal("MFA_METHOD_UNAVAILABLE");
      const isRight = method === "totp" ? await isTotp(totp.secret, code) : session.sentCodes[method] === code;
      if (!isRight) throw new Refusal("MFA_CODE_INVALID");
      session.mfaVerified = true;
      session.sentCodes = {};
      return answerOf(session);
    },
  });

  route("POST /auth/mfa/totp/setup", {
    answer: MfaTotpSetup,
    handle: ({ asker: { user } }) => {
      const secret = makeSecret();
      const { totp } = users.get(user.id);
      users.set(user.id, { totp: { ...totp, next: secret } });
      tell(`Authenticator key of ${user.email}: ${secret}`);
      const label = encodeURIComponent(`Zarnel:${user.email}`);
      return { secret, otpauthUri: `otpauth://totp/${label}?secret=${secret}&issuer=Zarnel` };
    },
  });

  route("POST /auth/mfa/totp/confirm", {
    body: ConfirmTotp,
    handle: async ({ asker: { session, user }, body }) => {
      const { totp, mfaMethods } = users.get(user.id);
      if (!(await isTotp(totp.next, body.code))) throw new Refusal("MFA_CODE_INVALID");
      const methods = mfaMethods.filter((method) => method !== "totp");
      users.set(user.id, { totp: { secret: totp.next, next: null }, mfaMethods: ["totp", ...methods] });
      session.mfaVerified = true;
    },
  });

  route("POST /events/ticket", {
    answer: HandoffTicket,
    handle: ({ asker }) => issueTicket(asker.session, "/events/stream"),
  });

  route("GET /events/stream", {
    handle: ({ asker }) => events.open(() => [...sessions.values()].includes(asker.session)),
  });

  word("expireSessions", (who: string | true) => {
    for (const [token, { userId }] of sessions)
      if (who === true || users.get(userId).email === who) sessions.delete(token);
  });
  word("codes", async (email: string) => {
    const secret = accountOf(email)?.totp;
    const key = secret?.next ?? secret?.secret;
    return {
      codes: sent.filter(({ to }) => to.email === email).map(({ code }) => code),
      authenticator: key ? { secret: key, code: await totpAt(key) } : null,
    };
  });
}
