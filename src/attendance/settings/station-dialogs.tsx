/*
 * Holds the three dialogs that act on a station: adding one, issuing a new pairing code and
 * revoking it. The first two go through two stages in one component: a form or a question first,
 * then the pairing code once the command has returned it. That result lives only in the dialog's
 * state, so closing the dialog drops it. Revoking has no second stage and closes as soon as it
 * succeeds. Each command refreshes the attendance data, so the list behind follows.
 */
import { Checkbox, Input, NativeSelect, SegmentedControl, Text, TextInput } from "@mantine/core";
import { useState } from "react";
import { useCommand } from "../../client/api/command";
import { ConfirmDialog, Dialog, FormDialog } from "../../client/kit/dialogs";
import { FullRow } from "../../client/kit/full-row";
import { type FormErrors, useForm } from "../../client/kit/use-form";
import { useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { type Station, type StationPairing, stationKinds } from "../../contracts/stations";
import type { OrgNames } from "../../employees/org-data";
import { refreshAttendance } from "../attendance-data";
import { createStation, issuePairingCode, revokeStation } from "../attendance-settings-data";
import { PairingCodeBox } from "./pairing-code-box";

/**
 * Serves both as the starting values and, through typeof, as the form's type. The cast keeps kind
 * to the station kinds; without it the type would widen to any string. An empty branchId means
 * none has been picked.
 */
const emptyStation = {
  kind: "kiosk" as Station["kind"],
  nameAr: "",
  nameEn: "",
  branchId: "",
  allowAllBranches: false,
};

/**
 * Spaces alone don't count as a name. The English name is optional and so has no check.
 */
const checkStation = ({ nameAr, branchId }: typeof emptyStation): FormErrors<typeof emptyStation> => ({
  nameAr: !nameAr.trim() && "attendance.form.required",
  branchId: !branchId && "attendance.form.required",
});

/** Makes a place for a tablet, and shows the code that pairs it. */
export function AddStationDialog({ names, onClose }: { names: OrgNames; onClose: () => void }) {
  const t = useT();
  // Null while the form is being filled in. The command's result sets it, and from then on the
  // dialog shows the code instead of the form.
  const [pairing, setPairing] = useState<StationPairing | null>(null);
  const create = useCommand({
    // Both names are trimmed, and an English name of nothing but spaces is sent as null rather
    // than as an empty text.
    send: ({ nameAr, nameEn, ...form }: typeof emptyStation) =>
      createStation({ ...form, nameAr: nameAr.trim(), nameEn: nameEn.trim() || null }),
    refresh: refreshAttendance,
    onDone: setPairing,
  });
  // A failed creation hands its error to the form, and as pairing is still null the form stays
  // open with what was typed.
  const { values, set, field, box, submit } = useForm(emptyStation, checkStation, create.error);
  const title = t("attendance.stations.add");
  if (pairing)
    return (
      <Dialog title={title} onClose={onClose} closeOnClickOutside={false}>
        <PairingCodeBox pairing={pairing} onDone={onClose} />
      </Dialog>
    );
  // Reached only before the station exists. The stage above also ignores clicks outside the
  // dialog, so a stray one can't take away a code that hasn't been used yet.
  return (
    <FormDialog
      title={title}
      columns={2}
      command={create}
      submitLabel={t("attendance.stations.create")}
      onSubmit={submit(create.run)}
      onClose={onClose}
    >
      <FullRow>
        <SegmentedControl
          aria-label={t("attendance.stations.columns.kind")}
          data={stationKinds.map((kind) => ({ value: kind, label: t(`attendance.stations.kinds.${kind}`) }))}
          value={values.kind}
          onChange={(kind) => set({ kind })}
        />
        <Input.Description mt="xs">{t(`attendance.stations.kindHints.${values.kind}`)}</Input.Description>
      </FullRow>
      <TextInput label={t("attendance.form.nameAr")} withAsterisk maxLength={200} {...field("nameAr")} />
      <TextInput label={t("attendance.form.nameEn")} dir="ltr" maxLength={200} {...field("nameEn")} />
      <NativeSelect
        label={t("attendance.stations.branch")}
        withAsterisk
        data={[{ value: "", label: t("attendance.stations.pickBranch") }, ...names.options.branches]}
        {...field("branchId")}
      />
      <FullRow>
        <Checkbox label={t("attendance.stations.allBranches")} {...box("allowAllBranches")} />
      </FullRow>
    </FormDialog>
  );
}

/**
 * Shared by the dialogs that act on an existing station; the one that adds has none to pass.
 */
type StationDialogProps = { station: Station; onClose: () => void };

/** For a tablet that is paired anew. */
export function NewPairingCodeDialog({ station, onClose }: StationDialogProps) {
  const t = useT();
  const nameOf = useLocalizedName();
  // Works as in AddStationDialog: null asks for confirmation, a value shows the code.
  const [pairing, setPairing] = useState<StationPairing | null>(null);
  const issue = useCommand({
    // Nothing is issued when the dialog opens, only once the person confirms.
    send: () => issuePairingCode(station),
    refresh: refreshAttendance,
    onDone: setPairing,
  });
  const title = t("attendance.stations.newCodeOf", { name: nameOf(station) });
  // The title stays the same across both stages, so the station's name remains in view beside its
  // code.
  return pairing ? (
    <Dialog title={title} onClose={onClose} closeOnClickOutside={false}>
      <PairingCodeBox pairing={pairing} onDone={onClose} />
    </Dialog>
  ) : (
    <ConfirmDialog
      title={title}
      command={issue}
      cancelLabel={t("attendance.cancel")}
      confirmLabel={t("attendance.stations.newCode")}
      onConfirm={issue.run}
      onClose={onClose}
    >
      <Text size="sm">{t("attendance.stations.newCodeHint")}</Text>
    </ConfirmDialog>
  );
}

export function RevokeStationDialog({ station, onClose }: StationDialogProps) {
  const t = useT();
  const nameOf = useLocalizedName();
  // Takes onClose directly as onDone, since there is no result to show; on failure the dialog
  // stays open with the command's state.
  const revoke = useCommand({ send: () => revokeStation(station), refresh: refreshAttendance, onDone: onClose });
  return (
    <ConfirmDialog
      title={t("attendance.stations.revoke")}
      danger
      command={revoke}
      confirmLabel={t("attendance.stations.revokeYes")}
      onConfirm={revoke.run}
      onClose={onClose}
    >
      {t("attendance.stations.revokeConfirm", { name: nameOf(station) })}
    </ConfirmDialog>
  );
}
