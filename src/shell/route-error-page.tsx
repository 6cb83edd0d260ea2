import { Button } from "@mantine/core";
import { type ErrorComponentProps, useRouter } from "@tanstack/react-router";
import { ButtonLink } from "../client/kit/link";
import { openNewBuild } from "../client/kit/new-build";
import { useT } from "../client/prefs/translate";
import { PageError } from "./page-error";

export function RouteErrorPage({ reset }: ErrorComponentProps) {
  const t = useT();
  const router = useRouter();
  const retry = () => {
    void openNewBuild();
    reset();
    void router.invalidate();
  };
  return (
    <PageError onRetry={retry}>
      <Button variant="default" onClick={() => router.history.back()}>
        {t("routeError.back")}
      </Button>
      <ButtonLink variant="default" to="/">
        {t("routeError.home")}
      </ButtonLink>
    </PageError>
  );
}
