import { Alert, Group, Text } from "@mantine/core";
import { type UseQueryResult, useQuery, useQueryClient } from "@tanstack/react-query";
import { type ReactNode, Suspense, useState } from "react";
import { isApiError, isRefusal } from "../../client/api/errors";
import { ButtonLink } from "../../client/kit/link";
import { useIsOpen } from "../../client/kit/open-pages";
import { BackLink, type LinkItem, PageHeader } from "../../client/kit/page";
import { Loading, QueryView } from "../../client/kit/query-view";
import { factLine, isolateLtr, useFormat, useLocalizedName } from "../../client/prefs/format";
import { type Translate, useT } from "../../client/prefs/translate";
import { hasPermission, hasPermissionBeyondSelf, useMe } from "../../client/session/session-data";
import type { Me } from "../../contracts/me";
import type { Request, RequestStep, WorkItemContext } from "../../contracts/requests";
import { useOrgNames } from "../../employees/org-data";
import { OwnRequestFacts, RequestContextPanel, useAreFactsRead } from "../context/request-context";
import { activeStepOf, RequestStatusBadge, useRequestTypeLabel } from "../request-parts";
import { requestContextQuery, requestQuery } from "../requests-data";
import { parseWorkItemSummary } from "../work-items";
import { RequestCommentsCard } from "./request-comments";
import { RequestDecidePanel } from "./request-decide-panel";
import { RequestDecisionsCard, RequestStepsCard, WaitingForNotice } from "./request-progress";
import { RequesterMoves } from "./requester-moves";

type Shown = {
  /** The digest of the work item that led here. */
  summary?: unknown;
  headerActions?: (request: Request) => ReactNode;
  /** It stands beside the inbox's list. */
  isPart?: boolean;
  onDecided?: (request: Request) => void;
};
type RequestDetailProps = Shown & {
  requestId: string;
  /** Asks for the requester's own view. */
  mine?: boolean;
  /** It waits for this very user, so what they should know is read along with it. */
  isAwaited?: boolean;
};

/** One request of any type: for whoever decides it, for its requester, and for readers. */
export function RequestDetail({ requestId, mine = false, isAwaited = false, ...shown }: RequestDetailProps) {
  const t = useT();
  const me = useMe();
  // Without the right to read requests, people still see their own and those that they decide.
  const isMineView = mine || !hasPermission(me, "request.read");
  const request = useQuery({ ...requestQuery(requestId, isMineView), enabled: me !== null });
  const isOwn = mine && request.data?.subjectEmployeeId === me?.user.employeeId;
  const context = useQuery({
    ...requestContextQuery(requestId, isMineView),
    enabled: me !== null && (request.data ? request.data.status === "pending" && !isOwn : isAwaited),
  });
  if (!me) return <Loading variant="page" />;
  if (isApiError(request.error, "REQUEST_NOT_FOUND"))
    return (
      <>
        {!shown.isPart && <BackLink {...listAround(mine, t)} />}
        <Alert color="gray">{t("requests.detail.notFound")}</Alert>
      </>
    );
  return (
    <QueryView query={request} loading="page" isKept>
      {(found) => <RequestView request={found} context={context} me={me} isMineView={isMineView} {...shown} />}
    </QueryView>
  );
}

/** Where people come from, and go back to. */
const listAround = (isOwnView: boolean, t: Translate): LinkItem =>
  isOwnView ? { to: "/me/requests", label: t("requests.mine.title") } : { to: "/inbox", label: t("inbox.title") };

type RequestViewProps = Shown & {
  request: Request;
  context: UseQueryResult<WorkItemContext>;
  me: Me;
  isMineView: boolean;
};

