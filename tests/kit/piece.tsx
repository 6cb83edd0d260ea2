import { Stack, Text } from "@mantine/core";
import type { ReactNode } from "react";
import { ApiRequestError } from "../../src/client/api/errors";
import { usePrefs } from "../../src/client/prefs/prefs";

/** One piece under its name, as a page would write it. */
export const Piece = ({ name, children }: { name: string; children: ReactNode }) => (
  <Stack gap="sm">
    <Text size="xs" c="dimmed" ff="monospace" dir="ltr" ta="end" style={{ direction: "ltr" }}>
      {name}
    </Text>
    {children}
  </Stack>
);

export const commandIn = (state: { pending?: boolean; error?: Error } = {}) => ({
  pending: state.pending ?? false,
  error: state.error ?? null,
  refresh: () => undefined,
});

/** What a server would say in the user's language. */
export function useRefusals() {
  const isArabic = usePrefs().prefs.language === "ar";
  const changed = isArabic ? "غيّر حدا هالسجل بعد ما فتحتو." : "Someone changed this record after you opened it.";
  const tooMany = isArabic ? "محاولات كتير. جرّب بعد شوي." : "Too many tries. Wait a little.";
  return {
    conflict: new ApiRequestError(412, "VERSION_MISMATCH", changed, [], "req-7f21"),
    busy: new ApiRequestError(429, "RATE_LIMITED", tooMany, [], "req-90ac", 61),
  };
}
