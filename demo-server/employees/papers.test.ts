import { beforeAll, expect, test } from "vitest";
import { openCompany } from "../visit";

type Call = Awaited<ReturnType<ReturnType<typeof openCompany>["as"]>>;
const company = openCompany();
let hr: Call;
let employeeId: string;

beforeAll(async () => {
  hr = await company.as("hr");
  employeeId = (await (await company.as("employee"))("GET /me")).answer.user.employeeId;
});

const upload = async (call: Call, purpose: string) => {
  const body = new FormData();
  body.set("purpose", purpose);
  body.set("file", new File(["%PDF-1.7"], "scan.pdf"));
  return (await call("POST /files", { body })).answer.id as string;
};
const at = ({ version }: { version: number }) => ({ "If-Match": `"${version}"` });
let types = 0;
const newType = async (body: object) =>
  (await hr("POST /document-types", { body: { code: `test_type_${++types}`, nameEn: "Test", ...body } })).answer;

test("a document about health is for those who may read that, and so is its file", async () => {
  const type = await newType({ fieldGroup: "health" });
  const fileId = await upload(hr, "employee_document");
  const path = `/employees/${employeeId}/documents`;
  const document = (await hr(`POST ${path}`, { body: { documentTypeId: type.id, fileId } })).answer;
  expect(document).toMatchObject({ status: "active", title: null, expiresOn: null });

  const [employee, colleague] = [await company.as("employee"), await company.as("recruiter")];
  expect((await employee(`GET ${path}?documentTypeId=${type.id}`)).answer.data).toHaveLength(1);
  expect((await employee(`GET /files/${fileId}/content`)).answer).toBe("%PDF-1.7");
  expect((await colleague(`GET ${path}`)).answer.code).toBe("EMPLOYEE_NOT_FOUND");
  expect((await colleague(`GET /files/${fileId}/content`)).answer.code).toBe("FILE_NOT_FOUND");

  const archived = await hr(`POST /employee-documents/${document.id}/archive`, { headers: at(document) });
  expect(archived.answer.archivedAt).not.toBeNull();
  expect((await hr(`GET ${path}?documentTypeId=${type.id}`)).answer.data).toEqual([]);
});

test.each([
  [{ issuedOn: "2026-01-01" }, "VALIDATION_FAILED"],
  [{ issuedOn: "2026-01-01", expiresOn: "2025-01-01" }, "VALIDATION_FAILED"],
  [{ expiresOn: "2027-01-01", purpose: "custody_form" }, "FILE_PURPOSE_MISMATCH"],
  [{ expiresOn: "2027-01-01" }, undefined],
])(
  "a document that expires, with %o: %s",
  async ({ purpose = "employee_document", ...days }: Record<string, string>, code) => {
    const type = await newType({ hasExpiry: true });
    const body = { documentTypeId: type.id, fileId: await upload(hr, purpose), ...days };
    const call = () => hr(`POST /employees/${employeeId}/documents`, { body });
    expect((await call()).answer.code).toBe(code);
    if (!code) expect((await call()).answer.code).toBe("FILE_ALREADY_ATTACHED");
  },
);

test("a contract is drawn up, printed, signed and voided", async () => {
  const { answer: person } = await hr("POST /employees", { body: await someoneNew() });
  const path = `/employees/${person.id}/employment-contracts`;
  const bodyAr = "{{ employee.nameAr }} — {{employee.nationalId}} — {{employee.healthNotes}} <b>";
  const template = { code: "test_contract", contractType: "fixed", nameAr: "عقد", bodyAr };
  const { id: templateId } = (await hr("POST /contract-templates", { body: template })).answer;
  const days = { startDate: person.hireDate, endDate: "2099-01-01", probationEndDate: "2098-01-01" };

  const contract = (await hr(`POST ${path}`, { body: { contractType: "fixed", templateId, ...days } })).answer;
  expect(contract).toMatchObject({ templateVersion: 1, signedOn: null });
  const second = { contractType: "indefinite", startDate: "2098-12-31" };
  expect((await hr(`POST ${path}`, { body: second })).answer.code).toBe("EMPLOYMENT_CONTRACT_OVERLAP");

  const printed = await hr(`GET /employment-contracts/${contract.id}/render`);
  expect(printed.answer).toContain(`لمى التجربة — ${person.nationalId} — ………… &lt;b&gt;`);
  expect(printed.headers.get("X-Zarnel-Redacted")).toBeNull();

  const signedFileId = await upload(hr, "employment_contract");
  const body = { signedOn: person.hireDate, signedFileId };
  const signed = await hr(`POST /employment-contracts/${contract.id}/sign`, { body, headers: at(contract) });
  expect(signed.answer).toMatchObject({ signedFileId, version: 2 });

  const reviews = async () => (await hr(`GET /probation-reviews?employeeId=${person.id}`)).answer.data;
  expect(await reviews()).toMatchObject([{ status: "pending", dueOn: "2097-12-18" }]);
  const end = (reason: object) =>
    hr(`POST /employment-contracts/${contract.id}/void`, { body: reason, headers: at(signed.answer) });
  expect((await end({})).answer.code).toBe("REASON_REQUIRED");
  expect((await end({ reasonCode: "data_entry_error" })).answer.voidedAt).not.toBeNull();
  expect(await reviews()).toEqual([]);
  expect((await hr(`POST ${path}`, { body: second })).status).toBe(200);
});

