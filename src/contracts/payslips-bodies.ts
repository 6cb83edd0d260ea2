import * as v from "valibot";
import { locale, record } from "./values";

export const PayslipFileQuery = record({ lang: v.optional(locale) });
export type PayslipFileQuery = v.InferInput<typeof PayslipFileQuery>;
