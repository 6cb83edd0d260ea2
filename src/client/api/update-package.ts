import { UpdatePackageInfo } from "../../contracts/system";
import { uploadKey } from "./files";
import { path } from "./path";
import { api } from "./request";

/** Hands a company's own server the next version of itself. */
export const uploadUpdatePackage = (file: Blob) =>
  api.post(path`/system/updates`, UpdatePackageInfo, { body: file, idempotencyKey: uploadKey(file) });
