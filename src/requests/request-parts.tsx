import { RowListItem } from "../client/kit/row-list";
import { StatusBadge, type Tone } from "../client/kit/status-badge";
import { useFormat, useLocalizedName } from "../client/prefs/format";
import { usePrefs } from "../client/prefs/prefs";
import { useT } from "../client/prefs/translate";
import { requestTypeNames } from "../contracts/request-type-names";
import type { RequestType } from "../contracts/request-types";
import type { Request, RequestStatus } from "../contracts/requests";

export function useRequestTypeLabel() {
  const { language } = usePrefs().prefs;
  return (type: RequestType) => {
    const name = requestTypeNames[type][language];
    return language === "en" ? name.charAt(0).toUpperCase() + name.slice(1) : name;
  };
}

const requestTones: Record<RequestStatus, Tone> = {
  draft: "neutral",
  pending: "info",
  returned: "warning",
  approved: "success",
  completed: "success",
  rejected: "danger",
  withdrawn: "neutral",
  cancelled: "neutral",
};

export const RequestStatusBadge = ({ status }: { status: RequestStatus }) => (
  <StatusBadge tone={requestTones[status]}>{useT()(`requests.status.${status}`)}</StatusBadge>
);

/** Where a request is, and since when. */
export function useWhereNow() {
  const t = useT();
  const { date } = useFormat();
  const nameOf = useLocalizedName();
  return ({ steps, submittedAt, createdAt, closedAt }: Request) => {
    const step = steps.find(({ status }) => status === "active");
    if (step)
      return t("requests.mine.at", { step: nameOf(step), date: date(step.activatedAt ?? submittedAt ?? createdAt) });
    if (closedAt) return t("requests.mine.closed", { date: date(closedAt) });
    return submittedAt ? t("requests.detail.submitted", { date: date(submittedAt) }) : "";
  };
}

/** One of the user's own requests, which opens on a press. */
export function RequestRow({ request }: { request: Request }) {
  const typeOf = useRequestTypeLabel();
  const whereNow = useWhereNow();
  return (
    <RowListItem
      title={`${typeOf(request.type)} · ${request.refNo}`}
      badges={<RequestStatusBadge status={request.status} />}
      meta={whereNow(request)}
      link={{ to: "/me/requests/$requestId", params: { requestId: request.id } }}
    />
  );
}
