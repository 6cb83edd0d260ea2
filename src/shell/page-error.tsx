import { Alert, Button, Container, Group, Stack, Text } from "@mantine/core";
import type { ReactNode } from "react";
import { useT } from "../client/prefs/translate";

type PageErrorProps = { onRetry: () => void; pending?: boolean; children?: ReactNode };

/** In place of a page that fails. `children`: other ways on. */
export function PageError({ onRetry, pending, children }: PageErrorProps) {
  const t = useT();
  return (
    <Container size="sm" px="var(--zarnel-page-inset)" py="xl">
      <Alert color="danger" role="alert" title={t("routeError.title")}>
        <Stack>
          <Text size="sm">{t("routeError.body")}</Text>
          <Group gap="sm">
            <Button onClick={onRetry} loading={pending}>
              {t("routeError.retry")}
            </Button>
            {children}
          </Group>
        </Stack>
      </Alert>
    </Container>
  );
}
