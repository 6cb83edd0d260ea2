import { expect, test } from "vitest";
import { openCompany } from "../visit";

const form = (content: BlobPart, purpose = "leave_attachment", name = "تقرير.pdf") => {
  const body = new FormData();
  body.set("purpose", purpose);
  body.set("file", new File([content], name));
  return body;
};
const png = new Uint8Array([0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a, 0]);
const company = openCompany();

test.each([
  ["%PDF-1.7", "leave_attachment", "application/pdf"],
  [png, "employee_photo", "image/png"],
  ["<script>", "leave_attachment", "FILE_TYPE_NOT_ALLOWED"],
  ["1;2026-03-01", "punch_import", "text/plain"],
  ["%PDF-1.7", "payroll_output", "VALIDATION_FAILED"],
  [new Uint8Array(10 * 1024 * 1024 + 1), "leave_attachment", "FILE_TOO_LARGE"],
])("a file is what its first bytes say (%#)", async (content, purpose, expected) => {
  const call = await company.as("employee");
  const { answer } = await call("POST /files", { body: form(content, purpose) });
  expect(answer.contentType ?? answer.code).toBe(expected);
});

test("a file opens under its name for who uploaded it, once by a ticket, and for nobody else", async () => {
  const [employee, colleague] = [await company.as("employee"), await company.as("recruiter")];
  const { id } = (await employee("POST /files", { body: form("%PDF-1.7 …") })).answer;
  const read = await employee(`GET /files/${id}/content`);
  expect(read.answer).toBe("%PDF-1.7 …");
  expect(decodeURIComponent(read.headers.get("Content-Disposition") ?? "")).toBe("inline; filename*=UTF-8''تقرير.pdf");
  expect((await colleague(`GET /files/${id}/content`)).answer.code).toBe("FILE_NOT_FOUND");
  expect((await colleague(`POST /files/${id}/link`)).answer.code).toBe("FILE_NOT_FOUND");

  const { ticket } = (await employee(`POST /files/${id}/link`)).answer;
  const visitor = company.visitor().call;
  expect((await visitor(`GET /me?ticket=${ticket}`)).answer.code).toBe("UNAUTHENTICATED");
  const { ticket: second } = (await employee(`POST /files/${id}/link`)).answer;
  expect((await visitor(`GET /files/${id}/content?ticket=${second}`)).answer).toBe("%PDF-1.7 …");
  expect((await visitor(`GET /files/${id}/content?ticket=${second}`)).answer.code).toBe("UNAUTHENTICATED");
});
