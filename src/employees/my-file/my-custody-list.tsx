import { Button, Stack, Text } from "@mantine/core";
import IconCheck from "@tabler/icons-react/icons/IconCheck";
import { useQuery } from "@tanstack/react-query";
import { useCommand } from "../../client/api/command";
import { ErrorAlert } from "../../client/kit/error-alert";
import { EmptyState, QueryView } from "../../client/kit/query-view";
import { RowList, RowListItem } from "../../client/kit/row-list";
import { useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { CustodyAssignment } from "../../contracts/custody";
import { actOnMyCustody, myCustodyKey, myCustodyQuery } from "../custody/custody-data";
import { CustodyLineStatusBadge, CustodyTitle, useCustodyLineFacts } from "../custody/custody-parts";
import { refreshMyTimeline } from "../history/history-data";
import classes from "./my-file.module.css";

/** What only the employee can confirm: that they have it, or that they gave it back. */
const awaitedAction = ({ status, returnConfirmedAt }: CustodyAssignment) =>
  status === "pending_ack" ? "acknowledge" : status === "returned" && !returnConfirmedAt ? "confirm-return" : null;

const isOut = ({ status }: CustodyAssignment) => ["pending_ack", "held", "lost"].includes(status);

/** The company's things that the user holds, and held. */
export function MyCustodyList({ canConfirm }: { canConfirm: boolean }) {
  const t = useT();
  const lines = useQuery(myCustodyQuery);
  return (
    <QueryView
      query={lines}
      isKept
      isEmpty={(list) => list.length === 0}
      empty={<EmptyState compact card title={t("custody.me.none")} description={t("custody.me.noneHint")} />}
    >
      {(list) => {
        const ordered = [...list].sort((one, other) => Number(!awaitedAction(one)) - Number(!awaitedAction(other)));
        const open = ordered.filter(isOut);
        const closed = ordered.filter((line) => !isOut(line));
        return (
          <Stack>
            <Lines title={t("custody.me.open")} lines={open} canConfirm={canConfirm} />
            {closed.length > 0 && <Lines title={t("custody.me.closed")} lines={closed} canConfirm={canConfirm} />}
          </Stack>
        );
      }}
    </QueryView>
  );
}

type LinesProps = { title: string; lines: CustodyAssignment[]; canConfirm: boolean };

function Lines({ title, lines, canConfirm }: LinesProps) {
  const t = useT();
  return (
    <div>
      <h3 className={classes.part}>{title}</h3>
      {lines.length > 0 ? (
        <RowList label={title}>
          {lines.map((line) => (
            <MyCustodyLine key={line.id} line={line} canConfirm={canConfirm} />
          ))}
        </RowList>
      ) : (
        <EmptyState compact card title={t("custody.me.openNone")} />
      )}
    </div>
  );
}

function MyCustodyLine({ line, canConfirm }: { line: CustodyAssignment; canConfirm: boolean }) {
  const facts = useCustodyLineFacts()(line);
  const action = canConfirm && awaitedAction(line);
  return (
    <RowListItem
      itemLabel={useLocalizedName()(line.item)}
      title={<CustodyTitle item={line.item} />}
      badges={<CustodyLineStatusBadge line={line} />}
      meta={facts.main}
    >
      {(facts.more || action) && (
        <>
          {facts.more && (
            <Text size="xs" c="dimmed">
              {facts.more}
            </Text>
          )}
          {action && <Confirmation line={line} action={action} />}
        </>
      )}
    </RowListItem>
  );
}

type ConfirmationProps = { line: CustodyAssignment; action: NonNullable<ReturnType<typeof awaitedAction>> };

function Confirmation({ line, action }: ConfirmationProps) {
  const t = useT();
  const confirm = useCommand({
    send: () => actOnMyCustody(line, action),
    refresh: async (cache) => {
      await cache.invalidateQueries({ queryKey: myCustodyKey });
      await refreshMyTimeline(cache);
    },
    refreshOnFailure: true,
  });
  const isQuestion = action === "confirm-return";
  return (
    <Stack gap="sm" align="flex-start" mt="xs" className={isQuestion ? classes.question : undefined}>
      {isQuestion && t("custody.me.confirm-returnHint")}
      {confirm.error && <ErrorAlert error={confirm.error} />}
      <Button
        size="sm"
        variant={isQuestion ? "default" : "filled"}
        leftSection={<IconCheck size={16} />}
        loading={confirm.pending}
        onClick={() => confirm.run()}
      >
        {t(`custody.me.${action}`)}
      </Button>
    </Stack>
  );
}
