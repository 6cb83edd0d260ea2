import { beforeEach, expect, test, vi } from "vitest";
import { renderHook } from "vitest-browser-react";
import { type NativeBridgeState, setNativeBridge } from "../phone/bridge";
import { fileLinkProps, useFileUrl } from "./file-links";
import { apiDownload, fileNameFromDisposition, saveDownload, uploadFile } from "./files";
import { path } from "./path";

const id = "00000000-0000-4000-8000-000000000001";
const stored = { id, purpose: "leave_attachment", contentType: "text/plain", sizeBytes: 2, originalName: "a.txt" };
const phone = { versionCode: 1, token: "abc" } as NativeBridgeState;

let sent: { url: string; init: RequestInit }[] = [];
const answer = vi.fn<() => Response>();
const keys = () => sent.map(({ init }) => (init.headers as Headers).get("Idempotency-Key"));

beforeEach(() => {
  sent = [];
  answer.mockReset();
  setNativeBridge(null);
  globalThis.fetch = async (url, init = {}) => {
    sent.push({ url: String(url), init });
    return answer();
  };
});

test.each([
  [null, null],
  ["inline", null],
  ['attachment; filename="payslip.pdf"', "payslip.pdf"],
  ["attachment; filename=report.xlsx; size=3", "report.xlsx"],
  ["attachment; filename=\"x.pdf\"; filename*=UTF-8''%D8%B1%D8%A7%D8%AA%D8%A8.pdf", "راتب.pdf"],
  ["attachment; filename=x.pdf; FILENAME*=utf-8''%E0%A4", null],
])("the file name in %s", (header, name) => {
  expect(fileNameFromDisposition(header)).toBe(name);
});

test("a download is saved under the server's name", async () => {
  answer.mockReturnValue(
    new Response("%PDF", { headers: { "Content-Disposition": "attachment; filename=march.pdf" } }),
  );
  const clicked = new Promise<HTMLAnchorElement>((resolve) => {
    const take = (event: MouseEvent) => {
      event.preventDefault();
      resolve(event.target as HTMLAnchorElement);
    };
    document.addEventListener("click", take, { once: true }); // left there, it would disarm the buttons of later tests
  });
  saveDownload(await apiDownload(path`/payslips/${id}/pdf`, { query: { lang: "ar" } }), "payslip.pdf");
  expect((await clicked).download).toBe("march.pdf");
  expect(sent[0]?.url).toBe(`/api/v1/payslips/${id}/pdf?lang=ar`);
});

test("a refused download tells the server's reason", async () => {
  answer.mockReturnValue(Response.json({ code: "FORBIDDEN", message: "No" }, { status: 403 }));
  await expect(apiDownload(path`/exports`, { method: "POST" })).rejects.toMatchObject({ code: "FORBIDDEN" });
  expect(sent[0]?.init.body).toBe("{}");
});

test("a chosen file has one key, and is sent again only when its answer was lost", async () => {
  const [file, other] = [new File(["hi"], "a.txt"), new File(["hi"], "a.txt")];
  const send = (chosen: File) => uploadFile(chosen, chosen.name, "leave_attachment");
  answer.mockImplementationOnce(() => {
    throw new TypeError("no network");
  });
  answer.mockImplementation(() => Response.json(stored));
  await expect(send(file)).rejects.toMatchObject({ code: "NETWORK_ERROR" });
  expect(await send(file)).toEqual(stored);
  expect(await send(file)).toEqual(stored);
  await send(other);
  const [first, again, second] = keys();
  expect(sent).toHaveLength(3);
  expect(again).toBe(first);
  expect(second).not.toBe(first);
  const [parts] = sent.map(({ init }) => Array.from((init.body as FormData).keys()));
  expect(parts).toEqual(["purpose", "file"]);
});

test("a browser shows and opens a stored file by its address", async () => {
  const { result } = await renderHook(() => useFileUrl(id));
  expect(result.current).toBe(`/api/v1/files/${id}/content`);
  expect(fileLinkProps(id)).toEqual({ href: result.current, target: "_blank" });
  expect(sent).toEqual([]);
});

test("a phone downloads a picture, and lets it go when another takes its place", async () => {
  setNativeBridge(phone);
  answer.mockImplementation(() => new Response("picture"));
  const revoke = vi.spyOn(URL, "revokeObjectURL");
  const { result, rerender } = await renderHook((fileId?: string) => useFileUrl(fileId), { initialProps: id });
  await expect.poll(() => result.current).toMatch(/^blob:/);
  const first = result.current;
  await rerender("");
  expect(result.current).toBe(undefined);
  expect(revoke).toHaveBeenCalledWith(first);
});
