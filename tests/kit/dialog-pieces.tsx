import { Button, Group, Text, TextInput } from "@mantine/core";
import { useState } from "react";
import { DateField } from "../../src/client/kit/date-field";
import { BottomSheet, ConfirmDialog, FormDialog } from "../../src/client/kit/dialogs";
import { ReasonDialog } from "../../src/client/kit/reason-fields";
import { useForm } from "../../src/client/kit/use-form";
import { useT } from "../../src/client/prefs/translate";
import { commandIn, Piece, useRefusals } from "./piece";

const dialogs = {
  ConfirmDialog: Confirm,
  "ConfirmDialog pending": (props: DialogProps) => <Confirm {...props} state={{ pending: true }} />,
  "ConfirmDialog after a conflict": Conflict,
  FormDialog: HolidayForm,
  "ReasonDialog with codes": Reason,
  "ReasonDialog without codes": (props: DialogProps) => <Reason {...props} action="onPrem.supportAccess.granted" />,
  "ReasonDialog optional": (props: DialogProps) => <Reason {...props} action="requests.request.submitted" />,
  BottomSheet: Sheet,
  "BottomSheet nav": (props: DialogProps) => <Sheet {...props} tone="nav" />,
};

type DialogProps = { onClose: () => void };

export function DialogPieces() {
  const [open, setOpen] = useState<keyof typeof dialogs | null>(null);
  const OpenDialog = open && dialogs[open];
  return (
    <Piece name="Dialog · ConfirmDialog · FormDialog · ReasonDialog · BottomSheet">
      <Group gap="xs" dir="ltr">
        {(Object.keys(dialogs) as (keyof typeof dialogs)[]).map((name) => (
          <Button key={name} variant="default" onClick={() => setOpen(name)}>
            {name}
          </Button>
        ))}
      </Group>
      {OpenDialog && <OpenDialog onClose={() => setOpen(null)} />}
    </Piece>
  );
}

function Confirm({ onClose, state }: DialogProps & { state?: Parameters<typeof commandIn>[0] }) {
  const t = useT();
  return (
    <ConfirmDialog
      title={t("leave.holidays.archive")}
      confirmLabel={t("leave.types.archiveYes")}
      cancelLabel={t("org.archive.no")}
      danger
      command={commandIn(state)}
      onConfirm={onClose}
      onClose={onClose}
    >
      {t("leave.holidays.archiveConfirm", { name: "…" })}
    </ConfirmDialog>
  );
}

function Conflict(props: DialogProps) {
  return <Confirm {...props} state={{ error: useRefusals().conflict }} />;
}

function HolidayForm({ onClose }: DialogProps) {
  const t = useT();
  const { field, submit } = useForm({ name: "", day: "" }, ({ name, day }) => ({
    name: !name && "employees.form.required",
    day: !day && "employees.form.required",
  }));
  return (
    <FormDialog
      title={t("leave.holidays.add")}
      columns={2}
      command={commandIn()}
      onSubmit={submit(onClose)}
      onClose={onClose}
    >
      <TextInput label={t("leave.holidays.nameAr")} withAsterisk {...field("name")} />
      <DateField label={t("leave.holidays.from")} withAsterisk {...field("day")} />
    </FormDialog>
  );
}

function Reason({ onClose, ...props }: DialogProps & Partial<Pick<Parameters<typeof ReasonDialog>[0], "action">>) {
  const t = useT();
  const [sent, setSent] = useState("");
  return (
    <ReasonDialog
      action="employees.employee.archived"
      title={t("docSettings.archive")}
      intro={sent || t("leave.holidays.noneHint")}
      submitLabel={t("docSettings.archive")}
      danger
      command={commandIn()}
      onSubmit={(reason) => setSent(JSON.stringify(reason))}
      onClose={onClose}
      {...props}
    />
  );
}

function Sheet({ onClose, tone }: DialogProps & { tone?: "nav" }) {
  const t = useT();
  return (
    <BottomSheet title={t("ui.more")} tone={tone} onClose={onClose}>
      <Text pb="xl">{t("leave.holidays.noneHint")}</Text>
    </BottomSheet>
  );
}
