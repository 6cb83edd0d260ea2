import { Alert, Button, Text } from "@mantine/core";
import { useQuery, useQueryClient } from "@tanstack/react-query";
import { use, useState } from "react";
import { errorMessage, isApiError } from "../api/errors";
import { useFormat } from "../prefs/format";
import { useT } from "../prefs/translate";
import { meQuery, sessionQuery } from "../session/session-data";
import { StepUp } from "../session/step-up";

/** Why something failed. Alone in its file: the sign-in page downloads nothing else of the kit. */
export function ErrorAlert({ error }: { error: unknown }) {
  const t = useT();
  const { number } = useFormat();
  const owesSecondFactor = useOwesSecondFactor();
  const openStepUp = use(StepUp);
  const [answered, answer] = useState<unknown>(); // by taking the second step: the form may be sent again
  if (answered && answered === error && !owesSecondFactor) return null;
  if ((isApiError(error, "FORBIDDEN") || isApiError(error, "MFA_REQUIRED")) && owesSecondFactor) {
    const confirm = () => {
      answer(error);
      openStepUp?.();
    };
    return (
      <Alert color="warning" role="alert">
        <Text size="sm">{t("auth.mfa.needed")}</Text>
        {openStepUp && (
          <Button size="compact-md" mt="xs" onClick={confirm}>
            {t("auth.mfa.pendingVerify")}
          </Button>
        )}
      </Alert>
    );
  }
  const { retryAfter, requestId } = isApiError(error) ? error : { retryAfter: null, requestId: null };
  return (
    <Alert color="danger" role="alert">
      <Text size="sm">{errorMessage(error, t)}</Text>
      {retryAfter ? (
        <Text size="sm" fw={500}>
          {retryAfter < 60
            ? t("errors.retryInSeconds", { count: number(Math.ceil(retryAfter)) })
            : t("errors.retryInMinutes", { count: number(Math.ceil(retryAfter / 60)) })}
        </Text>
      ) : null}
      {requestId && (
        <Text size="xs" c="dimmed">
          {t("errors.requestId")} <bdi dir="ltr">{requestId}</bdi>
        </Text>
      )}
    </Alert>
  );
}

/** Looked up, not read: an alert asks the server nothing. */
function useOwesSecondFactor() {
  const cache = useQueryClient();
  const { data: session } = useQuery({ ...sessionQuery, enabled: false });
  return session?.mfaVerified === false && cache.getQueryData(meQuery.queryKey)?.mfaRequired === true;
}
