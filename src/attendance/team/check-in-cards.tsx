/*
 * Two small cards for a team's overview, each about one colleague. CheckInCard sends one of a
 * fixed set of phrases through the server and then gives way to a short status; CheckInMessageCard
 * sends nothing and only offers a text to copy.
 */
import { Button, Radio, Stack, Text } from "@mantine/core";
import IconCopy from "@tabler/icons-react/icons/IconCopy";
import { useState } from "react";
import { useCommand } from "../../client/api/command";
import { isApiError } from "../../client/api/errors";
import { ErrorAlert } from "../../client/kit/error-alert";
import { usePrefs } from "../../client/prefs/prefs";
import { useT } from "../../client/prefs/translate";
import { checkInPhrases } from "../../contracts/check-ins";
import { phraseTexts } from "../../contracts/phrase-texts";
import { sendCheckIn } from "../../requests/notifications-data";

/**
 * Shared by both cards, though only the one that sends needs employeeId.
 */
type CheckInCardProps = { employeeId: string; name: string };

/** A kind line to a colleague on leave. */
export function CheckInCard({ employeeId, name }: CheckInCardProps) {
  const t = useT();
  const { language } = usePrefs().prefs;
  // The first phrase is chosen from the start, so there is always something valid to send.
  const [phrase, setPhrase] = useState<(typeof checkInPhrases)[number]>(checkInPhrases[0]);
  const [isSent, setSent] = useState(false);
  // Only the code of the phrase is sent, never its text; the labels below are looked up in the
  // sender's language.
  const checkIn = useCommand({
    send: () => sendCheckIn(employeeId, phrase),
    refresh: async () => {},
    onDone: () => setSent(true),
  });
  // That somebody has already sent one isn't treated as an error to try again: the card ends with
  // its own wording, just as after a success.
  const isRepeated = isApiError(checkIn.error, "CHECK_IN_ALREADY_SENT");
  if (isSent || isRepeated)
    return (
      <Text size="sm" role="status">
        {isRepeated ? t("notifications.checkIn.already") : t("notifications.checkIn.sent", { name })}
      </Text>
    );
  return (
    <Stack gap="sm" align="flex-start">
      <Radio.Group
        label={t("notifications.checkIn.pick", { name })}
        value={phrase}
        onChange={(value) => setPhrase(value as typeof phrase)}
      >
        <Stack gap="xs" py="xs">
          {checkInPhrases.map((code) => (
            <Radio key={code} value={code} label={phraseTexts[code][language]} />
          ))}
        </Stack>
      </Radio.Group>
      {checkIn.error && <ErrorAlert error={checkIn.error} />}
      <Button variant="light" size="compact-md" loading={checkIn.pending} onClick={() => checkIn.run()}>
        {t("notifications.checkIn.send")}
      </Button>
      <Text size="xs" c="dimmed">
        {t("notifications.checkIn.hint")}
      </Text>
    </Stack>
  );
}

/** A message to a colleague who is late, to be sent by other means. */
export function CheckInMessageCard({ name }: CheckInCardProps) {
  const t = useT();
  // The same string is shown and copied, so what people read is what they paste.
  const message = t("attendance.team.checkInMessage", { name });
  // Stays true once set, so the button keeps saying that the text was copied.
  const [isCopied, setCopied] = useState(false);
  // Browsers offer no clipboard on pages without a secure context. The ?. then skips the whole
  // chain, so nothing is copied and the label doesn't change.
  const copy = () =>
    navigator.clipboard?.writeText(message).then(
      () => setCopied(true),
      () => {}, // it can still be selected by hand
    );
  return (
    <Stack gap="xs" align="flex-start">
      <Text size="sm">{message}</Text>
      <Button variant="light" size="compact-md" leftSection={<IconCopy size={16} />} onClick={copy}>
        {t(isCopied ? "attendance.team.copied" : "attendance.team.copy")}
      </Button>
      <Text size="xs" c="dimmed">
        {t("attendance.team.checkInHint")}
      </Text>
    </Stack>
  );
}
