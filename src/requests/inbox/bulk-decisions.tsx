import { Alert, Button, Checkbox, Group, Stack, Text } from "@mantine/core";
import { useCallbackRef } from "@mantine/hooks";
import { useQuery } from "@tanstack/react-query";
import { memo, useState } from "react";
import { useCommand } from "../../client/api/command";
import { CommandError } from "../../client/kit/form";
import { lazyDialog } from "../../client/kit/lazy-dialog";
import { SectionHeader } from "../../client/kit/page";
import { EmptyState, QueryView } from "../../client/kit/query-view";
import { RowList, RowListItem, useScreenfulFirst } from "../../client/kit/row-list";
import { TickBox } from "../../client/kit/tick-box";
import { isolateLtr, useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { useMe } from "../../client/session/session-data";
import type { ReasonInput } from "../../contracts/body";
import type { RequestType } from "../../contracts/request-types";
import type { BulkDecisionResult, Request } from "../../contracts/requests";
import { useOrgNames } from "../../employees/org-data";
import { reasonAreas, useRequestTypeLabel } from "../request-parts";
import { bulkDecideRequests, refreshRequests, requestsAwaitingMeQuery } from "../requests-data";
import { workItemGroupsQuery } from "../work-items-data";
import classes from "./inbox.module.css";

const ReasonDialog = lazyDialog(() => import("../../client/kit/reason-fields"), "ReasonDialog");

/** The types of requests that wait for the user's decision, to decide several of one type at once. */
export function BulkDecideTypes({ onBack }: { onBack: () => void }) {
  const t = useT();
  const { number } = useFormat();
  const typeLabel = useRequestTypeLabel();
  const [chosen, choose] = useState<RequestType | null>(null);
  const groups = useQuery(workItemGroupsQuery);
  if (chosen) return <BulkDecideGroup type={chosen} onBack={() => choose(null)} />;
  return (
    <Stack>
      <GroupHeader title={t("inbox.tabs.groups")} onBack={onBack} />
      <QueryView query={groups}>
        {(all) => {
          const ofRequests = all.flatMap(({ requestType: type, count }) => (type ? { type, count } : []));
          if (ofRequests.length === 0)
            return <EmptyState compact title={t("inbox.empty")} description={t("inbox.groups.hint")} />;
          return (
            <RowList label={t("inbox.tabs.groups")}>
              {ofRequests.map(({ type, count }) => (
                <RowListItem
                  key={type}
                  title={typeLabel(type)}
                  meta={t("inbox.groups.waiting", { n: number(count) })}
                  onClick={() => choose(type)}
                />
              ))}
            </RowList>
          );
        }}
      </QueryView>
    </Stack>
  );
}

function GroupHeader({ title, onBack }: { title: string; onBack: () => void }) {
  const t = useT();
  return (
    <SectionHeader title={title}>
      <Button variant="subtle" onClick={onBack}>
        {t("inbox.groups.back")}
      </Button>
    </SectionHeader>
  );
}

function BulkDecideGroup({ type, onBack }: { type: RequestType; onBack: () => void }) {
  const title = useRequestTypeLabel()(type);
  const requests = useQuery(requestsAwaitingMeQuery(type));
  return (
    <Stack>
      <GroupHeader title={title} onBack={onBack} />
      <QueryView query={requests} isKept>
        {(list) => <BulkDecideList label={title} requests={list} />}
      </QueryView>
    </Stack>
  );
}

type Decision = { decision: "approve" | "reject"; reason?: ReasonInput };

function BulkDecideList({ label, requests }: { label: string; requests: Request[] }) {
  const t = useT();
  const { number } = useFormat();
  const names = useOrgNames(useMe());
  const [tickedIds, setTicked] = useState<string[]>([]);
  const [isRejecting, setRejecting] = useState(false);
  const [results, setResults] = useState<BulkDecisionResult[]>([]);
  const result = results.at(-1);
  const ticked = requests.filter(({ id }) => tickedIds.includes(id));
  const decide = useCommand({
    send: ({ decision, reason }: Decision) => bulkDecideRequests(ticked, decision, reason),
    refresh: refreshRequests,
    onDone: (outcomes) => {
      setResults([...results, outcomes]);
      setTicked([]);
      setRejecting(false);
    },
  });
  const toggle = useCallbackRef((id: string) =>
    setTicked(tickedIds.includes(id) ? tickedIds.filter((ticked) => ticked !== id) : [...tickedIds, id]),
  );
  const n = number(ticked.length);
  const shown = useScreenfulFirst(requests);

  return (
    <>
      {result && <BulkResult key={results.length} result={result} />}
      {!isRejecting && <CommandError command={decide} />}
      {requests.length === 0 ? (
        <Text size="sm" c="dimmed">
          {t("inbox.groups.none")}
        </Text>
      ) : (
        <>
          <Checkbox
            label={t("inbox.groups.all")}
            checked={ticked.length === requests.length}
            indeterminate={ticked.length > 0 && ticked.length < requests.length}
            onChange={(event) => setTicked(event.currentTarget.checked ? requests.map(({ id }) => id) : [])}
          />
          <RowList label={label}>
            {shown.map(({ id, refNo, subjectEmployeeId }) => (
              <BulkRow
                key={id}
                id={id}
                refNo={refNo}
                name={names.person(subjectEmployeeId)}
                isTicked={tickedIds.includes(id)}
                onToggle={toggle}
              />
            ))}
          </RowList>
          <Group gap="sm">
            <Button
              disabled={ticked.length === 0}
              loading={decide.pending && decide.input?.decision === "approve"}
              onClick={() => decide.run({ decision: "approve" })}
            >
              {t("inbox.groups.approve", { n })}
            </Button>
            <Button
              variant="light"
              color="danger"
              disabled={ticked.length === 0 || decide.pending}
              onClick={() => setRejecting(true)}
            >
              {t("inbox.groups.reject", { n })}
            </Button>
          </Group>
        </>
      )}
      {isRejecting && (
        <ReasonDialog
          action="requests.request.rejected"
          title={t("requests.actions.rejectTitle")}
          labels={reasonAreas}
          submitLabel={t("requests.actions.reject")}
          danger
          command={decide}
          onSubmit={(reason) => decide.run({ decision: "reject", reason })}
          onClose={() => setRejecting(false)}
        />
      )}
    </>
  );
}

type BulkRowProps = {
  id: string;
  refNo: string;
  name: string | null;
  isTicked: boolean;
  onToggle: (id: string) => void;
};

const BulkRow = memo(function BulkRow({ id, refNo, name, isTicked, onToggle }: BulkRowProps) {
  return (
    <RowListItem
      leading={<TickBox id={id} label={refNo} checked={isTicked} onChange={() => onToggle(id)} />}
      title={
        <label htmlFor={id} className={classes.tickLabel}>
          {name ?? isolateLtr(refNo)}
        </label>
      }
      meta={isolateLtr(refNo)}
    />
  );
});

/** How a decision on many went; each of them is decided for itself. */
function BulkResult({ result }: { result: BulkDecisionResult }) {
  const t = useT();
  const { number } = useFormat();
  const decided = result.filter(({ outcome }) => outcome === "decided").length;
  const failed = result.length - decided;
  return (
    <Alert color={failed ? "warning" : "success"} role="status" className={classes.notice}>
      {t("inbox.groups.result", { decided: number(decided), failed: number(failed) })}
    </Alert>
  );
}
