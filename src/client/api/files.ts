import { UploadedFile, type UploadPurpose } from "../../contracts/files";
import { type ApiPath, path } from "./path";
import { randomUuid } from "./random-uuid";
import { api, type Query, send } from "./request";

type Download = { blob: Blob /** The server's own name for it. */; fileName: string | null; headers: Headers };

export async function apiDownload(
  from: ApiPath,
  { method = "GET", query }: { method?: "GET" | "POST"; query?: Query } = {},
): Promise<Download> {
  const made = method === "POST" ? { body: {}, idempotencyKey: randomUuid() } : {}; // made anew at each call
  const { answer, content } = await send(method, from, { query, ...made }, (received) => received.blob());
  const { headers } = answer;
  return { blob: content, fileName: fileNameFromDisposition(headers.get("Content-Disposition")), headers };
}

export const fileContentPath = (fileId: string) => path`/files/${fileId}/content`;
export const downloadFileContent = (fileId: string) => apiDownload(fileContentPath(fileId));

export function fileNameFromDisposition(header: string | null) {
  const encoded = /filename\*=UTF-8''([^;]+)/i.exec(header ?? "")?.[1];
  if (!encoded) return /filename="?([^";]+)/i.exec(header ?? "")?.[1] ?? null;
  try {
    return decodeURIComponent(encoded);
  } catch {
    return null;
  }
}

export function saveBlob(blob: Blob, fileName: string) {
  const url = URL.createObjectURL(blob);
  const link = Object.assign(document.createElement("a"), { href: url, download: fileName, rel: "noopener" });
  document.body.append(link);
  link.click();
  link.remove();
  setTimeout(() => URL.revokeObjectURL(url), 10_000); // some browsers read it after the click
}

/** Saves what was downloaded under the server's name, or else this one. */
export const saveDownload = ({ blob, fileName }: Download, otherwise: string) => saveBlob(blob, fileName ?? otherwise);

const keys = new WeakMap<Blob, string>();
const uploaded = new WeakMap<Blob, UploadedFile>();

/** One key for each chosen file: sent again after a lost answer, it is stored once. */
export function uploadKey(file: Blob) {
  const key = keys.get(file) ?? randomUuid();
  keys.set(file, key);
  return key;
}

/** Stores a chosen file. Asked again for the same one, as after a failed save, it answers without a second upload. */
export async function uploadFile(file: Blob, fileName: string, purpose: UploadPurpose) {
  const known = uploaded.get(file);
  if (known) return known;
  const body = new FormData();
  body.append("purpose", purpose);
  body.append("file", file, fileName);
  const stored = await api.post(path`/files`, UploadedFile, { body, idempotencyKey: uploadKey(file) });
  uploaded.set(file, stored);
  return stored;
}
