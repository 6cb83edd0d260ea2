import type { MfaMethod } from "../../src/contracts/session";
import type { Clock } from "./clock";

export type Session = {
  sessionId: string;
  userId: string;
  expiresAt: string;
  mfaVerified: boolean;
  /** A cookie session echoes it on every change; a phone's bearer token needs none. */
  csrfToken: string | null;
  /** The methods that a code was sent for, and the code. */
  sentCodes: { [Method in MfaMethod]?: string };
  internalAccess?: { grantId: string; expiresAt: string; nameAr: string; nameEn: string };
};

export type Sessions = Map<string, Session>;

const twelveHours = 12 * 60 * 60 * 1000;

export const newSession = (clock: Clock, userId: string, transport: "cookie" | "bearer"): Session => ({
  sessionId: crypto.randomUUID(),
  userId,
  expiresAt: clock.after(twelveHours),
  mfaVerified: false,
  csrfToken: transport === "cookie" ? crypto.randomUUID() : null,
  sentCodes: {},
});
