import * as v from "valibot";
import { filePurposes, serverOnlyFilePurposes, type UploadPurpose } from "./files";
import { oneOf, record, wrong } from "./values";

const written: readonly string[] = serverOnlyFilePurposes;
const uploadPurposes = filePurposes.filter((purpose): purpose is UploadPurpose => !written.includes(purpose));

/** Sent as a form. */
export const UploadFile = record({ purpose: oneOf(uploadPurposes), file: v.file(wrong("INVALID_VALUE")) });
export type UploadFile = v.InferInput<typeof UploadFile>;
