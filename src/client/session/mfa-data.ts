import { MfaTotpSetup, Session } from "../../contracts/session";
import type { ConfirmTotp, VerifyMfa } from "../../contracts/session-bodies";
import { path } from "../api/path";
import { api, apiRequest } from "../api/request";

export const sendMfaEmail = () => apiRequest("POST", path`/auth/mfa/email`);
export const sendMfaWhatsApp = () => apiRequest("POST", path`/auth/mfa/whatsapp`);

export const verifyMfa = (method: VerifyMfa["method"], code: string) =>
  api.post(path`/auth/mfa/verify`, Session, { body: { method, code } satisfies VerifyMfa });

export const setupTotp = () => api.post(path`/auth/mfa/totp/setup`, MfaTotpSetup);
export const confirmTotp = (code: string) =>
  apiRequest("POST", path`/auth/mfa/totp/confirm`, { body: { code } satisfies ConfirmTotp });
