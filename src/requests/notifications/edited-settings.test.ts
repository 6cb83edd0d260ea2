import { expect, test } from "vitest";
import { withEdits } from "./edited-settings";

const latest = {
  channels: { info: { push: true, email: false }, urgent: { push: true, email: true } },
  quietHours: null as { from: string; to: string } | null,
  mutedKinds: ["holiday.upcoming"],
};

test("what the user has not touched follows the server, box by box", () => {
  expect(withEdits(latest, { channels: { info: { email: true } } })).toEqual({
    ...latest,
    channels: { info: { push: true, email: true }, urgent: { push: true, email: true } },
  });
});

test("quiet hours are switched on and off whole", () => {
  const hours = { from: "21:00", to: "08:00" };
  expect(withEdits(latest, { quietHours: hours }).quietHours).toEqual(hours);
  const quiet: typeof latest = { ...latest, quietHours: hours };
  expect(withEdits(quiet, { quietHours: null }).quietHours).toBeNull();
});
