import * as v from "valibot";
import { rawText, trimmed } from "./body";
import { mfaMethods } from "./session";
import { matching, oneOf, record } from "./values";

const login = trimmed(254);
const code = matching(/^\d{6}$/);
const transport = v.optional(oneOf(["cookie", "bearer"]), "cookie");

export const SignIn = record({ login, password: rawText(128), transport });
export type SignIn = v.InferInput<typeof SignIn>;

export const RequestCode = record({ login });
export type RequestCode = v.InferInput<typeof RequestCode>;

export const SignInWithCode = record({ login, code, transport });
export type SignInWithCode = v.InferInput<typeof SignInWithCode>;

/** The one-time token with which the maker's console sends its staff here. */
export const TakeHandoff = record({ token: rawText(500) });
export type TakeHandoff = v.InferInput<typeof TakeHandoff>;

export const VerifyMfa = record({ method: oneOf(mfaMethods), code });
export type VerifyMfa = v.InferInput<typeof VerifyMfa>;

export const ConfirmTotp = record({ code });
export type ConfirmTotp = v.InferInput<typeof ConfirmTotp>;

export const ChangePassword = record({ currentPassword: rawText(128), newPassword: rawText(128, 8) });
export type ChangePassword = v.InferInput<typeof ChangePassword>;
