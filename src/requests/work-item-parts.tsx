import { StatusBadge } from "../client/kit/status-badge";
import { useT } from "../client/prefs/translate";
import type { WorkItem } from "../contracts/work-items";
import { useRequestTypeLabel } from "./request-parts";
import { partsOfTitleKey } from "./work-items";

const tones = { info: "neutral", action: undefined, urgent: "danger" } as const;

export const WorkItemCategoryBadge = ({ category }: Pick<WorkItem, "category">) => (
  <StatusBadge tone={tones[category]}>{useT()(`inbox.category.${category}`)}</StatusBadge>
);

export function useWorkItemTitle() {
  const t = useT();
  const typeLabel = useRequestTypeLabel();
  return ({ titleKey, requestType }: Pick<WorkItem, "titleKey" | "requestType">) => {
    const { area, verb } = partsOfTitleKey(titleKey);
    const type = requestType && typeLabel(requestType);
    const usual = type ? t.or(`inbox.verbs.${verb}`, type, { type }) : t("inbox.titles.generic");
    return t.or(`inbox.titles.${area}.${verb}`, usual);
  };
}
