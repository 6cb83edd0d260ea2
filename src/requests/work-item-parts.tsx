import { StatusBadge, type Tone } from "../client/kit/status-badge";
import { useT } from "../client/prefs/translate";
import type { WorkItem } from "../contracts/work-items";
import { useRequestTypeLabel } from "./request-parts";

const categoryTones: Record<WorkItem["category"], Tone | undefined> = {
  info: "neutral",
  action: undefined,
  urgent: "danger",
};

export const WorkItemCategoryBadge = ({ category }: Pick<WorkItem, "category">) => (
  <StatusBadge tone={categoryTones[category]}>{useT()(`inbox.category.${category}`)}</StatusBadge>
);

export function useWorkItemTitle() {
  const t = useT();
  const typeOf = useRequestTypeLabel();
  return ({ titleKey, requestType }: WorkItem) => {
    const [, area = "", verb = ""] = titleKey.split(".");
    const type = requestType && typeOf(requestType);
    const general = type ? t.or(`inbox.verbs.${verb}`, type, { type }) : t("inbox.titles.generic");
    return t.or(`inbox.titles.${area}.${verb}`, general);
  };
}
