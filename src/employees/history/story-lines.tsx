import { useMoneyText } from "../../client/kit/values";
import { useT } from "../../client/prefs/translate";
import type { Explanation } from "../../contracts/employee-story";
import type { OrgNames } from "../org-data";
import { isMoney, useAuditValueFormatter } from "./audit-values";
import classes from "./history.module.css";

type Params = Explanation["lines"][number]["params"];

/** Where the usual sentence would speak of no change, of no end or of no time. */
function saidOtherwise(code: string, { count, endsOn, years, months }: Params) {
  if (code === "story.tenure" && years === 0 && months === 0) return "story.tenureNew";
  if (code === "story.salaryChanges" && count === 0) return "story.salaryUnchanged";
  if (code === "story.contract" && endsOn === null) return "story.contractOpen";
}

/** An employment in a few sentences. */
export function StoryLines({ story, names }: { story: Explanation; names: OrgNames }) {
  const t = useT();
  const format = useAuditValueFormatter(names);
  const moneyText = useMoneyText();
  const textOf = (name: string, value: Params[string]) => {
    if (isMoney(value)) return moneyText(value);
    const text = format(name, value) ?? t("employees.empty"); // a unit that this reader knows no name of
    return typeof text === "string" ? text : String(value);
  };
  const lineText = (code: string, params: Params) => {
    const message = saidOtherwise(code, params) ?? code;
    const texts = Object.fromEntries(Object.entries(params).map(([name, value]) => [name, textOf(name, value)]));
    return t.or(`explain.${message}`, code, texts);
  };
  return (
    <ul className={classes.story}>
      {story.lines.map(({ code, params }) => (
        <li key={code}>{lineText(code, params)}</li>
      ))}
    </ul>
  );
}
