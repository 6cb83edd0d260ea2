import { useReasonLabel } from "../client/kit/reason-label";
import { RowListItem } from "../client/kit/row-list";
import { StatusBadge, type Tone } from "../client/kit/status-badge";
import { LtrText } from "../client/kit/values";
import { useFormat, useLocalizedName } from "../client/prefs/format";
import { usePrefs } from "../client/prefs/prefs";
import { useT } from "../client/prefs/translate";
import { requestTypeNames } from "../contracts/request-type-names";
import type { RequestType } from "../contracts/request-types";
import type { Request, RequestStatus } from "../contracts/requests";

/** The first step that is still open. */
export const activeStepOf = ({ steps }: Request) => steps.find(({ status }) => status === "active");

export function useRequestTypeLabel() {
  const { language } = usePrefs().prefs;
  return (type: RequestType) => {
    const name = requestTypeNames[type]?.[language] ?? type;
    return language === "en" ? name.charAt(0).toUpperCase() + name.slice(1) : name;
  };
}

/** Whose words name the reasons of a decision: leave has some that other requests do not know. */
export const reasonAreas = ["requests", "leave"];
export const useRequestReasonLabel = () => useReasonLabel(...reasonAreas);

const tones: Record<RequestStatus, Tone> = {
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
  <StatusBadge tone={tones[status]}>{useT()(`requests.status.${status}`)}</StatusBadge>
);

const lineTones: Record<RequestStatus, Tone> = { ...tones, pending: "warning", cancelled: "danger" };

/** In the lists of one type of request, such as letters. */
export const RequestLineStatusBadge = ({ status }: { status: RequestStatus }) => (
  <StatusBadge tone={lineTones[status]}>{useT()(`requestLine.status.${status}`)}</StatusBadge>
);

/** Where a request is now, and since when. */
export function useWhereNow() {
  const t = useT();
  const nameOf = useLocalizedName();
  const { date } = useFormat();
  return (request: Request) => {
    const { submittedAt, closedAt, createdAt } = request;
    const step = activeStepOf(request);
    if (step) {
      const since = date(step.activatedAt ?? submittedAt ?? createdAt);
      return t("requests.mine.at", { step: nameOf(step), date: since });
    }
    if (closedAt) return t("requests.mine.closed", { date: date(closedAt) });
    return submittedAt ? t("requests.detail.submitted", { date: date(submittedAt) }) : "";
  };
}

/** One of the user's own requests, which opens it. */
export function RequestRow({ request }: { request: Request }) {
  const { id, type, refNo, status } = request;
  const typeLabel = useRequestTypeLabel();
  const whereNow = useWhereNow();
  return (
    <RowListItem
      title={
        <span>
          {typeLabel(type)} · <LtrText>{refNo}</LtrText>
        </span>
      }
      badges={<RequestStatusBadge status={status} />}
      meta={whereNow(request)}
      link={{ to: "/me/requests/$requestId", params: { requestId: id } }}
    />
  );
}
