import { Stack } from "@mantine/core";
import { useQuery, useQueryClient } from "@tanstack/react-query";
import { useEffect, useState } from "react";
import { useSettingsCrumbs } from "../../admin/settings-crumbs";
import { isRefusal } from "../../client/api/errors";
import { randomUuid } from "../../client/api/random-uuid";
import { employeesQueryKey } from "../../client/kit/employee-search-data";
import { ErrorAlert } from "../../client/kit/error-alert";
import { PageShell } from "../../client/kit/page";
import { EmptyState, Loading, QueryView } from "../../client/kit/query-view";
import { useT } from "../../client/prefs/translate";
import { useMe } from "../../client/session/session-data";
import type { ImportJob } from "../../contracts/employee-import";
import type { Me } from "../../contracts/me";
import { canImportEmployees } from "../access";
import { importQuery, keepImport, openImportQuery } from "./import-data";
import { ImportBusyPanel, ImportOutcome, RestartButton } from "./import-outcome";
import { ImportReport } from "./import-report";
import { ImportSteps, importStep } from "./import-steps";
import { ImportTemplateCard } from "./import-template";
import { ImportUploadForm } from "./import-upload";

export function ImportPage() {
  const t = useT();
  const me = useMe();
  const title = t("nav.import");
  const breadcrumbs = useSettingsCrumbs("/employees/import", title);
  if (!me) return null;
  return (
    <PageShell kind="detail" title={title} description={t("import.intro")} breadcrumbs={breadcrumbs}>
      {canImportEmployees(me) ? <ImportFlow me={me} /> : <EmptyState compact card title={t("import.noAccess")} />}
    </PageShell>
  );
}

/** Goes on with the import that is still open, if there is one. */
function ImportFlow({ me }: { me: Me }) {
  const [visit] = useState(randomUuid);
  const open = useQuery(openImportQuery(visit));
  return <QueryView query={open}>{(job) => <ImportVisit me={me} openId={job?.id ?? null} />}</QueryView>;
}

function ImportVisit({ me, openId }: { me: Me; openId: string | null }) {
  const t = useT();
  const cache = useQueryClient();
  const [id, setId] = useState(openId);
  const follow = (job: ImportJob) => {
    keepImport(cache, job);
    setId(job.id);
  };
  if (id) return <FollowedImport key={id} id={id} onMoved={follow} onRestart={() => setId(null)} />;
  return (
    <>
      <ImportSteps current={importStep()} />
      <ImportTemplateCard me={me} />
      <ImportUploadForm title={t("import.upload.title")} onUploaded={follow} />
    </>
  );
}

type FollowedImportProps = { id: string; onMoved: (job: ImportJob) => void; onRestart: () => void };

function FollowedImport({ id, onMoved, onRestart }: FollowedImportProps) {
  const t = useT();
  const cache = useQueryClient();
  const { data: job, error } = useQuery(importQuery(id));
  const [wasWriting, setWasWriting] = useState(false);
  const status = job?.status;
  if (status === "committing" && !wasWriting) setWasWriting(true);
  useEffect(() => {
    if (status === "committed") void cache.invalidateQueries({ queryKey: employeesQueryKey });
  }, [status, cache]);

  // A question that went astray is asked again; only an answer of the server's takes the import away.
  const isLost = error && (!job || isRefusal(error));
  const isBusy = status === "validating" || status === "committing";
  return (
    <>
      <ImportSteps current={importStep(job)} />
      {isLost ? (
        <Stack align="flex-start">
          <ErrorAlert error={error} />
          <RestartButton onRestart={onRestart} />
        </Stack>
      ) : !job ? (
        <Loading />
      ) : isBusy ? (
        <>
          <ImportBusyPanel text={t(`import.busy.${status}`)} />
          {error && <ErrorAlert error={error} />}
        </>
      ) : status === "invalid" || status === "validated" ? (
        <ImportReport key={job.version} job={job} isAfterCommit={wasWriting} onMoved={onMoved} />
      ) : (
        <ImportOutcome job={job} onRestart={onRestart} />
      )}
    </>
  );
}
