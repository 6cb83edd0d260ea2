import { afterEach, expect, test, vi } from "vitest";
import { openCompany } from "./visit";

afterEach(() => void vi.useRealTimers());

// Weekends, feasts, the turn of a year and of a leap year: the company's past is counted back from today.
test.each([
  "2026-01-01T00:10:00Z",
  "2026-03-20T21:30:00Z",
  "2026-05-29T12:00:00Z",
  "2026-12-31T23:50:00Z",
  "2028-02-29T09:00:00Z",
])(
  "the demo company stands on %s",
  async (now) => {
    vi.useFakeTimers({ now: new Date(now), toFake: ["Date"] });
    const company = openCompany();
    const employee = await company.as("employee");
    const { data } = (await employee("GET /me/leave-requests?limit=100")).answer;
    const statuses = new Set(data.map(({ status }: { status: string }) => status));
    expect([...statuses].sort()).toEqual(["approved", "cancelled", "pending", "rejected", "withdrawn"]);
    for (const name of ["manager", "hr", "finance", "executive"]) {
      const counts = (await (await company.as(name))("GET /me/work-items/counts")).answer;
      expect(counts.decide, name).toBeGreaterThan(counts.overdue);
      expect(counts.overdue, name).toBeGreaterThan(0);
    }
  },
  30_000,
);
