import { path } from "../client/api/path";
import { api, apiRequest } from "../client/api/request";
import { sessionTransport } from "../client/phone/bridge";
import { type Session, SessionWithToken } from "../contracts/session";
import type { RequestCode, SignIn, SignInWithCode } from "../contracts/session-bodies";

export const login = (login: string, password: string) =>
  startSession(path`/auth/login`, { login, password } satisfies SignIn);

export const requestLoginCode = (login: string) =>
  apiRequest("POST", path`/auth/login/code`, { body: { login } satisfies RequestCode });

export const verifyLoginCode = (login: string, code: string) =>
  startSession(path`/auth/login/code/verify`, { login, code } satisfies SignInWithCode);

async function startSession(call: ReturnType<typeof path>, credentials: object): Promise<Session> {
  const body = { ...credentials, transport: sessionTransport() };
  const { token, ...session } = await api.post(call, SessionWithToken, { body });
  if (token) await (await import("../client/phone/session-token")).storeSessionToken(token);
  return session;
}
