import type { Clock } from "./clock";
import type { Session } from "./sessions";

/** One-time passes for what a phone opens without its token: the event stream and files. */
export function makeTickets(clock: Clock) {
  const issued = new Map<string, { session: Session; path: string; until: string }>();
  return {
    /** Good for a minute, and for one path alone. */
    issue: (session: Session, path: string) => {
      const ticket = `${crypto.randomUUID()}${crypto.randomUUID()}`.replaceAll("-", "").slice(0, 43);
      const expiresAt = clock.after(60_000);
      issued.set(ticket, { session, path, until: expiresAt });
      return { ticket, expiresAt };
    },
    redeem: (ticket: string, path: string) => {
      const found = issued.get(ticket);
      issued.delete(ticket);
      return found?.path === path && found.until > clock.now() ? found.session : undefined;
    },
  };
}
export type IssueTicket = ReturnType<typeof makeTickets>["issue"];
