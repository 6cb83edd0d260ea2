import * as v from "valibot";
import { changeOf, nameChange, named, ownCode, rawText, rule } from "./body";
import { contractTypes } from "./shared-lists";
import { oneOf } from "./values";

const template = {
  contractType: oneOf(contractTypes),
  bodyAr: v.nullish(rawText(100_000)),
  bodyEn: v.nullish(rawText(100_000)),
};

export const CreateContractTemplate = v.pipe(
  named({ code: ownCode, ...template }),
  rule("bodyAr", "REQUIRED", ({ bodyAr, bodyEn }) => bodyAr != null || bodyEn != null),
);
export type CreateContractTemplate = v.InferInput<typeof CreateContractTemplate>;
export const ChangeContractTemplate = changeOf({ ...nameChange, ...template });
export type ChangeContractTemplate = v.InferInput<typeof ChangeContractTemplate>;
