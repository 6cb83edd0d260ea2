import { Alert, Button, Container, Group, Stack, Text } from "@mantine/core";
import { type ErrorComponentProps, useRouter } from "@tanstack/react-router";
import { ButtonLink } from "../client/kit/link";
import { useT } from "../client/prefs/translate";

export function RouteErrorPage({ reset }: ErrorComponentProps) {
  const t = useT();
  const router = useRouter();
  const retry = () => {
    reset();
    void router.invalidate();
  };
  return (
    <Container size="sm" px={{ base: "md", sm: "xl" }} py="xl">
      <Alert color="danger" role="alert" title={t("routeError.title")}>
        <Stack>
          <Text size="sm">{t("routeError.body")}</Text>
          <Group gap="sm">
            <Button onClick={retry}>{t("routeError.retry")}</Button>
            <Button variant="default" onClick={() => router.history.back()}>
              {t("routeError.back")}
            </Button>
            <ButtonLink variant="default" to="/">
              {t("routeError.home")}
            </ButtonLink>
          </Group>
        </Stack>
      </Alert>
    </Container>
  );
}
