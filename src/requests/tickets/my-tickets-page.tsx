import { Button, Text } from "@mantine/core";
import IconArrowBackUp from "@tabler/icons-react/icons/IconArrowBackUp";
import IconPlus from "@tabler/icons-react/icons/IconPlus";
import { useQuery } from "@tanstack/react-query";
import { useState } from "react";
import { useCommand } from "../../client/api/command";
import { type RowAction, RowActions } from "../../client/kit/actions-menu";
import { ConfirmDialog } from "../../client/kit/dialogs";
import { lazyDialog, usePreload } from "../../client/kit/lazy-dialog";
import { PageShell } from "../../client/kit/page";
import { EmptyState, QueryView } from "../../client/kit/query-view";
import { RowList, RowListItem } from "../../client/kit/row-list";
import { LtrText } from "../../client/kit/values";
import { isolate, useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { useMe } from "../../client/session/session-data";
import type { Request } from "../../contracts/requests";
import { RequestLineStatusBadge } from "../request-parts";
import { withdrawMyRequest } from "../requests-data";
import { answerTo, useTicketCategoryLabel } from "./ticket-parts";
import { myTicketsQuery, refreshTickets, reopenMyRequest } from "./tickets-data";

const NewTicketDialog = lazyDialog(() => import("./new-ticket-dialog"), "NewTicketDialog");

/** What the user has asked HR, and the answers. */
export function MyTicketsPage() {
  const t = useT();
  const me = useMe();
  const [isAsking, setAsking] = useState(false);
  if (!me) return null;
  const isEmployee = me.user.employeeId !== null;
  return (
    <PageShell
      kind="detail"
      title={t("tickets.mine.title")}
      description={t("tickets.mine.intro")}
      breadcrumbs={[{ to: "/me/requests", label: t("requests.mine.title") }, { label: t("tickets.mine.title") }]}
      primaryAction={
        isEmployee && (
          <Button leftSection={<IconPlus size={18} />} onClick={() => setAsking(true)}>
            {t("tickets.mine.button")}
          </Button>
        )
      }
    >
      {isEmployee ? <MyTickets userId={me.user.id} /> : <EmptyState card title={t("tickets.mine.noEmployee")} />}
      {isAsking && <NewTicketDialog onClose={() => setAsking(false)} />}
    </PageShell>
  );
}

type Move = { request: Request; action: "withdraw" | "reopen" };

function MyTickets({ userId }: { userId: string }) {
  const t = useT();
  const { date } = useFormat();
  const categoryLabel = useTicketCategoryLabel();
  const tickets = useQuery(myTicketsQuery);
  const [move, ask] = useState<Move | null>(null);
  usePreload(NewTicketDialog, tickets.isFetched);

  const actionsOf = (request: Request): RowAction[] => {
    if (request.status === "pending")
      return [
        {
          label: t("tickets.mine.withdraw"),
          icon: <IconArrowBackUp size={18} />,
          danger: true,
          onClick: () => ask({ request, action: "withdraw" }),
        },
      ];
    const label = t("tickets.mine.reopen");
    const reopen = () => ask({ request, action: "reopen" });
    return request.status === "completed" ? [{ label, buttonName: label, variant: "light", onClick: reopen }] : [];
  };
  return (
    <>
      <QueryView
        query={tickets}
        isKept
        isEmpty={(list) => list.length === 0}
        empty={<EmptyState compact card title={t("tickets.mine.none")} description={t("tickets.mine.noneHint")} />}
      >
        {(list) => (
          <RowList label={t("tickets.mine.list")}>
            {list.map((request) => {
              const { id, refNo, variant, status, createdAt } = request;
              const answer = answerTo(userId, request);
              return (
                <RowListItem
                  key={id}
                  itemLabel={refNo}
                  title={categoryLabel(variant)}
                  badges={<RequestLineStatusBadge status={status} />}
                  meta={
                    <>
                      <LtrText>{refNo}</LtrText> · {date(createdAt)}
                    </>
                  }
                  link={{ to: "/me/requests/$requestId", params: { requestId: id } }}
                  actions={<RowActions actions={actionsOf(request)} />}
                >
                  {answer && (
                    <Text size="sm" style={{ whiteSpace: "pre-line", overflowWrap: "anywhere" }}>
                      {t("tickets.mine.answer", { text: isolate(answer.body) })}
                    </Text>
                  )}
                </RowListItem>
              );
            })}
          </RowList>
        )}
      </QueryView>
      {move && <TicketMoveDialog {...move} onClose={() => ask(null)} />}
    </>
  );
}

function TicketMoveDialog({ request, action, onClose }: Move & { onClose: () => void }) {
  const t = useT();
  const move = useCommand<void>({
    send: () => (action === "withdraw" ? withdrawMyRequest(request) : reopenMyRequest(request)),
    refresh: refreshTickets,
    onDone: onClose,
  });
  return (
    <ConfirmDialog
      title={t(`tickets.mine.${action}`)}
      confirmLabel={t(`tickets.mine.${action}`)}
      danger={action === "withdraw"}
      command={move}
      onConfirm={move.run}
      onClose={onClose}
    >
      {t(`tickets.mine.${action}Confirm`)}
    </ConfirmDialog>
  );
}
