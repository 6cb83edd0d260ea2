import { Alert, Button, Center, Loader, Stack, Text, Title } from "@mantine/core";
import { queryOptions, useQuery, useQueryClient } from "@tanstack/react-query";
import { useNavigate } from "@tanstack/react-router";
import { useEffect, useState } from "react";
import { isApiError } from "../client/api/errors";
import { path } from "../client/api/path";
import { api } from "../client/api/request";
import { PublicFrame } from "../client/brand/public-frame";
import { useT } from "../client/prefs/translate";
import { tenantQuery } from "../client/session/company-data";
import { sessionQuery } from "../client/session/session-data";
import { StaffHandoff } from "../contracts/session";
import type { TakeHandoff } from "../contracts/session-bodies";
import { dropHandoffToken, takeHandoffToken } from "./handoff-token";
import { staffPanelUrl } from "./staff-panel-url";

// A query, because the cache asks once, however often the page is drawn; and never a second time: the token is used up.
const handoffQuery = (token: string) =>
  queryOptions({
    queryKey: ["handoff", token],
    queryFn: () =>
      api
        .post(path`/auth/internal/handoff`, StaffHandoff, { body: { token } satisfies TakeHandoff })
        .finally(dropHandoffToken),
    staleTime: Number.POSITIVE_INFINITY,
    retryOnMount: false,
    refetchOnReconnect: false,
    refetchOnWindowFocus: false,
  });

/** Lets the maker's staff in, sent here by their own console with a token. */
export const InternalHandoffPage = () => (
  <PublicFrame>
    <Handoff />
  </PublicFrame>
);

function Handoff() {
  const t = useT();
  const [token] = useState(takeHandoffToken);
  const company = useQuery(tenantQuery);
  const isCloud = company.data?.mode === "cloud";
  const handoff = useQuery({ ...handoffQuery(token), enabled: isCloud && takeHandoffToken() !== "" });
  useEnterWhen(handoff.isSuccess);

  if (!token || (company.data && !isCloud)) return <Failure code="HANDOFF_INVALID" />;
  if (company.isLoadingError) return <Failure code="NETWORK_ERROR" />;
  if (handoff.isError) return <Failure code={isApiError(handoff.error) ? handoff.error.code : "UNEXPECTED"} />;
  return (
    <Center py="xl" role="status">
      <Stack align="center">
        <Loader aria-hidden />
        <Text size="sm" c="dimmed">
          {t("internalHandoff.working")}
        </Text>
      </Stack>
    </Center>
  );
}

function useEnterWhen(isIn: boolean) {
  const cache = useQueryClient();
  const navigate = useNavigate();
  useEffect(() => {
    if (!isIn) return;
    const readSession = cache.prefetchQuery({ ...sessionQuery, staleTime: 0 });
    void readSession.then(() => navigate({ to: "/", replace: true }));
  }, [isIn, cache, navigate]);
}

function Failure({ code }: { code: string }) {
  const t = useT();
  const panel = staffPanelUrl();
  return (
    <Stack align="flex-start">
      <Title order={1} size="h2">
        {t("internalHandoff.title")}
      </Title>
      <Alert color="danger" role="alert" w="100%" title={t("internalHandoff.failed")}>
        <Text size="sm">{t.or(`internalHandoff.errors.${code}`, t("internalHandoff.errors.UNEXPECTED"))}</Text>
        <Text size="xs" c="dimmed" mt="xs">
          {t("internalHandoff.code")} <bdi dir="ltr">{code}</bdi>
        </Text>
      </Alert>
      <Text size="sm" c="dimmed">
        {t("internalHandoff.again")}
      </Text>
      {panel && (
        <Button component="a" href={panel} variant="light">
          {t("internalHandoff.toPanel")}
        </Button>
      )}
    </Stack>
  );
}
