import { beforeAll, expect, test } from "vitest";
import type { Request as Shown } from "../../src/contracts/requests";
import { createDemoServer } from "../server";
import { openCompany } from "../visit";

type Company = ReturnType<typeof openCompany>;
type Call = Awaited<ReturnType<Company["as"]>>;
type Read = { id: string; version: number };
type Item = { id: string; version: number; requestId: string | null; kind: string; titleKey: string; sourceId: string };

const people = ["employee", "manager", "hr", "executive", "finance", "codes", "recruiter", "it"] as const;
type Person = (typeof people)[number];
let company: Company;
let as: Record<Person, Call>;
beforeAll(async () => {
  company = openCompany();
  const calls = await Promise.all(people.map(async (name) => [name, await company.as(name)]));
  as = Object.fromEntries(calls);
});

/** Sends a command about something, with the version that was read. */
const send = async (call: Call, command: string, { id, version }: Read, body: object = {}) => {
  const [path, move] = command.split(" ");
  return (await call(`POST ${path}/${id}/${move}`, { body, headers: { "If-Match": `"${version}"` } })).answer;
};
const read = async (call: Call, path: string) => (await call(`GET ${path}`)).answer;
const inbox = async (call: Call): Promise<Item[]> => (await read(call, "/me/work-items?status=open&limit=100")).data;
const itemOf = async (call: Call, { id }: Read) =>
  (await inbox(call)).find(({ requestId, sourceId }) => (requestId ?? sourceId) === id);
const mail = (name: string) => `${name}@acme.example`;

/** Files a request of any type. */
async function file(
  type: string,
  about: Person,
  { by = about, ...rest }: { by?: Person; [field: string]: unknown } = {},
) {
  const { id } = company.control({ request: { type, about: mail(about), by: mail(by), ...rest } }) as Read;
  return read(as[by], `/requests/${id}`);
}
const money = { amount: "900000", installmentAmount: "300000", currency: "SYP", firstMonth: "2027-02" };
const fields = { disbursementMethod: "cash", disbursedOn: "2027-01-03" };

test("a request goes from step to step, and its employee hears of each", async () => {
  const filed = (await as.employee("POST /me/requests", { body: { type: "advance", data: money } })).answer;
  expect(filed).toMatchObject({ status: "pending", variant: "salary", currentStep: 1 });
  expect(await itemOf(as.manager, filed)).toMatchObject({ titleKey: "inbox.advance.decide" });

  const first = await send(as.manager, "/requests approve", filed);
  expect(first.steps.map(({ status }: { status: string }) => status)).toEqual(["approved", "active"]);
  expect(await itemOf(as.manager, filed)).toBeUndefined();
  expect((await send(as.hr, "/requests approve", first)).code).toBe("REQUEST_DECISION_FIELDS_REQUIRED");

  const last = await send(as.hr, "/requests approve", first, { fields });
  expect(last).toMatchObject({ status: "approved", currentStep: null, closedAt: expect.any(String) });
  expect(last.decisions[1].fields).toEqual(fields);
  const { data } = await read(as.employee, "/me/notifications?limit=2");
  expect(data).toMatchObject([{ params: { status: "approved" } }, { params: { status: "step_approved" } }]);
});

test("the last approval changes what the request is about", async () => {
  const changes = { phone: "+963970000001", address: null };
  const filed = (await as.employee("POST /me/requests", { body: { type: "profile_change", data: { changes } } }))
    .answer;
  const { specific } = await read(as.hr, `/requests/${filed.id}/context`);
  expect(specific.changes.phone).toEqual({ before: expect.stringContaining("+963"), after: "+963970000001" });
  await send(as.hr, "/requests approve", filed);
  const employee = await read(as.hr, `/employees/${filed.subjectEmployeeId}`);
  expect(employee).toMatchObject({ mobile: "+963970000001", address: null });
});

test("nobody decides about themself: the head of the company does", async () => {
  const own = await file("letter", "hr");
  expect(own).toMatchObject({ steps: [{ usedFallback: true, assigneeKind: "user" }] });
  expect((await send(as.hr, "/requests approve", own)).code).toBe("REQUEST_STEP_NOT_ALLOWED");
  expect((await send(as.executive, "/requests approve", own)).status).toBe("approved");
});

test("whoever is the only one left approves alone, and says why", async () => {
  const filed = await file("termination", "hr", { variant: "mutual_agreement", by: "executive" });
  const first = await send(as.executive, "/requests approve", filed);
  expect(first.currentStep).toBe(2); // by somebody else, if there were anybody
  expect((await send(as.executive, "/requests approve", first)).code).toBe("REASON_REQUIRED");
  const last = await send(as.executive, "/requests approve", first, { reason: "ما في غيري" });
  expect(last).toMatchObject({ status: "approved", decisions: [{}, { reason: "ما في غيري" }] });
});

