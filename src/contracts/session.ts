import * as v from "valibot";
import { bothNames, code, id, instant, matching, nullableId, nullableText, record } from "./values";

export const mfaMethods = ["totp", "email", "whatsapp"] as const;
export type MfaMethod = (typeof mfaMethods)[number];

/** Someone of the service's maker who works in this company for a while. */
export const InternalAccess = record({ grantId: id, expiresAt: instant, ...bothNames });
export type InternalAccess = v.InferOutput<typeof InternalAccess>;

const fields = {
  userId: nullableId,
  sessionId: id,
  expiresAt: instant,
  mfaVerified: v.boolean(),
  mfaMethods: v.array(code(mfaMethods)),
  csrfToken: nullableText,
  internalAccess: v.optional(InternalAccess),
};
export const Session = record(fields);
export type Session = v.InferOutput<typeof Session>;

/** The answer to a sign-in. The token is the phone's; a browser gets a cookie. */
export const SessionWithToken = record({ ...fields, token: nullableText });
export type SessionWithToken = v.InferOutput<typeof SessionWithToken>;

/** Until when a member of the maker's staff has been let in. */
export const StaffHandoff = record({ expiresAt: instant });
export type StaffHandoff = v.InferOutput<typeof StaffHandoff>;

export const MfaTotpSetup = record({ secret: v.string(), otpauthUri: v.string() });
export type MfaTotpSetup = v.InferOutput<typeof MfaTotpSetup>;

/** Opens the event stream or a stored file once, where no header can carry the token. */
export const HandoffTicket = record({ ticket: matching(/^[\w-]{43}$/), expiresAt: instant });
export type HandoffTicket = v.InferOutput<typeof HandoffTicket>;
