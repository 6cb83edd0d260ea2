/*
 * Two notices for the punch screen, both drawn from the state of the outbox and keeping none of
 * their own. SignInNotice looks at the whole queue and the last attempt to send it; LastPunch
 * follows a single op through its status and the location reason in its payload.
 */
import { Alert, Stack, Text } from "@mantine/core";
import { ButtonLink } from "../../client/kit/link";
import { formatTime, useFormat } from "../../client/prefs/format";
import { usePrefs } from "../../client/prefs/prefs";
import { useT } from "../../client/prefs/translate";
import type { SendSummary } from "../outbox/engine";
import { isUnsent, type OutboxOp } from "../outbox/outbox";
import { opTime, useErrorText } from "./op-texts";

type SignInNoticeProps = { ops: OutboxOp[]; last: SendSummary | null; anonymous: boolean };

/** Some punches can only go when their owner has signed in. */
export function SignInNotice({ ops, last, anonymous }: SignInNoticeProps) {
  const t = useT();
  const { number } = useFormat();
  const isDisabled = Boolean(last?.pausedAuth && last.userDisabled);
  const errorText = useErrorText(isDisabled);
  // A selfie is an op of its own but no punch, so one unsent punch with its picture counts as 1.
  const waiting = ops.filter((op) => isUnsent(op) && op.kind !== "punchSelfie").length;
  // A send that stopped for want of a session is enough to show this, even with nothing counted.
  // Without such a send, it takes both a signed-out user and an unsent punch.
  if (!last?.pausedAuth && !(anonymous && waiting > 0)) return null;
  return (
    <Alert color="warning" role="status">
      {isDisabled ? (
        errorText("USER_DISABLED")
      ) : (
        <Stack gap="sm" align="start">
          {t("punch.signInToSend", { n: number(waiting) })}
          <ButtonLink to="/login" size="sm">
            {t("auth.login.submit")}
          </ButtonLink>
        </Stack>
      )}
    </Alert>
  );
}

/**
 * A status that is missing here, such as "queued", falls back to "info" at the lookup.
 */
const colors = { sent: "success", rejected: "danger" };

/** The punch just made, and how far it has come. */
export function LastPunch({ op, isLocating }: { op: OutboxOp; isLocating: boolean }) {
  const t = useT();
  const { prefs } = usePrefs();
  const errorText = useErrorText(op.status === "rejected");
  const { geoUnavailable } = op.payload ?? {};
  // While the phone still looks for its place, the stored punch already carries "timeout" as a
  // placeholder from recordPunch, and a warning then would be premature. Who declined to share a
  // location needs no warning either.
  const hasNoPlace = !isLocating && geoUnavailable && geoUnavailable !== "no_consent";
  return (
    <>
      <Alert color={colors[op.status as keyof typeof colors] ?? "info"} role="status">
        <Text fw={700} size="lg">
          {t("punch.saved", { time: formatTime(opTime(op), prefs) })}
        </Text>
        <Text>
          {op.status === "rejected"
            ? errorText(op.lastError?.code)
            : t(op.status === "sent" ? "punch.arrived" : "punch.willArrive")}
        </Text>
      </Alert>
      {hasNoPlace && (
        <Alert color="warning" title={t("punch.geo.title")}>
          {t(geoUnavailable === "denied" ? "punch.geo.denied" : "punch.geo.unavailable")}
        </Alert>
      )}
    </>
  );
}
