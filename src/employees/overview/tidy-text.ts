import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { TidyItem } from "../../contracts/tidy";

/** What a finding says. A rule that this client does not know yet goes by its name. */
export function useTidyText() {
  const t = useT();
  const { number } = useFormat();
  return ({ ruleKey, params }: TidyItem) => {
    const texts = Object.entries(params).map(([name, value]) => [
      name,
      typeof value === "number" ? number(value) : (value ?? ""),
    ]);
    return t.or(`employees.tidy.rules.${ruleKey}`, ruleKey, Object.fromEntries(texts));
  };
}