test("one approval counts for the same person's next step, unless that one asks for more", async () => {
  const question = await file("advance", "recruiter", { variant: "salary", data: money });
  const asked = await send(as.hr, "/requests approve", question);
  expect(asked).toMatchObject({ status: "pending", currentStep: 2 });
  const complete = await file("advance", "recruiter", { variant: "salary", data: money });
  expect(await send(as.hr, "/requests approve", complete, { fields })).toMatchObject({
    status: "approved",
    decisions: [{ autoClosed: false }, { autoClosed: true, stepNo: 2, fields }],
  });
});

test("a queue's item is taken by one, who alone decides it then", async () => {
  let request = await file("vacancy", "it", { variant: "new" });
  for (const name of ["executive", "hr"] as const) request = await send(as[name], "/requests approve", request);
  const item = (await itemOf(as.finance, request)) as Item;
  expect(item).toMatchObject({ kind: "step", claimedBy: null });
  expect(await itemOf(as.codes, request)).toEqual(item);

  const claimed = await send(as.codes, "/me/work-items claim", item);
  expect((await send(as.finance, "/me/work-items claim", item)).code).toBe("WORK_ITEM_ALREADY_CLAIMED");
  expect((await read(as.finance, `/requests/${request.id}/context`)).code).toBe("REQUEST_STEP_NOT_ALLOWED");
  expect((await send(as.finance, "/me/work-items release", claimed)).code).toBe("WORK_ITEM_INVALID_TRANSITION");
  await send(as.codes, "/me/work-items release", claimed);
  // The head of the company has approved it before, as the manager.
  const last = await send(as.finance, "/requests approve", request);
  expect(last).toMatchObject({ status: "approved", decisions: [{}, {}, {}, { autoClosed: true }] });
  expect(await read(as.finance, `/me/work-items/${item.id}`)).toMatchObject({ code: "WORK_ITEM_NOT_FOUND" });
  expect(await read(as.codes, `/me/work-items/${item.id}`)).toMatchObject({ resolution: "approved" });
});

test("what belongs to one person is not taken", async () => {
  const item = (await itemOf(as.manager, await file("overtime", "employee"))) as Item;
  expect((await send(as.manager, "/me/work-items claim", item)).code).toBe("WORK_ITEM_NOT_CLAIMABLE");
  expect((await send(as.manager, "/me/work-items done", item)).code).toBe("WORK_ITEM_INVALID_TRANSITION");
});

test("a task leaves the inbox when its holder says that it is done", async () => {
  const { id } = company.control({ workItem: { to: mail("employee"), closableByUser: true } }) as Read;
  const item = (await inbox(as.employee)).find((one) => one.id === id) as Item;
  expect(await send(as.employee, "/me/work-items done", item)).toMatchObject({ status: "done", resolution: "done" });
  expect((await inbox(as.employee)).some((one) => one.id === id)).toBe(false);
});

test("a returned request comes back to its employee, who sends it again to the same step", async () => {
  const filed = await file("document_update", "employee");
  expect((await send(as.hr, "/requests return", filed)).code).toBe("REASON_REQUIRED");
  expect((await read(as.employee, `/requests/${filed.id}`)).status).toBe("pending");
  const returned = await send(as.hr, "/requests return", filed, { reasonCode: "missing_info" });
  expect(await itemOf(as.employee, filed)).toMatchObject({
    sourceType: "request",
    sourceId: filed.id,
    requestId: null,
    requestType: null,
    titleKey: "inbox.request.returned",
  });
  expect((await send(as.manager, "/me/requests resubmit", returned)).code).toBe("FORBIDDEN");
  const again = await send(as.employee, "/me/requests resubmit", returned);
  expect(again).toMatchObject({ status: "pending", currentStep: 1 });
  expect(await itemOf(as.employee, filed)).toBeUndefined();
  expect((await send(as.hr, "/requests approve", again)).decisions).toHaveLength(2);
});

test("a withdrawn request leaves every inbox, and cannot be decided any more", async () => {
  const filed = await file("overtime", "employee");
  expect((await send(as.employee, "/me/requests withdraw", filed)).status).toBe("withdrawn");
  expect(await itemOf(as.manager, filed)).toBeUndefined();
  const late = await send(as.manager, "/requests approve", filed);
  expect(late.code).toBe("VERSION_MISMATCH");
  const { version } = await read(as.manager, `/requests/${filed.id}`);
  expect((await send(as.manager, "/requests approve", { ...filed, version })).code).toBe("REQUEST_INVALID_TRANSITION");
});

