import * as v from "valibot";
import {
  bothNames,
  currency,
  listOf,
  locale,
  names,
  nullableId,
  nullableInstant,
  nullableText,
  oneOf,
  record,
  stored,
  whole,
  wrong,
} from "./values";

export const paymentFileChannels = ["bank", "sham_cash"] as const;
export const paymentFileFormats = ["xlsx", "csv"] as const;
/** What a column may hold. */
export const paymentFileSources = [
  "sequence",
  "employee.code",
  "employee.name",
  "employee.firstName",
  "employee.fatherName",
  "employee.familyName",
  "employee.nationalId",
  "account.number",
  "account.iban",
  "account.walletNumber",
  "account.institutionCode",
  "account.institutionName",
  "payment.amount",
  "payment.currency",
  "run.period",
  "run.payDate",
  "run.reference",
  "company.debitAccount",
  "legalEntity.name",
  "constant",
] as const;

export const PaymentFileColumn = record({
  header: v.string(),
  source: oneOf(paymentFileSources),
  constant: v.optional(v.string()), // the text of a constant column
  maxLength: v.optional(whole),
});
export type PaymentFileColumn = v.InferOutput<typeof PaymentFileColumn>;

/** How a bank wants its file. */
export const PaymentFileSpec = record({
  specVersion: v.literal(1, wrong("INVALID_VALUE")),
  sheetName: v.optional(v.string()),
  headerRow: v.boolean(wrong("INVALID_VALUE")),
  csv: v.optional(
    record({
      delimiter: oneOf([",", ";", "\t"]),
      encoding: oneOf(["utf8", "utf8_bom"]),
      lineEnding: oneOf(["crlf", "lf"]),
      quote: oneOf(["always", "when_needed"]),
    }),
  ),
  amount: record({
    decimals: v.picklist([0, 2], wrong("INVALID_VALUE")),
    decimalSeparator: oneOf([".", ","]),
    thousandsSeparator: oneOf(["", ",", " "]),
  }),
  date: oneOf(["YYYY-MM-DD", "DD/MM/YYYY", "YYYYMMDD"]),
  nameLocale: locale,
  columns: v.array(PaymentFileColumn),
  totalsRow: v.nullable(record({ label: v.string() })),
});
export type PaymentFileSpec = v.InferOutput<typeof PaymentFileSpec>;

/** The layout of a template made from nothing. */
export const defaultPaymentFileSpec: PaymentFileSpec = {
  specVersion: 1,
  headerRow: true,
  amount: { decimals: 2, decimalSeparator: ".", thousandsSeparator: "" },
  date: "YYYY-MM-DD",
  nameLocale: "ar",
  columns: [
    { header: "#", source: "sequence" },
    { header: "Name", source: "employee.name" },
    { header: "Amount", source: "payment.amount" },
  ],
  totalsRow: null,
};
export const defaultCsv: NonNullable<PaymentFileSpec["csv"]> = {
  delimiter: ",",
  encoding: "utf8_bom",
  lineEnding: "crlf",
  quote: "when_needed",
};

const layout = {
  channel: v.picklist(paymentFileChannels),
  format: v.picklist(paymentFileFormats),
  spec: PaymentFileSpec,
  institutionCode: nullableText,
};

export const PaymentFileTemplate = record({
  ...stored,
  ...names,
  ...layout,
  legalEntityId: nullableId,
  currency: v.nullable(currency), // null: any
  presetKey: nullableText, // the preset that it was copied from
  debitAccountMasked: nullableText, // the company's account
  archivedAt: nullableInstant,
});
export type PaymentFileTemplate = v.InferOutput<typeof PaymentFileTemplate>;

export const PaymentFilePreset = record({
  key: v.string(),
  ...bothNames,
  ...layout,
  kind: v.picklist(["generic", "institution"]),
});
export type PaymentFilePreset = v.InferOutput<typeof PaymentFilePreset>;
export const PaymentFilePresetList = listOf(PaymentFilePreset);

/** A file inside an answer. */
export const InlineFileDownload = record({
  fileName: v.string(),
  contentType: v.picklist(["application/vnd.openxmlformats-officedocument.spreadsheetml.sheet", "text/csv"]),
  contentBase64: v.string(),
});
export type InlineFileDownload = v.InferOutput<typeof InlineFileDownload>;
