import { Alert, NativeSelect, Textarea, TextInput } from "@mantine/core";
import { useCommand } from "../../client/api/command";
import { FormDialog } from "../../client/kit/dialogs";
import { QueryView } from "../../client/kit/query-view";
import { useForm } from "../../client/kit/use-form";
import { useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { ticketBodyMaxLength } from "../../contracts/tickets";
import type { TicketInput } from "../../contracts/tickets-bodies";
import { fileMyRequest } from "../requests-data";
import { refreshTickets, useTicketCategories } from "./tickets-data";

const empty = { ticketCategoryId: "", subject: "", body: "" };

/** Asks HR something. */
export function NewTicketDialog({ onClose }: { onClose: () => void }) {
  const t = useT();
  const nameOf = useLocalizedName();
  const categories = useTicketCategories();
  const ask = useCommand({
    send: ({ ticketCategoryId, subject, body }: typeof empty) =>
      fileMyRequest("ticket", {
        ticketCategoryId,
        subject: subject.trim(),
        body: body.trim(),
      } satisfies TicketInput),
    refresh: refreshTickets,
    onDone: onClose,
  });
  const { field, submit } = useForm(
    empty,
    ({ ticketCategoryId, subject, body }) => ({
      ticketCategoryId: !ticketCategoryId && "tickets.form.required",
      subject: !subject.trim() && "tickets.form.required",
      body: !body.trim() && "tickets.form.required",
    }),
    ask.error,
  );
  return (
    <FormDialog
      title={t("tickets.form.title")}
      submitLabel={t("tickets.form.submit")}
      command={ask}
      onSubmit={submit(ask.run)}
      onClose={onClose}
    >
      <QueryView query={categories} loading="inline" isKept>
        {(known) => (
          <NativeSelect
            label={t("tickets.form.category")}
            withAsterisk
            data={[
              { value: "", label: t("tickets.form.pick") },
              ...known
                .filter(({ active, archivedAt }) => active && !archivedAt)
                .map((one) => ({ value: one.id, label: nameOf(one) || one.code })),
            ]}
            {...field("ticketCategoryId")}
          />
        )}
      </QueryView>
      <TextInput label={t("tickets.form.subject")} withAsterisk maxLength={200} {...field("subject")} />
      <Textarea
        label={t("tickets.form.body")}
        withAsterisk
        rows={5}
        maxLength={ticketBodyMaxLength}
        {...field("body")}
      />
      <Alert color="warning">{t("tickets.form.privacy")}</Alert>
    </FormDialog>
  );
}
