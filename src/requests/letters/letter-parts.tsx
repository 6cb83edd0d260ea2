import IconDownload from "@tabler/icons-react/icons/IconDownload";
import type { RowAction } from "../../client/kit/actions-menu";
import { StatusBadge, type Tone } from "../../client/kit/status-badge";
import { useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { Letter } from "../../contracts/letters";
import { useLetterDownload, useLetterTypes } from "./letters-data";

/** Names a letter type by its id, an archived one too; the empty text when it is not known. */
export function useLetterTypeName() {
  const nameOf = useLocalizedName();
  const { data: types } = useLetterTypes(true);
  return (id: string) => {
    const type = types?.find((one) => one.id === id);
    return type ? nameOf(type) || type.code : "";
  };
}
export const LetterTypeName = ({ id }: { id: string }) => useLetterTypeName()(id);

const tones: Record<Letter["status"], Tone> = { rendering: "info", valid: "success", revoked: "danger" };
const stampedTones: Record<Letter["stampedStatus"], Tone> = {
  none: "neutral",
  requested: "warning",
  ready: "warning",
  handed_over: "neutral",
};

export function LetterStatusBadges({ status, stampedStatus }: Pick<Letter, "status" | "stampedStatus">) {
  const t = useT();
  return (
    <>
      <StatusBadge tone={tones[status]}>{t(`letters.status.${status}`)}</StatusBadge>{" "}
      {stampedStatus !== "none" && (
        <StatusBadge tone={stampedTones[stampedStatus]}>{t(`letters.stamped.${stampedStatus}`)}</StatusBadge>
      )}
    </>
  );
}

/** The button that saves a letter's file, for its row, and why the last one failed. */
export function useDownloadAction(mine: boolean) {
  const t = useT();
  const download = useLetterDownload(mine);
  const action = (letter: Letter): RowAction => ({
    label: t("letters.download"),
    buttonName: t("letters.downloadOf", { ref: letter.referenceNo }),
    variant: "light",
    icon: <IconDownload size={16} />,
    pending: download.pending && download.input?.id === letter.id,
    onClick: () => download.run(letter),
  });
  return { download, action };
}
