import { useParams } from "@tanstack/react-router";
import { PageFrame } from "../../client/kit/page";
import { RequestDetail } from "./request-detail";

export const RequestPage = () => <RequestOfPath />;
/** As its requester sees it. */
export const MyRequestPage = () => <RequestOfPath mine />;

function RequestOfPath({ mine }: { mine?: boolean }) {
  const { requestId = "" } = useParams({ strict: false });
  return (
    <PageFrame kind="detail">
      <RequestDetail key={requestId} requestId={requestId} mine={mine} />
    </PageFrame>
  );
}
