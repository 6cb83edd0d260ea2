import { Text } from "@mantine/core";
import IconAlertTriangle from "@tabler/icons-react/icons/IconAlertTriangle";
import IconArrowBackUp from "@tabler/icons-react/icons/IconArrowBackUp";
import IconArrowsExchange from "@tabler/icons-react/icons/IconArrowsExchange";
import IconDownload from "@tabler/icons-react/icons/IconDownload";
import IconPrinter from "@tabler/icons-react/icons/IconPrinter";
import { type RowAction, RowActions } from "../../client/kit/actions-menu";
import { DownloadError, useFileDownload } from "../../client/kit/file-download-button";
import { RowListItem } from "../../client/kit/row-list";
import { MoneyAmount } from "../../client/kit/values";
import { useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { hasPermission } from "../../client/session/session-data";
import type { CustodyAssignment } from "../../contracts/custody";
import type { Me } from "../../contracts/me";
import { managesCustodyOf } from "../access";
import { type LineStep, stepsOfLine } from "./custody-line";
import { CustodyLineStatusBadge, CustodyTitle, useCustodyLineFacts } from "./custody-parts";

const icons: { [Step in LineStep]?: typeof IconPrinter } = {
  return: IconArrowBackUp,
  transfer: IconArrowsExchange,
  issueForm: IconPrinter,
  returnForm: IconPrinter,
  signedIssue: IconDownload,
  signedReturn: IconDownload,
  lost: IconAlertTriangle,
};

type CustodyLineRowProps = {
  line: CustodyAssignment;
  me: Me;
  /** Opens the dialog of a step. Signed forms are downloaded without one. */
  onStep: (step: LineStep) => void;
};

export function CustodyLineRow({ line, me, onStep }: CustodyLineRowProps) {
  const t = useT();
  const name = useLocalizedName()(line.item);
  const facts = useCustodyLineFacts()(line);
  const download = useFileDownload();
  const { signedIssueFileId, signedReturnFileId, settlementAmount } = line;
  const { steps, main } = stepsOfLine(line, {
    manages: managesCustodyOf(me, line.item.categoryId),
    mayUpload: hasPermission(me, "file.upload"),
  });

  const actions = steps.map((step): RowAction => {
    const label = t(`custody.actions.${step}`);
    if (step === main) return { label, buttonName: label, variant: "light", onClick: () => onStep(step) };
    const Icon = icons[step];
    const signedFileId = { signedIssue: signedIssueFileId, signedReturn: signedReturnFileId }[step as string];
    return {
      label,
      icon: Icon && <Icon size={18} />,
      danger: step === "lost",
      disabled: Boolean(signedFileId) && download.pending,
      onClick: () => (signedFileId ? download.run(signedFileId) : onStep(step)),
    };
  });
  return (
    <RowListItem
      itemLabel={name}
      title={<CustodyTitle item={line.item} />}
      badges={<CustodyLineStatusBadge line={line} />}
      meta={facts.main}
      actions={<RowActions actions={actions} />}
    >
      {(facts.more || settlementAmount || download.error) && (
        <>
          {facts.more && (
            <Text size="xs" c="dimmed">
              {facts.more}
            </Text>
          )}
          {settlementAmount && (
            <Text size="sm">
              {t("custody.facts.deducted")} <MoneyAmount value={settlementAmount} />
            </Text>
          )}
          <DownloadError download={download} />
        </>
      )}
    </RowListItem>
  );
}
