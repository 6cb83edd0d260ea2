import { Accordion, Alert, Divider, Stack, Text, Textarea } from "@mantine/core";
import { useQuery } from "@tanstack/react-query";
import { useState } from "react";
import { type CommandState, useCommand } from "../../client/api/command";
import { Dialog } from "../../client/kit/dialogs";
import { FormGrid, FormSection } from "../../client/kit/form";
import { EmptyState, QueryView } from "../../client/kit/query-view";
import { type FormErrors, useForm } from "../../client/kit/use-form";
import { useFormat, useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { JobDescription } from "../../contracts/organisation";
import type { PublishJobDescription } from "../../contracts/organisation-bodies";
import { JobDescriptionText } from "./job-description-text";
import { addJobDescription, jobDescriptionsKey, jobDescriptionsQuery } from "./job-descriptions-data";
import type { OrgItem } from "./structure-data";

/** The form is long, and what comes of it stands above. */
const bringIntoView = (notice: HTMLElement | null) => notice?.scrollIntoView({ block: "center" });

type JobDescriptionDialogProps = { jobTitle: OrgItem; canPublish: boolean; onClose: () => void };

/** The versions of a job title's description, and the form of the next one. */
export function JobDescriptionDialog({ jobTitle, canPublish, onClose }: JobDescriptionDialogProps) {
  const t = useT();
  const nameOf = useLocalizedName();
  const { number } = useFormat();
  const versions = useQuery(jobDescriptionsQuery(jobTitle.id));
  const [published, setPublished] = useState<number | null>(null);
  const publish = useCommand({
    send: (body: PublishJobDescription) => addJobDescription(jobTitle.id, body),
    refresh: (cache) => cache.invalidateQueries({ queryKey: jobDescriptionsKey(jobTitle.id) }),
    onDone: ({ versionNo }) => setPublished(versionNo),
  });
  return (
    <Dialog
      size="lg"
      title={t("org.jd.title", { name: nameOf(jobTitle) })}
      onClose={onClose}
      closeOnClickOutside={!canPublish}
    >
      <QueryView query={versions} isKept>
        {([current, ...older]) => (
          <Stack>
            {published !== null && (
              <Alert key={published} ref={bringIntoView} color="success" role="status">
                {t("org.jd.published", { version: number(published) })}
              </Alert>
            )}
            {current ? (
              <div>
                <Text fw={600}>{t("org.jd.current", { version: number(current.versionNo) })}</Text>
                <JobDescriptionText {...current} />
              </div>
            ) : (
              <EmptyState compact title={t("org.jd.none")} />
            )}
            {older.length > 0 && <OlderVersions versions={older} />}
            {canPublish && (
              <>
                <Divider />
                <JobDescriptionPublishForm
                  key={current?.id}
                  current={current}
                  command={publish}
                  onSubmit={publish.run}
                />
              </>
            )}
          </Stack>
        )}
      </QueryView>
    </Dialog>
  );
}

function OlderVersions({ versions }: { versions: JobDescription[] }) {
  const t = useT();
  const { number } = useFormat();
  return (
    <Accordion variant="contained">
      <Accordion.Item value="older">
        <Accordion.Control>{t("org.jd.older")}</Accordion.Control>
        <Accordion.Panel>
          <Stack>
            {versions.map((version) => (
              <div key={version.id}>
                <Text size="sm" fw={500}>
                  {t("org.jd.version", { version: number(version.versionNo) })}
                </Text>
                <JobDescriptionText {...version} />
              </div>
            ))}
          </Stack>
        </Accordion.Panel>
      </Accordion.Item>
    </Accordion>
  );
}

type PublishFormProps = {
  current: JobDescription | undefined;
  command: CommandState;
  onSubmit: (body: PublishJobDescription) => void;
};

/** Starts from the current version, which the next one usually changes a little. */
function JobDescriptionPublishForm({ current, command, onSubmit }: PublishFormProps) {
  const t = useT();
  const initial: DescriptionForm = { contentAr: current?.contentAr ?? "", contentEn: current?.contentEn ?? "" };
  const { values, field, submit } = useForm(initial, checkDescription, command.error);
  const isSame = (name: keyof DescriptionForm) => values[name].trim() === initial[name].trim();
  return (
    <FormGrid
      command={command}
      submitLabel={t("org.jd.publish")}
      disabled={current && isSame("contentAr") && isSame("contentEn")}
      onSubmit={submit(({ contentAr, contentEn }) =>
        onSubmit({ contentAr: contentAr.trim() || null, contentEn: contentEn.trim() || null }),
      )}
    >
      <FormSection title={t("org.jd.publishTitle")} description={t("org.jd.publishHint")}>
        <Textarea label={t("org.jd.contentAr")} dir="rtl" rows={6} maxLength={20_000} {...field("contentAr")} />
        <Textarea label={t("org.jd.contentEn")} rows={4} maxLength={20_000} dir="ltr" {...field("contentEn")} />
      </FormSection>
    </FormGrid>
  );
}

type DescriptionForm = { contentAr: string; contentEn: string };

function checkDescription({ contentAr, contentEn }: DescriptionForm): FormErrors<DescriptionForm> {
  const isMissing = !contentAr.trim() && !contentEn.trim() && "org.jd.contentRequired";
  return { contentAr: isMissing, contentEn: isMissing };
}
