import { addDecimals, compareDecimals, subtractDecimals } from "./decimal";

/** The month that many months after `month`. */
export function nextMonth(month: string, step = 1) {
  const [year = 0, number = 1] = month.split("-").map(Number);
  const months = year * 12 + number - 1 + step;
  const ofYear = months - Math.floor(months / 12) * 12;
  return `${String(Math.floor(months / 12)).padStart(4, "0")}-${String(ofYear + 1).padStart(2, "0")}`;
}

const withoutTrailingZeros = (days: string) => days.replace(/\.?0+$/, "");

/** Spreads a deduction over a year at most, so that no month passes the cap. What is left then goes on the last one. */
export function spreadDaysOverMonths(
  total: string,
  startMonth: string,
  monthlyCap: string,
  usedDays: Record<string, string>,
) {
  const slices: { month: string; days: string }[] = [];
  let rest = total;
  const isLeft = () => compareDecimals(rest, "0") > 0;

  for (let months = 0; months < 12 && isLeft(); months++) {
    const month = nextMonth(startMonth, months);
    const room = subtractDecimals(monthlyCap, usedDays[month] ?? "0");
    const days = compareDecimals(rest, room) < 0 ? rest : room;
    if (compareDecimals(days, "0") <= 0) continue;
    slices.push({ month, days });
    rest = subtractDecimals(rest, days);
  }
  if (isLeft()) {
    const last = slices.pop() ?? { month: startMonth, days: "0" };
    slices.push({ month: last.month, days: addDecimals(last.days, rest) });
  }
  return slices.map(({ month, days }) => ({ month, days: withoutTrailingZeros(addDecimals(days)) }));
}
