import * as v from "valibot";
import { changeOf, flag, listFrom, nameChange, named, optionalText, pageQuery, rawText, wholeFrom } from "./body";
import { PaymentFileColumn, PaymentFileSpec, paymentFileChannels, paymentFileFormats } from "./payment-files";
import { currency, id, matching, oneOf, record } from "./values";

const label = rawText(100, 0);
const spec = record({
  ...PaymentFileSpec.entries,
  sheetName: v.optional(v.pipe(matching(/^[^[\]:*?/\\]+$/), v.maxLength(31, "INVALID_VALUE"))),
  columns: listFrom(
    1,
    40,
    record({
      ...PaymentFileColumn.entries,
      header: label,
      constant: v.optional(label),
      maxLength: v.optional(wholeFrom(1, 200)),
    }),
  ),
  totalsRow: v.nullable(record({ label })),
});

const file = { format: oneOf(paymentFileFormats), spec };
const template = {
  ...file,
  institutionCode: optionalText(50),
  legalEntityId: v.nullish(id),
  currency: v.nullish(currency),
  debitAccount: optionalText(64),
};

export const PaymentFileTemplateInput = named({
  channel: oneOf(paymentFileChannels),
  ...template,
  presetKey: optionalText(60),
});
export type PaymentFileTemplateInput = v.InferInput<typeof PaymentFileTemplateInput>;
export const PaymentFileTemplatePatch = changeOf({ ...nameChange, ...template });
export type PaymentFileTemplatePatch = v.InferInput<typeof PaymentFileTemplatePatch>;

export const PaymentFilePreviewRequest = record(file);
export type PaymentFilePreviewRequest = v.InferInput<typeof PaymentFilePreviewRequest>;

export const PaymentFileTemplateListQuery = record({
  ...pageQuery,
  channel: v.optional(oneOf(paymentFileChannels)),
  includeArchived: v.optional(flag),
});
export type PaymentFileTemplateListQuery = v.InferInput<typeof PaymentFileTemplateListQuery>;
