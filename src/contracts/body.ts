import * as v from "valibot";
import { currency, day, type FieldCode, id, locale, matching, record, wrong } from "./values";

// What request bodies and queries are made of. Only the demo server parses nearly all of them: screens take their types.

/** Trimmed before its length is checked. */
export const trimmed = (longest: number, shortest = 1) =>
  v.pipe(
    v.string(wrong("INVALID_VALUE")),
    v.trim(),
    v.minLength(shortest, "INVALID_VALUE"),
    v.maxLength(longest, "INVALID_VALUE"),
  );
/** Kept as it was typed: passwords, codes, search keys. */
export const rawText = (longest: number, shortest = 1) =>
  v.pipe(
    v.string(wrong("INVALID_VALUE")),
    v.minLength(shortest, "INVALID_VALUE"),
    v.maxLength(longest, "INVALID_VALUE"),
  );
/** May be absent, and null clears it. */
export const optionalText = (longest: number) => v.nullish(trimmed(longest));

export const email = v.pipe(
  v.string(wrong("INVALID_FORMAT")),
  v.maxLength(254, "INVALID_FORMAT"),
  v.regex(
    /^[\w!#$%&'*+/=?^`{|}~-]+(\.[\w!#$%&'*+/=?^`{|}~-]+)*@([a-z\d]([a-z\d-]*[a-z\d])?\.)+([a-z]{2,}|xn--[a-z\d-]*[a-z\d])$/i,
    "INVALID_FORMAT",
  ),
);
/** What a company calls a type or template of its own in files and rules: `work_permit`. */
export const ownCode = matching(/^[a-z][a-z0-9_]{0,39}$/);
/** The same with two characters at least, for what requests are made of: letter types, penalties, queues. */
export const typeCode = matching(/^[a-z][a-z0-9_]{1,39}$/);
export const phone = matching(/^\+[1-9]\d{6,14}$/);

const decimalForm = /^-?\d{1,14}(\.\d{1,4})?$/;
export const decimalInput = matching(decimalForm, "INVALID_DECIMAL");
/** A decimal of this form that also keeps a rule: a text of another form is only told so. */
export const decimalWhere = (holds: (text: string) => boolean, code: string, form = decimalForm) =>
  v.pipe(
    matching(form, "INVALID_DECIMAL"),
    v.check((text) => !form.test(text) || holds(text), code),
  );
export const decimalFromZero = decimalWhere((text) => !text.startsWith("-"), "TOO_SMALL");
export const positiveDecimal = decimalWhere((text) => /^[^-]*[1-9]/.test(text), "TOO_SMALL");
export const MoneyInput = record({ amount: decimalInput, currency });
export type MoneyInput = v.InferInput<typeof MoneyInput>;
export const MoneyFromZero = record({ amount: decimalFromZero, currency });
export const PositiveMoney = record({ amount: positiveDecimal, currency });

export const wholeFrom = (least: number, most: number) =>
  v.pipe(
    v.number(wrong("INVALID_VALUE")),
    v.integer("INVALID_VALUE"),
    v.minValue(least, "TOO_SMALL"),
    v.maxValue(most, "TOO_BIG"),
  );

export const boolean = v.boolean(wrong("INVALID_VALUE"));

/** A list of `least` to `most` things. */
export const listFrom = <const Item extends v.GenericSchema>(least: number, most: number, item: Item) =>
  v.pipe(v.array(item, wrong("INVALID_VALUE")), v.minLength(least, "TOO_SMALL"), v.maxLength(most, "TOO_BIG"));

export const unique = <Item>() =>
  v.check<Item[], string>((list) => new Set(list).size === list.length, "INVALID_VALUE");

type Fields<Body> = { [Name in keyof Body]?: unknown };

/** A rule across fields, reported at `field`. It speaks up even while another field is wrong, so it trusts no type. */
export const rule = <Body extends object>(
  field: (keyof Body & string) | (string | number)[],
  code: FieldCode,
  holds: (body: Fields<Body>) => unknown,
) =>
  v.rawCheck<Body>(({ dataset, addIssue }) => {
    const input = dataset.value as Record<string, unknown>;
    if (typeof input !== "object" || !input || holds(input as Fields<Body>)) return;
    const keys = typeof field === "string" ? [field] : field;
    const path = keys.map((key) => ({ type: "unknown", origin: "value", input, key, value: undefined }) as const);
    addIssue({ message: code, path: path as unknown as [v.UnknownPathItem] });
  });

/** Of a company's own types, steps and templates. */
export const shortNames = { nameAr: trimmed(100), nameEn: trimmed(100) };
export const optionalShortNames = { nameAr: v.optional(shortNames.nameAr), nameEn: v.optional(shortNames.nameEn) };

const nameFields = { nameAr: optionalText(200), nameEn: optionalText(200) };

/** A body with an Arabic and an English name, one of which is needed. */
export const named = <const Own extends v.ObjectEntries>(fields: Own) =>
  v.pipe(
    record({ ...nameFields, ...fields }),
    v.rawCheck(({ dataset, addIssue }) => {
      const { nameAr, nameEn } = (dataset.value ?? {}) as Fields<{ nameAr: 0; nameEn: 0 }>;
      if (nameAr != null || nameEn != null) return; // a wrong one has an issue of its own
      addIssue({
        message: "REQUIRED",
        path: [{ type: "unknown", origin: "value", input: dataset.value, key: "nameAr", value: nameAr }],
      });
    }),
  );
export const nameChange = nameFields;

/**
 * The body of a change: any of the fields, at least one. `beside` (a reason, a day) goes with them and does not count.
 * Fields with a default do not belong here: they would empty what nobody touched.
 */
export const changeOf = <
  const Own extends v.ObjectEntries,
  const Beside extends v.ObjectEntries = Record<never, never>,
>(
  fields: Own,
  beside = {} as Beside,
) =>
  v.pipe(
    record({
      ...(v.partial(record(fields)).entries as v.SchemaWithPartial<
        v.ObjectSchema<Own, undefined>,
        undefined
      >["entries"]),
      ...beside,
    }),
    v.check((body) => Object.keys(fields).some((name) => name in body), "REQUIRED"),
  );

/** Sent beside an audited command's own fields. */
export const reasonFields = {
  reasonCode: v.optional(rawText(64)),
  reason: v.optional(trimmed(1000)),
};
export const ReasonInput = record(reasonFields);
export type ReasonInput = v.InferInput<typeof ReasonInput>;

/** The body of an audited command on a dated row. */
export const effective = { effectiveFrom: day, ...reasonFields };

/** The query of every paged list, before its own filters. */
export const pageQuery = {
  limit: v.optional(
    v.pipe(matching(/^\d+$/), v.transform(Number), v.minValue(1, "TOO_SMALL"), v.maxValue(100, "TOO_BIG")),
    "25",
  ),
  cursor: v.optional(rawText(1024)),
};

/** The query of a printed form. */
export const printQuery = { lang: v.optional(locale, "ar") };

/** Besides, for a list of employees' records. */
export const employeeFilters = { employeeId: v.optional(id), from: v.optional(day), to: v.optional(day) };

/** Several values in one filter: `active,archived`. */
export const commaList = <const Options extends readonly string[]>(options: Options) =>
  v.pipe(
    v.string(),
    v.transform((text) => text.split(",")),
    v.array(v.picklist(options, "INVALID_VALUE")),
  );
export const flag = v.pipe(
  v.picklist(["true", "false"], "INVALID_VALUE"),
  v.transform((text) => text === "true"),
);

export type Sort<Field extends string> = { field: Field; direction: "asc" | "desc" }[];

/** `nameEn,-hireDate` in the order written; a field that is not offered or comes twice fails the whole. */
export const sortParam = <const Field extends string>(fields: readonly Field[], standard: string) =>
  v.optional(
    v.pipe(
      v.string(),
      v.transform(
        (text): Sort<Field> =>
          text.split(",").map((piece) => ({
            field: piece.replace(/^-/, "") as Field,
            direction: piece.startsWith("-") ? "desc" : "asc",
          })),
      ),
      v.check((sort) => sort.every(({ field }) => fields.includes(field)), "INVALID_VALUE"),
      v.check((sort) => new Set(sort.map(({ field }) => field)).size === sort.length, "INVALID_VALUE"),
    ),
    standard,
  );