test("a question is answered, and the answer is its last comment", async () => {
  const [{ id: ticketCategoryId }] = (await read(as.employee, "/ticket-categories")).data;
  const data = { ticketCategoryId, subject: "بطاقة الدوام", body: "ضاعت بطاقتي" };
  const filed = (await as.employee("POST /me/requests", { body: { type: "ticket", data } })).answer;
  expect((await send(as.recruiter, "/requests approve", filed)).code).toBe("REQUEST_INVALID_TRANSITION");
  const answered = await send(as.recruiter, "/requests resolve", filed, { comment: "من الاستعلامات" });
  expect(answered).toMatchObject({ status: "completed", decisions: [{ decision: "done" }] });
  const { comments } = await read(as.employee, `/me/requests/${filed.id}`);
  expect(comments).toMatchObject([{ body: "من الاستعلامات", visibility: "requester" }]);
});

test("who is alone answers even their own question", async () => {
  const alone = openCompany({ company: "empty" });
  const hr = await alone.as("hr");
  const { id } = alone.control({ request: { type: "ticket", about: mail("hr") } }) as Read;
  const request = await read(hr, `/requests/${id}`);
  expect((await send(hr, "/requests resolve", request, { comment: "تمام" })).status).toBe("completed");
  // What is to be decided goes to whoever runs the company.
  const letter = alone.control({ request: { type: "letter", about: mail("hr") } }) as Read;
  expect(await itemOf(await alone.as("admin"), letter)).toMatchObject({ titleKey: "inbox.letter.decide" });
});

test("deciding many at once tells for each how it went", async () => {
  const [one, other] = [
    await file("overtime", "employee"),
    await file("advance", "employee", { variant: "salary", data: money }),
  ];
  const atHr = await send(as.manager, "/requests approve", other);
  const mixed = [one, { ...one, version: 99 }, atHr].map(({ id, version }) => ({ requestId: id, version }));
  const decide = async (call: Call, body: object) =>
    (await call("POST /requests/bulk-decide", { body })).answer.data.map(
      ({ outcome, code }: { outcome: string; code?: string }) => code ?? outcome,
    );
  expect(await decide(as.manager, { items: mixed, decision: "approve" })).toEqual([
    "decided",
    "VERSION_MISMATCH",
    "REQUEST_STEP_NOT_ALLOWED",
  ]);
  const items = mixed.slice(2);
  expect(await decide(as.hr, { items, decision: "approve" })).toEqual(["REQUEST_DECISION_FIELDS_REQUIRED"]);
  expect(await decide(as.hr, { items, decision: "reject", reasonCode: "policy" })).toEqual(["decided"]);
});

test("what is internal stays between those who decide", async () => {
  const filed = await file("letter", "employee");
  const say = (call: Call, body: string, visibility: string) =>
    call(`POST /requests/${filed.id}/comments`, { body: { body, visibility } });
  await say(as.hr, "راتبو تغيّر هالشهر", "internal");
  await say(as.hr, "لمين الكتاب؟", "requester");
  expect((await say(as.employee, "سر", "internal")).answer.code).toBe("FORBIDDEN");
  await as.employee(`POST /me/requests/${filed.id}/comments`, { body: { body: "للبنك" } });
  const bodies = async (call: Call) =>
    (await read(call, `/requests/${filed.id}`)).comments.map(({ body }: { body: string }) => body);
  expect(await bodies(as.employee)).toEqual(["لمين الكتاب؟", "للبنك"]);
  expect(await bodies(as.hr)).toEqual(["راتبو تغيّر هالشهر", "لمين الكتاب؟", "للبنك"]);
  const { data } = await read(as.employee, "/me/notifications?limit=1");
  expect(data).toMatchObject([{ kind: "request.commented", params: { actorName: { en: "Rana Halabi" } } }]);
});

test("what was filed against somebody is kept from them until it is decided", async () => {
  const filed = await file("disciplinary_action", "employee", { variant: "written_notice", by: "manager" });
  const own = async () => (await read(as.employee, "/me/requests?limit=100")).data.map(({ id }: Read) => id);
  expect(await own()).not.toContain(filed.id);
  expect((await read(as.employee, `/me/requests/${filed.id}`)).code).toBe("REQUEST_NOT_FOUND");
  await send(as.hr, "/requests approve", filed, { fields: { penaltyId: crypto.randomUUID() } });
  expect(await own()).toContain(filed.id);
});

