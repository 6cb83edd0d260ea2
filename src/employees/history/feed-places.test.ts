import { expect, test } from "vitest";
import { addDays, localIsoDate } from "../../client/prefs/days";
import { dayOfInstant, feedPlaces } from "./feed-places";

const words = { today: "Today", yesterday: "Yesterday", date: (day: string) => day };

test("entries stand under their day, and a line ends with it", () => {
  const justBeforeMidnight = new Date();
  justBeforeMidnight.setHours(0, -30);
  const days = [
    localIsoDate(),
    dayOfInstant(justBeforeMidnight.toISOString()),
    addDays(localIsoDate(), -1),
    "2026-01-02",
  ];
  expect(feedPlaces(days, words)).toEqual([
    { day: "Today", isLast: true },
    { day: "Yesterday", isLast: false },
    { day: undefined, isLast: true },
    { day: "2026-01-02", isLast: true },
  ]);
  expect(feedPlaces([undefined, undefined], words)).toEqual([{ isLast: false }, { isLast: true }]);
});
