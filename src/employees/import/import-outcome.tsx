import { Alert, Button, Card, Group, Loader, Progress, Stack, Text, Title } from "@mantine/core";
import { VessaPicture } from "../../client/brand/vessa-picture";
import { ButtonLink } from "../../client/kit/link";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { ImportJob } from "../../contracts/employee-import";
import { useImportErrorText } from "./import-error-text";

export function ImportBusyPanel({ text }: { text: string }) {
  return (
    <Card role="status">
      <Stack>
        <Group gap="sm" wrap="nowrap">
          <Loader size="sm" />
          <Text fw={500}>{text}</Text>
        </Group>
        <Progress value={100} animated aria-hidden />
      </Stack>
    </Card>
  );
}

type ImportOutcomeProps = { job: ImportJob; onRestart: () => void };

/** How an import has ended, and the way to the next one. */
export function ImportOutcome({ job, onRestart }: ImportOutcomeProps) {
  const t = useT();
  const { number } = useFormat();
  const reason = useImportErrorText(job.errorCode);
  if (job.status === "committed")
    return (
      <Card role="status">
        <Stack align="center" ta="center" py="lg">
          <VessaPicture scene="success" />
          <Title order={2}>{t("import.outcome.committedTitle")}</Title>
          <Text>
            {t("import.outcome.committed", { create: number(job.createCount), update: number(job.updateCount) })}
          </Text>
          <Group justify="center">
            <ButtonLink to="/employees">{t("import.outcome.toEmployees")}</ButtonLink>
            <RestartButton onRestart={onRestart} />
          </Group>
        </Stack>
      </Card>
    );
  const status = job.status as "failed" | "cancelled" | "expired";
  return (
    <Alert color={status === "failed" ? "danger" : "neutral"} title={t(`import.outcome.${status}Title`)}>
      <Stack align="flex-start" gap="sm">
        <Text size="sm">{t(`import.outcome.${status}`, { reason })}</Text>
        <RestartButton onRestart={onRestart} />
      </Stack>
    </Alert>
  );
}

export function RestartButton({ onRestart }: { onRestart: () => void }) {
  const t = useT();
  return (
    <Button variant="default" onClick={onRestart}>
      {t("import.outcome.again")}
    </Button>
  );
}
