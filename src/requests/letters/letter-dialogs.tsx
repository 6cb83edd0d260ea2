import { Group, Stack, Text } from "@mantine/core";
import { useCommand } from "../../client/api/command";
import { type RowAction, RowActions } from "../../client/kit/actions-menu";
import { KeyValueList } from "../../client/kit/details";
import { ConfirmDialog, Dialog } from "../../client/kit/dialogs";
import { ReasonDialog } from "../../client/kit/reason-fields";
import { LtrText } from "../../client/kit/values";
import { isolateLtr, useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { ReasonInput } from "../../contracts/body";
import type { Letter } from "../../contracts/letters";
import { LetterStatusBadges, LetterTypeName } from "./letter-parts";
import { type LetterMove, moveLetter, refreshLetters } from "./letters-data";

type LetterDetailDialogProps = { letter: Letter; person: string | null; actions: RowAction[]; onClose: () => void };

export function LetterDetailDialog({ letter, person, actions, onClose }: LetterDetailDialogProps) {
  const t = useT();
  const { date } = useFormat();
  const { referenceNo, language, addressee, handedOverAt, revokedAt } = letter;
  return (
    <Dialog size="lg" title={<LtrText>{referenceNo}</LtrText>} onClose={onClose}>
      <Stack>
        <Group gap="xs">
          <Text fw={600}>{person ?? "—"}</Text>
          <LetterStatusBadges {...letter} />
        </Group>
        <KeyValueList
          items={[
            { label: t("letters.hr.columns.type"), value: <LetterTypeName id={letter.letterTypeId} /> },
            { label: t("letters.hr.columns.ref"), value: <LtrText>{referenceNo}</LtrText> },
            { label: t("letters.hr.columns.issued"), value: date(letter.issuedOn) },
            { label: t("letters.request.language"), value: t(`letters.languages.${language}`) },
            { label: t("letters.request.addressee"), value: addressee },
            handedOverAt !== null && { label: t("letters.hr.handedOverAt"), value: date(handedOverAt) },
            revokedAt !== null && { label: t("letters.hr.revokedAt"), value: date(revokedAt) },
          ]}
        />
        <RowActions actions={actions} />
      </Stack>
    </Dialog>
  );
}

type LetterMoveDialogProps = { letter: Letter; move: LetterMove; onClose: () => void };

export function LetterMoveDialog({ letter, move, onClose }: LetterMoveDialogProps) {
  const t = useT();
  const ref = isolateLtr(letter.referenceNo);
  const command = useCommand({
    send: (reason: ReasonInput) => moveLetter(letter, move, reason),
    refresh: refreshLetters,
    onDone: onClose,
  });
  if (move === "revoke")
    return (
      <ReasonDialog
        action="letters.letter.revoked"
        title={t("letters.revoke.title", { ref })}
        intro={t("letters.revoke.intro")}
        labels={["letters"]}
        submitLabel={t("letters.revoke.submit")}
        danger
        command={command}
        onSubmit={command.run}
        onClose={onClose}
      />
    );
  return (
    <ConfirmDialog
      title={t(`letters.moves.${move}`)}
      confirmLabel={t(`letters.moves.${move}`)}
      command={command}
      onConfirm={() => command.run({})}
      onClose={onClose}
    >
      {t(`letters.confirm.${move}`, { ref })}
    </ConfirmDialog>
  );
}
