import type { Context } from "hono";
import { type fileContentTypes, fileMaxBytes, type filePurposes, UploadedFile } from "../../src/contracts/files";
import { UploadFile } from "../../src/contracts/files-bodies";
import { HandoffTicket } from "../../src/contracts/session";
import type { Asker } from "./access";
import { Refusal } from "./refusal";
import type { Route } from "./server";
import type { MakeTable, Stored } from "./table";
import type { IssueTicket } from "./tickets";

type ContentType = (typeof fileContentTypes)[number];
type Purpose = (typeof filePurposes)[number];

export type StoredFile = Stored &
  UploadedFile & {
    /** A function makes it when it is asked for. It is told at which address the company answers. */
    content: Blob | string | ((origin: string) => Promise<Blob>);
    uploadedBy: string | null;
    /** The record that names the file. */
    attachedTo: string | null;
  };

export function makeFiles(table: MakeTable) {
  const files = table<StoredFile>("files", "FILE_NOT_FOUND");
  const readers = new Map<Purpose, (asker: Asker, file: StoredFile) => boolean>();

  return {
    all: files,
    /** Says who may open the files of a purpose, besides whoever uploaded them. */
    letRead: (purpose: Purpose, mayOpen: (asker: Asker, file: StoredFile) => boolean) => {
      readers.set(purpose, mayOpen);
    },
    mayOpen: (asker: Asker, file: StoredFile) =>
      file.uploadedBy === asker.user.id || (readers.get(file.purpose)?.(asker, file) ?? false),
    /** Binds uploaded files to the record that names them: none serves two. */
    attach: (ids: string[], purpose: Purpose, record: string, by: string) => {
      const found = ids.map(files.get);
      for (const file of found) {
        if (file.uploadedBy !== by) throw new Refusal("FILE_NOT_FOUND");
        if (file.purpose !== purpose) throw new Refusal("FILE_PURPOSE_MISMATCH");
        if (file.attachedTo && file.attachedTo !== record) throw new Refusal("FILE_ALREADY_ATTACHED");
      }
      for (const { id } of found) files.set(id, { attachedTo: record });
    },
  };
}
export type Files = ReturnType<typeof makeFiles>;

export function fileRoutes(route: Route, files: Files, issueTicket: IssueTicket) {
  const readable = (asker: Asker, id: string) => {
    const file = files.all.get(id);
    if (!files.mayOpen(asker, file)) throw new Refusal("FILE_NOT_FOUND");
    return file;
  };

  route("POST /files", {
    needs: "file.upload",
    body: UploadFile,
    answer: UploadedFile,
    handle: async ({ asker, body: { purpose, file } }) => {
      if (file.size > fileMaxBytes) throw new Refusal("FILE_TOO_LARGE");
      const contentType = await typeOf(file);
      const accepted = purpose === "punch_import" ? tables : papers;
      if (!contentType || !accepted.includes(contentType)) throw new Refusal("FILE_TYPE_NOT_ALLOWED");
      return files.all.add({
        purpose,
        contentType,
        sizeBytes: file.size,
        originalName: file.name,
        content: file,
        uploadedBy: asker.user.id,
        attachedTo: null,
      });
    },
  });

  route("GET /files/:id/content", {
    handle: ({ asker, params, context }) => respondWithFile(readable(asker, params.id), context),
  });

  route("POST /files/:id/link", {
    answer: HandoffTicket,
    handle: ({ asker, params }) => issueTicket(asker.session, `/files/${readable(asker, params.id).id}/content`),
  });
}

export async function respondWithFile({ content, contentType, originalName }: StoredFile, { req }: Context) {
  return new Response(typeof content === "function" ? await content(new URL(req.url).origin) : content, {
    headers: {
      "Content-Type": contentType,
      "Content-Disposition": `inline; filename*=UTF-8''${encodeURIComponent(originalName)}`,
      "X-Content-Type-Options": "nosniff",
    },
  });
}

const papers: ContentType[] = ["application/pdf", "image/jpeg", "image/png", "image/webp"];
const spreadsheet = "application/vnd.openxmlformats-officedocument.spreadsheetml.sheet";
const tables: ContentType[] = ["text/plain", "text/csv", spreadsheet];

const signatures: [string, ContentType][] = [
  ["%PDF-", "application/pdf"],
  ["\xff\xd8\xff", "image/jpeg"],
  ["\x89PNG\r\n", "image/png"],
  ["PK\x03\x04", spreadsheet],
];

/** What a file is, by its first bytes: its name and the browser's word may be wrong. */
async function typeOf(file: File): Promise<ContentType | undefined> {
  const bytes = new Uint8Array(await file.slice(0, 512).arrayBuffer());
  const start = String.fromCharCode(...bytes);
  if (start.startsWith("RIFF") && start.startsWith("WEBP", 8)) return "image/webp";
  const known = signatures.find(([signature]) => start.startsWith(signature))?.[1];
  if (known || start.includes("\0")) return known;
  return /\.csv$/i.test(file.name) ? "text/csv" : "text/plain";
}
