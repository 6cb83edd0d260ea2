import { afterEach, expect, test, vi } from "vitest";
import { openCompany } from "../visit";

afterEach(() => void vi.useRealTimers());

test("the company has a past on every day of the week and of the month", async () => {
  vi.useFakeTimers({ toFake: ["Date"] });
  for (let day = 25; day < 32; day++) {
    vi.setSystemTime(new Date(Date.UTC(2026, 1, day, 7)));
    const hr = await openCompany().as("hr");
    const { data } = (await hr("GET /activity?limit=75")).answer;
    expect(data).toHaveLength(75);
    const kinds = new Set(data.map(({ action }: { action: string }) => action));
    expect(kinds.size).toBeGreaterThan(12);
  }
}, 30_000);
