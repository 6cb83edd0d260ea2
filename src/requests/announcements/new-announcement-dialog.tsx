import { Checkbox, MultiSelect, NativeSelect, Textarea, TextInput } from "@mantine/core";
import { useCommand } from "../../client/api/command";
import { DateField } from "../../client/kit/date-field";
import { FormDialog } from "../../client/kit/dialogs";
import { FullRow } from "../../client/kit/full-row";
import { useForm } from "../../client/kit/use-form";
import { useT } from "../../client/prefs/translate";
import { useMe } from "../../client/session/session-data";
import { type Announcement, announcementAudienceLists } from "../../contracts/announcements";
import type { CreateAnnouncement } from "../../contracts/announcements-bodies";
import { useOrgNames } from "../../employees/org-data";
import { useAnnouncementAccess } from "./announcement-moves";
import { createAnnouncement, refreshAnnouncements } from "./announcements-data";

const empty = {
  titleAr: "",
  titleEn: "",
  bodyAr: "",
  bodyEn: "",
  kind: "company" as Announcement["audience"]["kind"],
  ids: [] as string[],
  expiresOn: "",
  important: false,
  requiresAck: false,
};

function bodyOf({ titleAr, titleEn, bodyAr, bodyEn, kind, ids, ...form }: typeof empty): CreateAnnouncement {
  return {
    titleAr: titleAr.trim() || null,
    titleEn: titleEn.trim() || null,
    bodyAr: bodyAr.trim(),
    bodyEn: bodyEn.trim() || null,
    importance: form.important ? "important" : "normal",
    requiresAck: form.requiresAck,
    audience: kind === "company" ? { kind } : { kind, ids },
    expiresOn: form.expiresOn || null,
  };
}

type NewAnnouncementDialogProps = { onCreated: (created: Announcement) => void; onClose: () => void };

/** Writes an announcement. It is a draft until somebody publishes it. */
export function NewAnnouncementDialog({ onCreated, onClose }: NewAnnouncementDialogProps) {
  const t = useT();
  const { options } = useOrgNames(useMe());
  const { canPublish } = useAnnouncementAccess();
  const create = useCommand({
    send: (form: typeof empty) => createAnnouncement(bodyOf(form)),
    refresh: refreshAnnouncements,
    onDone: onCreated,
  });
  const { values, set, field, box, submit } = useForm(
    { ...empty, kind: canPublish ? empty.kind : "employees" },
    ({ titleAr, titleEn, bodyAr, kind, ids }) => ({
      titleAr: !titleAr.trim() && !titleEn.trim() && "announcements.form.titleRequired",
      bodyAr: !bodyAr.trim() && "announcements.form.bodyRequired",
      ids: kind !== "company" && ids.length === 0 && "announcements.form.audienceRequired",
    }),
    create.error,
  );
  const { kind } = values;
  const choices = kind === "company" ? [] : options[kind === "employees" ? "people" : kind];
  return (
    <FormDialog
      title={t("announcements.new")}
      columns={2}
      command={create}
      submitLabel={t("announcements.form.saveDraft")}
      onSubmit={submit(create.run)}
      onClose={onClose}
    >
      <TextInput label={t("announcements.form.titleAr")} maxLength={150} {...field("titleAr")} />
      <TextInput label={t("announcements.form.titleEn")} dir="ltr" maxLength={150} {...field("titleEn")} />
      <FullRow>
        <Textarea label={t("announcements.form.bodyAr")} withAsterisk rows={5} maxLength={5000} {...field("bodyAr")} />
      </FullRow>
      <FullRow>
        <Textarea label={t("announcements.form.bodyEn")} dir="ltr" rows={3} maxLength={5000} {...field("bodyEn")} />
      </FullRow>
      <NativeSelect
        label={t("announcements.form.audience")}
        data={(["company", ...announcementAudienceLists] as const).map((value) => ({
          value,
          label: t(`announcements.audience.${value}`),
        }))}
        {...field("kind")}
        onChange={({ currentTarget }) => set({ kind: currentTarget.value as typeof kind, ids: [] })}
      />
      <DateField label={t("announcements.form.expiresOn")} {...field("expiresOn")} />
      {kind !== "company" && (
        <FullRow>
          <MultiSelect
            key={kind}
            label={t(`announcements.audience.${kind}`)}
            withAsterisk
            searchable
            limit={100}
            nothingFoundMessage={t("discipline.noMatch")}
            data={choices}
            {...field("ids", "audience")}
          />
        </FullRow>
      )}
      <FullRow>
        <Checkbox
          label={t("announcements.form.important")}
          description={t("announcements.form.importantHint")}
          {...box("important")}
        />
      </FullRow>
      <FullRow>
        <Checkbox label={t("announcements.form.requiresAck")} {...box("requiresAck")} />
      </FullRow>
    </FormDialog>
  );
}