test("an extended probation asks for another decision", async () => {
  const { answer: person } = await hr("POST /employees", { body: await someoneNew() });
  const contract = { contractType: "indefinite", startDate: person.hireDate, probationEndDate: "2098-01-01" };
  await hr(`POST /employees/${person.id}/employment-contracts`, { body: contract });
  const pending = async () =>
    (await hr(`GET /probation-reviews?employeeId=${person.id}&status=pending`)).answer.data[0];
  const review = await pending();
  const decide = (body: object) => hr(`POST /probation-reviews/${review.id}/decide`, { body, headers: at(review) });
  const reason = { reasonCode: "needs_more_time" };
  expect((await decide({ decision: "extended", extendedTo: "2098-01-01", ...reason })).answer.code).toBe(
    "VALIDATION_FAILED",
  );
  expect((await decide({ decision: "extended", extendedTo: "2098-03-01", ...reason })).answer.status).toBe("extended");
  expect((await pending()).probationEndDate).toBe("2098-03-01");
  expect((await decide({ decision: "confirmed", ...reason })).answer.code).toBe("VERSION_MISMATCH");
});

test("pay goes to an account once it is confirmed, and an open account has a number", async () => {
  const { answer: person } = await hr("POST /employees", { body: await someoneNew() });
  const because = { reasonCode: "bank_transition" };
  const account = { employeeId: person.id, kind: "bank", currency: "SYP", institutionName: "Bank", ...because };
  const open = (more: object) => hr("POST /payment-accounts", { body: { ...account, ...more } });
  expect((await open({ status: "opened" })).answer.code).toBe("PAYMENT_ACCOUNT_NUMBER_REQUIRED");
  expect((await open({ walletNumber: "77" })).answer.details).toMatchObject([{ field: "walletNumber" }]);
  const { answer } = await open({ accountNumber: "100200", status: "requested" });

  const line = { method: "bank", currency: "SYP", allocation: "remainder", paymentAccountId: answer.id };
  const plan = (...lines: object[]) =>
    hr(`POST /employees/${person.id}/payment-plans`, {
      body: { effectiveFrom: person.hireDate, lines, ...because },
    });
  expect((await plan({ ...line, currency: "USD" })).answer).toMatchObject({
    code: "PAYMENT_PLAN_INVALID",
    details: [{ field: "lines.0.paymentAccountId" }],
  });
  const half = { method: "cash", currency: "SYP", allocation: "percent", rate: "0.5" };
  expect((await plan(half)).answer.details).toMatchObject([{ field: "lines" }]);
  const { answer: planned } = await plan(half, line);
  expect(planned.lines).toMatchObject([{ lineNo: 1, rate: "0.5" }, { paymentAccountId: answer.id }]);

  const profile = async () => (await hr(`GET /employees/${person.id}/pay-profile`)).answer.paymentPlan;
  expect(await profile()).toMatchObject({ planId: null, skippedPlanIds: [planned.id], fallback: "cash" });
  const status = { paymentAccountIds: [answer.id], status: "confirmed", reasonCode: "bank_update" };
  await hr("POST /payment-accounts/bulk-status", { body: status });
  expect(await profile()).toMatchObject({ planId: planned.id, fallback: null });
});

test("the numbers of an account are for those who may read them", async () => {
  const executive = await company.as("executive");
  expect((await executive("GET /payment-accounts")).answer.data).toSatisfy((accounts: { employeeId: string }[]) =>
    accounts.every((account) => "iban" in account),
  );
  expect((await executive(`GET /employees/${employeeId}/payment-plans`)).answer.code).toBe("EMPLOYEE_NOT_FOUND");
});

let people = 0;
async function someoneNew() {
  const units = async (path: string) => (await hr(`GET ${path}`)).answer.data[0].id;
  return {
    nameAr: "لمى التجربة",
    gender: "female",
    hireDate: "2026-02-01",
    nationalId: `0102030405${++people}`,
    customFields: { uniformSize: "M" },
    assignment: {
      branchId: await units("/branches"),
      departmentId: await units("/departments"),
      jobTitleId: await units("/job-titles"),
    },
  };
}
