import { useCommand } from "../../client/api/command";
import { ReasonDialog } from "../../client/kit/reason-fields";
import { useT } from "../../client/prefs/translate";
import type { ReasonInput } from "../../contracts/body";
import type { TidyItem } from "../../contracts/tidy";
import { refreshEmployeeFile } from "../employees-data";
import { dismissTidyItem } from "./tidy-data";
import { useTidyText } from "./tidy-text";

/** Sets a finding aside until something about it changes. */
export function TidyDismissDialog({ item, onClose }: { item: TidyItem; onClose: () => void }) {
  const t = useT();
  const { ruleKey, employeeId, fingerprint } = item;
  const dismiss = useCommand({
    send: (reason: ReasonInput) => dismissTidyItem({ ruleKey, employeeId, fingerprint, ...reason }),
    refresh: refreshEmployeeFile(employeeId),
    onDone: onClose,
  });
  return (
    <ReasonDialog
      action="employees.tidyItem.dismissed"
      title={t("employees.tidy.dismissTitle")}
      intro={t("employees.tidy.dismissIntro", { item: useTidyText()(item) })}
      submitLabel={t("employees.tidy.dismiss")}
      command={dismiss}
      onSubmit={dismiss.run}
      onClose={onClose}
    />
  );
}
