/*
 * Shows one work item in full, either beside the list or on its own page. An item with a request
 * is handed to the request's detail view, with claim and menu controls added to its header; one
 * without gets a panel with a hint, some facts and the ways to finish it. In both cases moves run
 * through a command that is given onDecided, which is how the list learns which item to close.
 */
import { Button, Card, Group, Stack, Text } from "@mantine/core";
import { CommandError } from "../../client/kit/form";
import { ButtonLink } from "../../client/kit/link";
import { useIsOpen } from "../../client/kit/open-pages";
import { PageHeader } from "../../client/kit/page";
import { LtrText } from "../../client/kit/values";
import { useFormat, useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { useMe } from "../../client/session/session-data";
import type { WorkItem } from "../../contracts/work-items";
import { PanelRows } from "../context/panel-rows";
import { RequestDetail } from "../request/request-detail";
import { activeStepOf } from "../request-parts";
import { useWorkItemTitle, WorkItemCategoryBadge } from "../work-item-parts";
import { parseWorkItemSummary, screenRouteOfWorkItem } from "../work-items";
import { useDueText } from "./inbox-item-list";
import { useActOnWorkItem, WorkItemActionsMenu, WorkItemClaimControl } from "./work-item-moves";

type WorkItemDetailProps = {
  item: WorkItem;
  /** It stands beside the inbox's list. */
  isPart?: boolean;
  /** The user has dealt with it here. */
  onDecided?: () => void;
};

/** A work item in full: its request, or what is to be done and where. */
export function WorkItemDetail({ item, isPart, onDecided }: WorkItemDetailProps) {
  const myId = useMe()?.user.id ?? "";
  // Called before the early return because hooks may not be skipped. It serves the request view;
  // the panel creates a command of its own.
  const act = useActOnWorkItem(onDecided);
  if (!item.requestId) return <WorkItemPanel item={item} isPart={isPart} onDecided={onDecided} />;
  // The claim control depends on the loaded request and appears while its active step is assigned
  // to a queue. The menu depends on the item alone. Both share one command, so a failure of either
  // shows in the same place.
  return (
    <RequestDetail
      requestId={item.requestId}
      isAwaited={item.status === "open"}
      summary={item.summary}
      isPart={isPart}
      onDecided={onDecided}
      headerActions={(request) => (
        <>
          {activeStepOf(request)?.assigneeKind === "queue" && (
            <WorkItemClaimControl item={item} myId={myId} pending={act.pending} onMove={act.run} />
          )}
          {item.closableByUser && <WorkItemActionsMenu item={item} myId={myId} onMove={act.run} />}
          <CommandError command={act} />
        </>
      )}
    />
  );
}

/** A task of another area. */
function WorkItemPanel({ item, isPart, onDecided }: WorkItemDetailProps) {
  const t = useT();
  const isOpen = useIsOpen();
  const act = useActOnWorkItem(onDecided);
  const title = useWorkItemTitle()(item);
  const facts = useWorkItemFacts()(item);
  // Can be empty, and its page may not be open to this user; the link is drawn when both
  // conditions hold.
  const screen = screenRouteOfWorkItem(item, useMe()?.user.employeeId);
  // Both parts are needed: a closed item shows the closed note and no button, even if the user
  // could have closed it before.
  const isDoneHere = item.status === "open" && item.closableByUser;
  // Beside the list there is no back link, since the list is still in view. The hint is looked up
  // by the item's source type, with a general one to fall back on.
  return (
    <>
      <PageHeader title={title} back={isPart ? undefined : { to: "/inbox", label: t("inbox.title") }} isPart={isPart} />
      <Card>
        <Stack>
          <Group gap="sm">
            <WorkItemCategoryBadge category={item.overdue ? "urgent" : item.category} />
            {item.status !== "open" && (
              <Text size="sm" c="dimmed">
                {t("inbox.closed")}
              </Text>
            )}
          </Group>
          <Text size="sm">{t.or(`inbox.hints.${item.sourceType}`, t("inbox.hints.other"))}</Text>
          <PanelRows rows={facts} />
          <Group gap="sm">
            {screen && isOpen(screen.to) && <ButtonLink {...screen}>{t("inbox.open")}</ButtonLink>}
            {isDoneHere && (
              <Button variant="default" loading={act.pending} onClick={() => act.run({ item, move: "done" })}>
                {t("inbox.done")}
              </Button>
            )}
          </Group>
          <CommandError command={act} />
        </Stack>
      </Card>
    </>
  );
}

function useWorkItemFacts() {
  const t = useT();
  const { date, decimal } = useFormat();
  const nameOf = useLocalizedName();
  const dueText = useDueText();
  // Builds the same five rows for any item. A missing fact leaves its row with an empty value, and
  // dealing with that is left to PanelRows.
  return (item: WorkItem) => {
    const { subject, refNo } = parseWorkItemSummary(item.summary);
    // The number of days is checked before it is formatted: "2.5" passes, while "two" becomes NaN
    // and gives false instead of a number.
    const { dueOn, requestedDays } = item.params;
    return [
      { label: t("inbox.panel.person"), value: subject && nameOf(subject) },
      { label: t("inbox.panel.reference"), value: refNo && <LtrText>{refNo}</LtrText> },
      { label: t("inbox.panel.dueOn"), value: date(dueOn) },
      {
        label: t("inbox.panel.requestedDays"),
        value: requestedDays && Number.isFinite(Number(requestedDays)) && decimal(requestedDays),
      },
      { label: t("inbox.panel.deadline"), value: dueText(item) },
    ];
  };
}