test("a request is read by its people and by whoever has or had a step of it, and by nobody else", async () => {
  const filed = await file("mission", "it", {
    variant: "domestic",
    data: { fromDate: "2027-01-03", toDate: "2027-01-04" },
  });
  const code = async (call: Call) => (await read(call, `/me/requests/${filed.id}`)).code;
  expect(await code(as.recruiter)).toBe("REQUEST_NOT_FOUND");
  expect(await code(as.executive)).toBeUndefined(); // without the right to read requests
  await send(as.executive, "/requests approve", filed);
  expect(await code(as.executive)).toBeUndefined();
});

test("HR files for an employee and approves at once, or nothing is filed", async () => {
  const { employeeId } = (await read(as.employee, "/me")).user;
  const body = { type: "advance", subjectEmployeeId: employeeId, data: money, approveNow: true };
  const count = async () => (await read(as.hr, "/requests?type=advance&limit=100")).data.length;
  const before = await count();
  expect((await as.employee("POST /requests", { body })).answer.code).toBe("REQUEST_STEP_NOT_ALLOWED");
  expect(await count()).toBe(before);
  const { answer } = await as.hr("POST /requests", { body: { ...body, reasonCode: "paper_request" } });
  expect(answer).toMatchObject({ onBehalf: true, currentStep: 2, decisions: [{ onBehalf: true }] });
});

test("every inbox counts what it lists, and groups what can be decided together", async () => {
  for (const name of people) {
    const call = as[name];
    const counts = await read(call, "/me/work-items/counts");
    const items = await inbox(call);
    expect(counts.info + counts.action + counts.urgent, name).toBe(items.length);
    for (const { requestType, count } of (await read(call, "/me/work-items/groups")).data) {
      const { data } = await read(call, `/requests?type=${requestType}&awaitingMe=true&status=pending&limit=100`);
      const taken = items.filter(
        (item) => "claimedBy" in item && item.claimedBy && item.titleKey.includes(requestType),
      );
      const toDecide = data.filter(({ steps }: Shown) =>
        steps.some(({ status, action }) => status === "active" && action === "decide"),
      );
      expect(toDecide.length + taken.length, `${name} ${requestType}`).toBe(count);
    }
  }
});

test("a step that nobody decides in time reaches the manager's manager, who may decide it", async () => {
  const late = openCompany();
  const { id } = late.control({ request: { type: "overtime", about: mail("authenticator") } }) as Read;
  const { dueAt } = (await read(await late.as("finance"), `/requests/${id}`)).steps[0];
  /** Both of them some days after the time limit, each signed in anew. */
  async function after(days: number) {
    late.control({ clock: new Date(Date.parse(dueAt) + days * 86_400_000).toISOString() });
    const [finance, executive] = [await late.as("finance"), await late.as("executive")];
    const items = [finance, executive].map(async (call) => (await inbox(call)).find((item) => item.requestId === id));
    return { finance, executive, items: await Promise.all(items) };
  }
  const told = async (call: Call, kind: string) =>
    (await read(call, "/me/notifications?limit=50")).data
      .filter(
        (one: { kind: string; params: { subjectName?: { en: string } } }) =>
          one.kind === kind && one.params.subjectName?.en === "Ghassan Nahhas",
      )
      .map(({ createdAt }: { createdAt: string }) => createdAt);

  expect((await after(-0.1)).items).toMatchObject([{ overdue: false, escalationLevel: 0 }, undefined]);

  const { finance, executive, items } = await after(0.1);
  expect(items).toMatchObject([
    { kind: "step", overdue: true, escalationLevel: 1 },
    { kind: "escalation", titleKey: "inbox.overtime.escalated" },
  ]);
  expect(await told(finance, "workItem.overdue")).toEqual([dueAt]);
  expect(await told(executive, "workItem.escalated")).toEqual([dueAt]);

  const later = await after(9);
  expect(later.items[1]).toMatchObject({ escalationLevel: expect.toSatisfy((level: number) => level > 1) });
  expect(await told(later.executive, "workItem.escalated")).toHaveLength(1); // the first one is still unread

  const request = await read(later.executive, `/requests/${id}`);
  const decided = await send(later.executive, "/requests approve", request);
  expect(decided).toMatchObject({ status: "approved", decisions: [{ onBehalf: true }] });
  const item = await read(later.finance, `/me/work-items/${items[0]?.id}`);
  expect(item).toMatchObject({ status: "done", resolution: "resolved_elsewhere" });
});

test("open pages hear of every change", async () => {
  const server = createDemoServer({ as: mail("it") });
  const { body } = await server.fetch(new Request("http://demo/api/v1/events/stream"));
  server.control({ request: { type: "letter", about: mail("it") } });
  const reader = (body as ReadableStream<Uint8Array>).getReader();
  let heard = "";
  while (!/"notifications\./.test(heard)) heard += new TextDecoder().decode((await reader.read()).value);
  expect(heard).toContain('{"type":"requests.');
});
