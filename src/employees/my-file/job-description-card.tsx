import { Button, Text } from "@mantine/core";
import IconCheck from "@tabler/icons-react/icons/IconCheck";
import { useQuery, useQueryClient } from "@tanstack/react-query";
import { useCommand } from "../../client/api/command";
import { ErrorAlert } from "../../client/kit/error-alert";
import { Section } from "../../client/kit/page";
import { EmptyState, QueryView } from "../../client/kit/query-view";
import { StatusBadge } from "../../client/kit/status-badge";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { refreshMyTimeline } from "../history/history-data";
import { JobDescriptionText } from "../organisation/job-description-text";
import { acknowledgeMyJobDescription, myJobDescriptionQuery } from "./my-file-data";

/** What the user's job asks for. Each version is agreed to once. */
export function JobDescriptionCard() {
  const t = useT();
  const { date, number } = useFormat();
  const state = useQuery(myJobDescriptionQuery);
  const { description, acknowledgedAt } = state.data ?? {};
  return (
    <Section
      title={t("employees.me.jobDescription")}
      description={description && t("org.jd.version", { version: number(description.versionNo) })}
      variant={!description ? "plain" : acknowledgedAt ? "card" : "highlight"}
      action={
        acknowledgedAt && (
          <StatusBadge tone="success">{t("employees.me.acknowledgedOn", { date: date(acknowledgedAt) })}</StatusBadge>
        )
      }
    >
      <QueryView
        query={state}
        isKept
        isEmpty={() => !description}
        empty={<EmptyState compact card title={t("employees.me.noDescription")} />}
      >
        {() => description && <JobDescriptionText {...description} />}
      </QueryView>
      {description && !acknowledgedAt && <Agreement />}
    </Section>
  );
}

function Agreement() {
  const t = useT();
  const cache = useQueryClient();
  const acknowledge = useCommand({
    send: acknowledgeMyJobDescription,
    refresh: refreshMyTimeline,
    onDone: (state) => cache.setQueryData(myJobDescriptionQuery.queryKey, state),
  });
  return (
    <>
      <Text size="sm" c="dimmed">
        {t("employees.me.acknowledgeHint")}
      </Text>
      {acknowledge.error && <ErrorAlert error={acknowledge.error} />}
      <Button
        style={{ alignSelf: "flex-start" }}
        leftSection={<IconCheck size={18} />}
        loading={acknowledge.pending}
        onClick={() => acknowledge.run()}
      >
        {t("employees.me.acknowledge")}
      </Button>
    </>
  );
}
