import { Stat } from "../../client/kit/details";
import { useIsOpen } from "../../client/kit/open-pages";
import { Loading } from "../../client/kit/query-view";
import { useT } from "../../client/prefs/translate";
import { useInboxCounts } from "../../requests/counts-data";

type CountStatProps = { kind: "decide" | "overdue" | "waiting" | "desk" };

/** How much of one kind lies in the user's inbox. */
export function CountStat({ kind }: CountStatProps) {
  const t = useT();
  const isOpen = useIsOpen();
  const count = useInboxCounts().data?.[kind];
  return (
    <Stat
      label={t(`homes.stats.${kind}`)}
      hint={t(`homes.stats.${kind}Hint`)}
      value={count ?? <Loading variant="inline" />}
      tone={kind !== "desk" && count ? "action" : "default"}
      link={isOpen("/inbox") ? { to: "/inbox" } : undefined}
    />
  );
}
