import { isRealDate } from "../../contracts/values";
import { toLatinDigits } from "../prefs/digits";

/** Reads 2024-3-5 and 5/3/2024, in any kind of digits. */
export function parseTypedDate(text: string) {
  const typed = toLatinDigits(text).trim();
  const yearFirst = /^(\d{4})-(\d{1,2})-(\d{1,2})$/.exec(typed);
  const dayFirst = /^(\d{1,2})[/.-](\d{1,2})[/.-](\d{4})$/.exec(typed);
  const [year = "", month = "", day = ""] = yearFirst?.slice(1) ?? dayFirst?.slice(1).reverse() ?? [];
  const date = `${year}-${month.padStart(2, "0")}-${day.padStart(2, "0")}`;
  return isRealDate(date) ? date : null;
}
