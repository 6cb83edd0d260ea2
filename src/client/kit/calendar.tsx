import { useState } from "react";
import { addDays, addMonths, localIsoDate, monthOf, monthRange } from "../prefs/days";
import { useFormat } from "../prefs/format";
import { usePrefs } from "../prefs/prefs";
import { useT } from "../prefs/translate";
import classes from "./date-field.module.css";

// Weeks begin on Saturday and end with the weekend's Friday.
const weekdays = { ar: "س ح ن ث ر خ ج".split(" "), en: "Sa Su Mo Tu We Th Fr".split(" ") };
const columnOf = (day: string) => (new Date(day).getUTCDay() + 1) % 7;

/** A lifetime back and half of one ahead, as far as the limits allow. The shown year is always among them. */
function yearsAround(shown: number, minDate: string, maxDate: string) {
  const now = Number(localIsoDate().slice(0, 4));
  const first = Math.min(shown, Number(minDate.slice(0, 4)) || now - 100);
  const last = Math.max(shown, Math.min(Number(maxDate.slice(0, 4)), now + 50));
  return Array.from({ length: last - first + 1 }, (_, index) => first + index);
}

type CalendarProps = {
  /** The chosen day, or the empty text. */
  value: string;
  minDate: string;
  maxDate: string;
  onChoose: (day: string) => void;
};

/** A month of days to choose from. Plain elements: a phone draws them at every press. */
export function Calendar({ value, minDate, maxDate, onChoose }: CalendarProps) {
  const t = useT();
  const { date, digits, monthName, number } = useFormat();
  const { language } = usePrefs().prefs;
  const [month, setMonth] = useState(() => {
    const day = value || localIsoDate();
    return monthOf(day < minDate ? minDate : day > maxDate ? maxDate : day);
  });
  const year = Number(month.slice(0, 4));
  const years = yearsAround(year, minDate, maxDate);
  const { from, to } = monthRange(month);
  const days = Array.from({ length: Number(to.slice(8)) }, (_, index) => addDays(from, index));
  // The browser turns the arrows round in Arabic.
  const step = (count: number) => ({
    type: "button" as const,
    tabIndex: -1,
    "aria-label": t(count < 0 ? "ui.earlier" : "ui.later"),
    onClick: () => setMonth(addMonths(month, count)),
  });
  return (
    <>
      <div className={classes.head}>
        <button {...step(-1)} disabled={month <= monthOf(minDate)}>
          ‹
        </button>
        <select
          aria-label={t("ui.month")}
          value={month.slice(5)}
          onChange={(event) => setMonth(`${year}-${event.currentTarget.value}`)}
        >
          {Array.from({ length: 12 }, (_, index) => String(index + 1).padStart(2, "0")).map((each) => (
            <option key={each} value={each}>
              {monthName(`${year}-${each}`)}
            </option>
          ))}
        </select>
        <select
          aria-label={t("ui.year")}
          value={year}
          onChange={(event) => setMonth(`${event.currentTarget.value}${month.slice(4)}`)}
        >
          {years.map((each) => (
            <option key={each} value={each}>
              {digits(String(each))}
            </option>
          ))}
        </select>
        <button {...step(1)} disabled={month >= monthOf(maxDate)}>
          ›
        </button>
      </div>
      <div className={classes.month}>
        {weekdays[language].map((name) => (
          <span key={name}>{name}</span>
        ))}
        {days.map((day, index) => (
          <button
            key={day}
            type="button"
            tabIndex={-1}
            aria-label={date(day)}
            aria-pressed={day === value}
            aria-current={day === localIsoDate() ? "date" : undefined}
            data-weekend={columnOf(day) % 6 === 0 || undefined}
            style={index === 0 ? { gridColumnStart: columnOf(day) + 1 } : undefined}
            disabled={day < minDate || day > maxDate}
            onClick={() => onChoose(day)}
          >
            {number(index + 1)}
          </button>
        ))}
      </div>
    </>
  );
}
