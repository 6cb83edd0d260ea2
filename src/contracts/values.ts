import * as v from "valibot";

/** What the server may answer about a field. */
export type FieldCode =
  | "REQUIRED"
  | "INVALID_DECIMAL"
  | "INVALID_DATE"
  | "INVALID_FORMAT"
  | "INVALID_VALUE"
  | "TOO_SMALL"
  | "TOO_BIG"
  | "UNKNOWN_FIELD";

// An issue's message is the field's code.
export const wrong = (code: FieldCode) => (issue: v.BaseIssue<unknown>) =>
  issue.input === undefined ? "REQUIRED" : code;
export const matching = (pattern: RegExp, code: FieldCode = "INVALID_FORMAT") =>
  v.pipe(v.string(wrong(code)), v.regex(pattern, code));

/** Every record and body is made by this function: it reports an absent field as REQUIRED. Unknown keys are dropped. */
export const record = <const Fields extends v.ObjectEntries>(fields: Fields) =>
  // biome-ignore lint/plugin: the one place
  v.object(fields, wrong("INVALID_VALUE"));

export const oneOf = <const Options extends readonly string[]>(options: Options) =>
  v.picklist(options, wrong("INVALID_VALUE"));

/**
 * A code in an answer. A newer server may know more of them than this client: any text gets through, so that one new
 * word does not make a whole list unreadable. Screens show what they cannot name as it is, in the plainest look.
 */
export const code = <const Options extends readonly string[]>(_known: Options) =>
  v.string() as unknown as v.GenericSchema<Options[number]>;

export const id = matching(/^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/i);
export const day = v.pipe(v.string(wrong("INVALID_DATE")), v.check(isRealDate, "INVALID_DATE"));
export const month = matching(/^\d{4}-(0[1-9]|1[0-2])$/, "INVALID_DATE");
export const timeOfDay = matching(/^([01]\d|2[0-3]):[0-5]\d$/);
const instantForm = /^\d{4}-\d\d-\d\dT([01]\d|2[0-3]):[0-5]\d(:[0-5]\d(\.\d+)?)?Z$/;
export const instant = v.pipe(
  v.string(wrong("INVALID_DATE")),
  v.check((text) => instantForm.test(text) && isRealDate(text.slice(0, 10)), "INVALID_DATE"),
);
export const whole = v.pipe(v.number(), v.integer());

export const currencyCodes = ["SYP", "USD"] as const;
export const currency = oneOf(currencyCodes);
export type Currency = v.InferOutput<typeof currency>;

export const locale = oneOf(["ar", "en"]);
export const numerals = oneOf(["latn", "arab"]);
export const theme = oneOf(["light", "dark", "system"]);

/** Money in an answer has exactly four decimals, and so have leave days. */
export const amount = matching(/^-?\d{1,14}\.\d{4}$/, "INVALID_DECIMAL");
export const dayCount = matching(/^-?\d+\.\d{4}$/, "INVALID_DECIMAL");
/** Every other decimal in an answer: rates, quantities, coordinates, percentages. */
export const decimal = matching(/^-?\d+(\.\d+)?$/, "INVALID_DECIMAL");
export const Money = record({ amount, currency });
export type Money = v.InferOutput<typeof Money>;

export const nullableText = v.nullable(v.string());
export const nullableId = v.nullable(id);
export const nullableDay = v.nullable(day);
export const nullableInstant = v.nullable(instant);
export const names = { nameAr: nullableText, nameEn: nullableText };
/** Where the server always has both. */
export const bothNames = { nameAr: v.string(), nameEn: v.string() };
/** A name that stands in for the id of what it names. */
export const BilingualName = record({ ar: nullableText, en: nullableText });
export type BilingualName = v.InferOutput<typeof BilingualName>;

/** The first fields of every stored record. */
export const stored = { id, version: whole, createdAt: instant, updatedAt: instant };

/** A row that holds from a day on. It is never edited, only ended by a newer one or voided. */
export const dated = {
  id,
  validFrom: day,
  validTo: nullableDay, // the first day on which it no longer holds
  voidedAt: nullableInstant,
  createdAt: instant,
};
/** Such a row of an employee's file. */
export const datedRow = { ...dated, employeeId: id, voidReason: nullableText };

/** A list that comes whole. */
export const listOf = <Item extends v.GenericSchema>(item: Item) =>
  v.pipe(
    record({ data: v.array(item) }),
    v.transform((list) => list.data),
  );

export const pageOf = <Item extends v.GenericSchema>(item: Item) =>
  record({ data: v.array(item), nextCursor: nullableText });
export type Page<Item> = { data: Item[]; nextCursor: string | null };

export function isRealDate(text: string) {
  const [, year, month, day] = (/^(\d{4})-(\d\d)-(\d\d)$/.exec(text) ?? []).map(Number);
  if (!year || !month || !day) return false;
  const date = new Date(Date.UTC(year, month - 1, day));
  return date.getUTCFullYear() === year && date.getUTCMonth() === month - 1 && date.getUTCDate() === day;
}