function RequestView({ request, context, me, isMineView, summary, onDecided, ...header }: RequestViewProps) {
  const t = useT();
  const cache = useQueryClient();
  const isSubject = request.subjectEmployeeId === me.user.employeeId;
  const isRequester = isSubject || request.submittedBy === me.user.id;
  const isOwnView = isMineView && isRequester;
  const step = activeStepOf(request);
  const mayDecide = step !== undefined && isContextOf(step, context);
  const areFactsRead = useAreFactsRead(request, context.isLoading || mayDecide || isRequester);
  const [isLate, setLate] = useState(false);
  const onLate = () => setLate(true);
  const show = (moved: Request) => cache.setQueryData(requestQuery(request.id, isMineView).queryKey, moved);
  const decided = (moved: Request) => {
    show(moved);
    onDecided?.(moved);
  };

  return (
    <>
      <RequestHeader request={request} me={me} summary={summary} isOwnView={isOwnView} {...header} />
      {isLate && !mayDecide && (
        <Alert color="warning" role="status">
          {t("requests.detail.late")}
        </Alert>
      )}
      {isRequester && !mayDecide && !context.isLoading && areFactsRead && <OwnRequestFacts request={request} />}
      {context.isLoading || !areFactsRead ? (
        <Loading />
      ) : mayDecide && context.data ? (
        // All of it appears at once: what comes later would move the buttons away under a thumb.
        <Suspense fallback={<Loading />}>
          <RequestContextPanel request={request} context={context.data} summary={summary} />
          <RequestDecidePanel
            key={step.id}
            request={request}
            context={context.data}
            self={isSubject}
            onDone={decided}
            onLate={onLate}
          />
        </Suspense>
      ) : (
        step && <WaitingForNotice step={step} why={whyWaiting(context.error, isSubject, isRequester)} />
      )}
      {isOwnView && <RequesterMoves request={request} onDone={show} onLate={onLate} />}
      <RequestStepsCard request={request} />
      <RequestDecisionsCard request={request} meId={me.user.id} />
      <RequestCommentsCard request={request} mine={isRequester} canInternal={mayDecide} meId={me.user.id} />
    </>
  );
}

/**
 * The server gives the context to deciders alone. One that was read for an earlier step counts no more; a line that
 * fails later takes nothing away, a refusal does.
 */
const isContextOf = ({ stepNo }: RequestStep, { data, error }: UseQueryResult<WorkItemContext>) =>
  !isRefusal(error) && data?.general.steps.some((step) => step.stepNo === stepNo && step.status === "active") === true;

function whyWaiting(error: unknown, isSubject: boolean, isRequester: boolean) {
  if (isSubject) return "subject";
  if (!isApiError(error, "REQUEST_STEP_NOT_ALLOWED")) return undefined;
  return isRequester ? "filer" : "notYours";
}

type RequestHeaderProps = Omit<Shown, "onDecided"> & { request: Request; me: Me; isOwnView: boolean };

function RequestHeader({ request, me, summary, isOwnView, headerActions, isPart }: RequestHeaderProps) {
  const t = useT();
  const { moment } = useFormat();
  const isOpen = useIsOpen();
  const person = useSubjectName(request, me, summary);
  const type = useRequestTypeLabel()(request.type);
  const { refNo, submittedAt, status, onBehalf, subjectEmployeeId: employeeId } = request;
  const reference = isolateLtr(refNo);
  const submitted = submittedAt && t("requests.detail.submitted", { date: moment(submittedAt) });
  const canOpenFile = !isOwnView && hasPermissionBeyondSelf(me, "employee.read") && isOpen("/employees/$employeeId");
  return (
    <>
      <PageHeader
        title={person ? `${person} · ${type}` : `${type} · ${reference}`}
        description={factLine(person && reference, submitted)}
        back={isPart ? undefined : listAround(isOwnView, t)}
        actions={headerActions?.(request)}
        isPart={isPart}
      />
      <Group gap="sm">
        <RequestStatusBadge status={status} />
        {onBehalf && (
          <Text size="sm" c="dimmed">
            {t("requests.detail.onBehalf")}
          </Text>
        )}
        {canOpenFile && (
          <ButtonLink to="/employees/$employeeId" params={{ employeeId }} variant="subtle" size="compact-sm">
            {t("inbox.panel.openFile")}
          </ButtonLink>
        )}
      </Group>
    </>
  );
}

/** Whom the request is about. The company's names are read only when nothing nearer knows it. */
function useSubjectName({ subjectEmployeeId }: Request, me: Me, summary: unknown) {
  const nameOf = useLocalizedName();
  const known = subjectEmployeeId === me.user.employeeId ? me.user : parseWorkItemSummary(summary).subject;
  const names = useOrgNames(known ? null : me);
  return known ? nameOf(known) : names.person(subjectEmployeeId);
}
