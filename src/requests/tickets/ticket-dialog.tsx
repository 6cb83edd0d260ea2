import { Card, NativeSelect, Stack, Text, Textarea } from "@mantine/core";
import { useQuery } from "@tanstack/react-query";
import { useCommand } from "../../client/api/command";
import { Dialog } from "../../client/kit/dialogs";
import { ErrorAlert } from "../../client/kit/error-alert";
import { FormGrid } from "../../client/kit/form";
import { QueryView } from "../../client/kit/query-view";
import { useForm } from "../../client/kit/use-form";
import { isolateLtr } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { Request } from "../../contracts/requests";
import { type Ticket, ticketBodyMaxLength, ticketPriorities } from "../../contracts/tickets";
import { resolveRequest } from "../requests-data";
import { refreshTickets, setTicketPriority, ticketOfRequestQuery } from "./tickets-data";

type TicketDialogProps = { request: Request; onClose: () => void };

/** A question, and the answer that closes it. */
export function TicketDialog({ request, onClose }: TicketDialogProps) {
  const t = useT();
  const ticket = useQuery(ticketOfRequestQuery(request.id));
  const isOpen = request.status === "pending";
  return (
    <Dialog size="lg" title={t("tickets.desk.ticket", { ref: isolateLtr(request.refNo) })} onClose={onClose}>
      <Stack>
        <QueryView query={ticket} isKept>
          {(shown) => (
            <>
              <Card withBorder padding="sm">
                <Text fw={600} style={{ overflowWrap: "anywhere" }}>
                  {shown.subject}
                </Text>
                <Text size="sm" style={{ whiteSpace: "pre-line", overflowWrap: "anywhere" }}>
                  {shown.body}
                </Text>
              </Card>
              <PrioritySelect ticket={shown} isOpen={isOpen} />
            </>
          )}
        </QueryView>
        {isOpen && <AnswerForm request={request} onClose={onClose} />}
      </Stack>
    </Dialog>
  );
}

function PrioritySelect({ ticket, isOpen }: { ticket: Ticket; isOpen: boolean }) {
  const t = useT();
  const change = useCommand({
    send: (priority: Ticket["priority"]) => setTicketPriority(ticket.requestId, ticket.version, priority),
    refresh: refreshTickets,
    refreshOnFailure: true,
  });
  return (
    <>
      <NativeSelect
        label={t("tickets.desk.priority")}
        maw={240}
        data={ticketPriorities.map((value) => ({ value, label: t(`tickets.priorities.${value}`) }))}
        disabled={!isOpen || change.pending}
        value={change.pending ? change.input : ticket.priority}
        onChange={({ currentTarget }) => change.run(currentTarget.value as Ticket["priority"])}
      />
      {change.error && <ErrorAlert error={change.error} />}
    </>
  );
}

function AnswerForm({ request, onClose }: TicketDialogProps) {
  const t = useT();
  const resolve = useCommand({
    send: ({ answer }: { answer: string }) => resolveRequest(request, answer.trim()),
    refresh: refreshTickets,
    onDone: onClose,
  });
  const { field, submit } = useForm(
    { answer: "" },
    ({ answer }) => ({ answer: !answer.trim() && "tickets.form.required" }),
    resolve.error,
  );
  return (
    <FormGrid
      command={resolve}
      submitLabel={t("tickets.desk.resolve")}
      onSubmit={submit(resolve.run)}
      onCancel={onClose}
      onReload={onClose}
    >
      <Textarea
        label={t("tickets.desk.answer")}
        description={t("tickets.desk.answerHint")}
        withAsterisk
        rows={4}
        maxLength={ticketBodyMaxLength}
        {...field("answer", "comment")}
      />
    </FormGrid>
  );
}
