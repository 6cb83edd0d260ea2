import { Alert } from "@mantine/core";
import { Navigate, useParams } from "@tanstack/react-router";
import { useState } from "react";
import { isApiError } from "../../client/api/errors";
import { BackLink, PageFrame } from "../../client/kit/page";
import { QueryView } from "../../client/kit/query-view";
import { useT } from "../../client/prefs/translate";
import { useWorkItem } from "../work-items-data";
import { WorkItemDetail } from "./work-item-detail";

export function WorkItemPage() {
  const { workItemId = "" } = useParams({ strict: false });
  return <WorkItemOfPath key={workItemId} id={workItemId} />;
}

function WorkItemOfPath({ id }: { id: string }) {
  const t = useT();
  const item = useWorkItem(id);
  const [isDecided, setDecided] = useState(false);
  const isGone = isApiError(item.error, "WORK_ITEM_NOT_FOUND");
  if (isGone && isDecided) return <Navigate to="/inbox" state={{ inboxNotice: "decided" }} replace />;
  return (
    <PageFrame kind="detail">
      {isGone ? (
        <>
          <BackLink to="/inbox" label={t("inbox.title")} />
          <Alert color="gray">{t("inbox.notFound")}</Alert>
        </>
      ) : (
        <QueryView query={item} loading="page" isKept>
          {(found) => <WorkItemDetail item={found} onDecided={() => setDecided(true)} />}
        </QueryView>
      )}
    </PageFrame>
  );
}

declare module "@tanstack/react-router" {
  interface HistoryState {
    /** What the inbox tells on arrival. */
    inboxNotice?: "decided";
  }
}
