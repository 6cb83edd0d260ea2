import { isIsoDate } from "../client/prefs/days";
import { useT } from "../client/prefs/translate";
import type { ExplanationNode } from "../contracts/explanation";
import classes from "./attendance.module.css";
import { type CountedUnit, useAttendanceFormat } from "./attendance-format";

/** Why a day or a month counted as it did. What has no words in the catalogue is left out, with what stands under it. */
export function ExplanationTree({ items }: { items: ExplanationNode[] }) {
  const textOf = useExplanationText();
  const lines = items.flatMap((item) => ({ text: textOf(item), children: item.children ?? [] }));
  const known = lines.filter(({ text }) => text);
  if (known.length === 0) return null;
  return (
    <ul className={classes.why}>
      {known.map(({ text, children }, place) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the lines have no id, and their order is the server's
        <li key={place}>
          {text}
          <ExplanationTree items={children} />
        </li>
      ))}
    </ul>
  );
}

const explanationParamUnits: Record<string, CountedUnit | undefined> = {
  attended: "days",
  required: "days",
  scheduled: "days",
  leaveDays: "days",
  missionDays: "days",
  onTime: "days",
  absentDays: "days",
  days: "days",
  count: "days",
  holidays: "holidays",
  punches: "punches",
};

/** A line in words, or the empty text. Each value is shown as what its name says it is. */
export function useExplanationText() {
  const t = useT();
  const { count, date, digits, minutes, number } = useAttendanceFormat();
  const format = (name: string, value: unknown) => {
    if (typeof value === "number") {
      const unit = explanationParamUnits[name];
      if (unit) return count(unit, value);
      return /minutes/i.test(name) ? minutes(value) : number(value);
    }
    const text = String(value ?? "");
    if (isIsoDate(text)) return date(text);
    if (/^\d\d:\d\d$/.test(text)) return digits(text);
    if (name === "kind") return t.or(`attendance.overtimeKinds.${text}`, text);
    return name === "source" ? t.or(`attendance.shiftFrom.${text}`, text) : text;
  };
  return ({ code, params, value }: ExplanationNode) => {
    const values = Object.entries(params).map(([name, each]) => [name, format(name, each)]);
    const shown = typeof value === "number" ? number(value) : "";
    return t.or(`attendance.why.${code}`, "", { ...Object.fromEntries(values), value: shown });
  };
}
