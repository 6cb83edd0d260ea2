import { type ApiPath, path } from "../client/api/path";
import { api, apiRequest } from "../client/api/request";
import { sessionTransport } from "../client/phone/bridge";
import { type Session, SessionWithToken } from "../contracts/session";
import type { RequestCode, SignIn, SignInWithCode } from "../contracts/session-bodies";

export const login = (identifier: string, password: string) =>
  startSession(path`/auth/login`, { login: identifier, password } satisfies SignIn);

export const requestLoginCode = (identifier: string) =>
  apiRequest("POST", path`/auth/login/code`, { body: { login: identifier } satisfies RequestCode });

export const verifyLoginCode = (identifier: string, code: string) =>
  startSession(path`/auth/login/code/verify`, { login: identifier, code } satisfies SignInWithCode);

async function startSession(call: ApiPath, credentials: object): Promise<Session> {
  const body = { ...credentials, transport: sessionTransport() };
  const { token, ...session } = await api.post(call, SessionWithToken, { body });
  if (token) await (await import("../client/phone/session-token")).storeSessionToken(token);
  return session;
}
