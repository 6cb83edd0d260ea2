import { expect, test } from "vitest";
import { openCompany } from "../visit";

type Call = Awaited<ReturnType<ReturnType<typeof openCompany>["as"]>>;

/** Sends a move with the version that was last read. */
const move = (call: Call, name: string, { id, version }: { id: string; version: number }, body: object = {}) => {
  const [path, verb] = name.split(" ");
  return call(`POST ${path}/${id}/${verb}`, { body, headers: { "If-Match": `"${version}"` } });
};
const inbox = async (call: Call, query = "") => (await call(`GET /me/work-items?status=open${query}`)).answer.data;

async function open() {
  const company = openCompany();
  const names = ["employee", "manager", "hr", "executive", "finance"] as const;
  const [employee, manager, hr, executive, finance] = await Promise.all(names.map(company.as));
  return { ...company, employee, manager, hr, executive, finance } as Record<(typeof names)[number], Call> &
    typeof company;
}

test("a request goes from step to step, and its employee hears of each", async () => {
  const { employee, manager, hr } = await open();
  const data = { amount: "900000", installmentAmount: "300000", currency: "SYP", firstMonth: "2027-02" };
  const { answer: filed } = await employee("POST /me/requests", { body: { type: "advance", data } });
  expect(filed).toMatchObject({ status: "pending", variant: "salary", currentStep: 1 });
  expect(await inbox(manager)).toMatchObject([{ titleKey: "inbox.advance.decide", requestId: filed.id }]);

  const { answer: first } = await move(manager, "/requests approve", filed);
  expect(first.steps.map(({ status }: { status: string }) => status)).toEqual(["approved", "active"]);
  expect(await inbox(manager)).toEqual([]);
  expect((await move(hr, "/requests approve", first)).answer.code).toBe("REQUEST_DECISION_FIELDS_REQUIRED");
  const fields = { disbursementMethod: "cash", disbursedOn: "2027-01-03" };
  const { answer: last } = await move(hr, "/requests approve", first, { fields });
  expect(last).toMatchObject({ status: "approved", currentStep: null, closedAt: expect.any(String) });
  expect(last.decisions[1].fields).toEqual(fields);

  const told = (await employee("GET /me/notifications")).answer.data;
  expect(told.map(({ params }: { params: { status: string } }) => params.status)).toEqual([
    "approved",
    "step_approved",
  ]);
});
