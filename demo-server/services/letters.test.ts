/*
 * Tests letters through the routes, as an employee, as HR and as a visitor. The first follows one
 * letter from request to revocation; the second tries the rules for the leave a letter refers to.
 * Both open a company of their own and share no state.
 */
import { expect, test } from "vitest";
import { openCompany } from "../visit";

type Person = Awaited<ReturnType<ReturnType<typeof openCompany>["as"]>>;
/**
 * Changes to a row carry its version in the If-Match header, in quotes as the header's syntax
 * demands.
 */
const version = (row: { version: number }) => ({ headers: { "If-Match": `"${row.version}"` } });

async function typeOf(person: Person, code: string) {
  const { answer } = await person("GET /letter-types");
  return answer.data.find((type: { code: string }) => type.code === code).id;
}
/**
 * Relies on the list being sorted with the newest letter first.
 */
const newest = async (person: Person) => (await person("GET /me/letters")).answer.data[0];

test("an approved request becomes a numbered PDF, which anybody can check until it is revoked", async () => {
  const company = openCompany();
  const employee = await company.as("employee");
  const hr = await company.as("hr");
  const data = { letterTypeId: await typeOf(employee, "salary"), addressee: "بنك بيمو" };
  const request = (await employee("POST /me/requests", { body: { type: "letter", data } })).answer;
  await hr(`POST /requests/${request.id}/approve`, {
    ...version(request),
    body: { fields: { salaryBasis: "actual" } },
  });

  const rendering = await newest(employee);
  expect(rendering).toMatchObject({ requestId: request.id, status: "rendering", salaryBasis: "actual" });
  // Until its file is made, the letter can be seen but not downloaded.
  expect((await employee(`GET /me/letters/${rendering.id}/file`)).answer.code).toBe("LETTER_RENDER_PENDING");

  // Three seconds ahead is more than the two that rendering takes, so the test need not wait.
  company.control({ clock: new Date(Date.now() + 3_000).toISOString() });
  const letter = await newest(employee);
  expect(letter.status).toBe("valid");
  const file = await employee(`GET /me/letters/${letter.id}/file`);
  // A PDF holds bytes that are not valid UTF-8. This decoding gives one character per byte, which
  // leaves the header and the link readable.
  const text = new TextDecoder("latin1").decode(file.bytes);
  expect(text).toMatch(/^%PDF-/);
  const token = /\/verify\/(\w+)/.exec(text)?.[1];

  const visitor = company.visitor();
  const check = async () => (await visitor.call(`GET /verify/${token}`)).answer;
  expect(await check()).toMatchObject({ status: "valid", referenceNo: letter.referenceNo });
  // Uses the letter fetched after rendering, since the earlier copy may carry an outdated version.
  await hr(`POST /letters/${letter.id}/revoke`, { ...version(letter), body: { reasonCode: "issued_in_error" } });
  expect(await check()).toMatchObject({ status: "voided" });
});

test("a letter about a leave takes an approved one of that very employee", async () => {
  const company = openCompany();
  const employee = await company.as("employee");
  const hr = await company.as("hr");
  const letterTypeId = await typeOf(employee, "embassy");
  const { data: leaves } = (await hr("GET /leave-requests?limit=100&status=approved")).answer;
  const mine = (await employee("GET /me/leave-requests?status=approved")).answer.data[0];
  // An approved leave of a colleague, so that its owner is the one thing wrong with it.
  const another = leaves.find(({ employeeId }: { employeeId: string }) => employeeId !== mine.employeeId);
  const ask = async (leaveRequestId?: string) =>
    (await employee("POST /me/requests", { body: { type: "letter", data: { letterTypeId, leaveRequestId } } })).status;
  // In turn: no leave at all, somebody else's leave, and the employee's own, which alone is
  // accepted.
  expect([await ask(), await ask(another.id), await ask(mine.id)]).toEqual([400, 400, 200]);
});
