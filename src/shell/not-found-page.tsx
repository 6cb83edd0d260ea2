import { Button, Container, Group, Stack, Text, Title } from "@mantine/core";
import { useQuery } from "@tanstack/react-query";
import { useRouter } from "@tanstack/react-router";
import vessaError from "../client/brand/vessa-error.svg?no-inline";
import { ButtonLink } from "../client/kit/link";
import { useT } from "../client/prefs/translate";
import { tenantQuery } from "../client/session/company-data";

export function NotFoundPage() {
  const t = useT();
  const { history } = useRouter();
  const { data: company } = useQuery(tenantQuery);
  return (
    <Container size="sm" px="var(--zarnel-page-inset)" py="xl">
      <Stack role="status" align="center" ta="center">
        {/* Its place is kept, so that nothing moves when it comes. */}
        <div style={{ height: 112 }}>
          {company && company.tone !== "formal" && <img src={vessaError} height={112} alt="" />}
        </div>
        <Title order={1} size="h4">
          {t("notFound.title")}
        </Title>
        <Text c="dimmed" maw={420}>
          {t("notFound.body")}
        </Text>
        <Group justify="center">
          <ButtonLink to="/">{t("notFound.home")}</ButtonLink>
          <Button variant="default" onClick={() => history.back()}>
            {t("notFound.back")}
          </Button>
        </Group>
      </Stack>
    </Container>
  );
}
