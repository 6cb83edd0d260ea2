import { Stack, Text } from "@mantine/core";
import type { ReactNode } from "react";
import { ApiRequestError } from "../../src/client/api/errors";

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

export const conflict = new ApiRequestError(412, "VERSION_MISMATCH", "غيّر حدا هالسجل بعد ما فتحتو.", [], "req-7f21");
export const busy = new ApiRequestError(429, "RATE_LIMITED", "محاولات كتير. جرّب بعد شوي.", [], "req-90ac", 61);
