import { Alert, Group, Text } from "@mantine/core";
import { useQuery, useQueryClient } from "@tanstack/react-query";
import { type ReactNode, useState } from "react";
import { isApiError, isRefusal } from "../../client/api/errors";
import { ButtonLink } from "../../client/kit/link";
import { useIsOpen } from "../../client/kit/open-pages";
import { PageHeader } from "../../client/kit/page";
import { Loading, QueryView } from "../../client/kit/query-view";
import { factLine, isolateLtr, useFormat, useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { hasPermission, useMe } from "../../client/session/session-data";
import type { Me } from "../../contracts/me";
import type { Request } from "../../contracts/requests";
import { useOrgNames } from "../../employees/org-data";
import { RequestContextPanel } from "../context/request-context";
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
type RequestDetailProps = Shown & { requestId: string /** Asks for the requester's own view. */; mine?: boolean };

/** One request of any type: for whoever decides it, for its requester, and for readers. */
export function RequestDetail({ requestId, mine = false, ...shown }: RequestDetailProps) {
  const t = useT();
  const me = useMe();
  // Without the right to read requests, people still see their own and those that they decide.
  const isMineView = mine || !hasPermission(me, "request.read");
  const request = useQuery({ ...requestQuery(requestId, isMineView), enabled: me !== null });
  if (!me) return <Loading variant="page" />;
  if (isApiError(request.error, "REQUEST_NOT_FOUND"))
    return <Alert color="gray">{t("requests.detail.notFound")}</Alert>;
  return (
    <QueryView query={request} loading="page" isKept>
      {(found) => <RequestView request={found} me={me} mine={mine} isMineView={isMineView} {...shown} />}
    </QueryView>
  );
}

type RequestViewProps = Shown & { request: Request; me: Me; mine: boolean; isMineView: boolean };

function RequestView({ request, me, mine, isMineView, summary, onDecided, ...header }: RequestViewProps) {
  const t = useT();
  const cache = useQueryClient();
  const isSubject = request.subjectEmployeeId === me.user.employeeId;
  const isFiler = request.submittedBy === me.user.id;
  const isOwnView = isMineView && (isSubject || isFiler);
  const isPending = request.status === "pending";
  const step = activeStepOf(request);

  const context = useQuery({
    ...requestContextQuery(request.id, isMineView, step),
    enabled: isPending && !(mine && isSubject),
  });
  // The server gives the context to deciders alone. A line that fails later takes nothing from them, a refusal does.
  const mayDecide = isPending && context.data !== undefined && !isRefusal(context.error);
  const isOthers = isApiError(context.error, "REQUEST_STEP_NOT_ALLOWED");
  const why = isSubject ? "subject" : isOthers ? (isFiler ? "filer" : "notYours") : undefined;

  const [isLate, setLate] = useState(false);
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
      {mayDecide && (
        <>
          <RequestContextPanel request={request} context={context.data} summary={summary} />
          <RequestDecidePanel
            key={step?.id}
            request={request}
            context={context.data}
            self={isSubject}
            onDone={decided}
            onLate={() => setLate(true)}
          />
        </>
      )}
      {isPending && !mayDecide && !context.isLoading && <WaitingForNotice step={step} why={why} />}
      {isOwnView && <RequesterMoves request={request} onDone={show} onLate={() => setLate(true)} />}
      <RequestStepsCard request={request} />
      <RequestDecisionsCard request={request} meId={me.user.id} />
      <RequestCommentsCard request={request} mine={isSubject || isFiler} canInternal={mayDecide} meId={me.user.id} />
    </>
  );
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
  const back = isOwnView
    ? ({ to: "/me/requests", label: t("requests.mine.title") } as const)
    : ({ to: "/inbox", label: t("inbox.title") } as const);
  const canOpenFile = !isOwnView && hasPermission(me, "employee.read") && isOpen("/employees/$employeeId");
  return (
    <>
      <PageHeader
        title={person ? `${person} · ${type}` : `${type} · ${reference}`}
        description={factLine(person && reference, submitted)}
        back={isPart ? undefined : back}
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
