import { beforeAll, expect, test } from "vitest";
import { openCompany } from "../visit";

type Call = Awaited<ReturnType<ReturnType<typeof openCompany>["as"]>>;
type Versioned = { id: string; version: number };
let admin: Call;
let employee: Call;
let it: Call;
let ids: { employee: string; manager: string; category: string };

const at = ({ version }: Versioned) => ({ "If-Match": `"${version}"` });
const me = async (call: Call) => (await call("GET /me")).answer;

beforeAll(async () => {
  const company = openCompany();
  [admin, employee, it] = [await company.as("admin"), await company.as("employee"), await company.as("it")];
  const custodianUserId = (await me(it)).user.id;
  const { answer: category } = await admin("POST /custody/categories", { body: { nameAr: "تجربة", custodianUserId } });
  ids = {
    employee: (await me(employee)).user.employeeId,
    manager: (await me(await company.as("manager"))).user.employeeId,
    category: category.id,
  };
});

const newItem = async (more: object = {}) => {
  const body = { categoryId: ids.category, nameAr: "حاسوب", tracking: "unique", condition: "new", ...more };
  return (await admin("POST /custody/items", { body })).answer;
};
const itemNow = async ({ id }: Versioned) =>
  (await admin("GET /custody/items?includeArchived=true&limit=100")).answer.data.find(
    (item: Versioned) => item.id === id,
  );
const issue = async (call: Call, item: Versioned, more: object = {}) =>
  (
    await call(`POST /custody/items/${item.id}/issue`, {
      body: { employeeId: ids.employee, condition: "new", ...more },
      headers: at(await itemNow(item)),
    })
  ).answer;
const act = async (call: Call, line: Versioned, action: string, body: object = {}) =>
  (await call(`POST /custody/assignments/${line.id}/${action}`, { body, headers: at(line) })).answer;
const actOnOwn = async (line: Versioned, action: string) =>
  (await employee(`POST /me/custody/${line.id}/${action}`, { headers: at(line) })).answer;

test("a thing is handed over, confirmed, taken back, and free again", async () => {
  const item = await newItem();
  const line = await issue(admin, item);
  expect(line).toMatchObject({ status: "pending_ack", item: { nameAr: "حاسوب" } });
  expect(await itemNow(item)).toMatchObject({ quantityAvailable: 0, holders: [{ assignmentId: line.id }] });
  expect((await issue(admin, item)).code).toBe("CUSTODY_QUANTITY_EXCEEDED");
  expect((await act(admin, line, "lost", { reasonCode: "lost" })).code).toBe("CUSTODY_INVALID_TRANSITION");

  const held = await actOnOwn(line, "acknowledge");
  expect(held).toMatchObject({ status: "held", acknowledgedVia: "app" });
  const returned = await act(admin, held, "return", { condition: "needs_repair" });
  expect((await actOnOwn(returned, "confirm-return")).returnConfirmedAt).not.toBeNull();
  expect(await itemNow(item)).toMatchObject({ quantityAvailable: 1, holders: [], condition: "needs_repair" });
  const archive = await admin(`POST /custody/items/${item.id}/archive`, { headers: at(await itemNow(item)) });
  expect(archive.answer.archivedAt).not.toBeNull();
});

test("a stock is shared, and what is lost and settled is no longer the company's", async () => {
  const item = await newItem({
    tracking: "quantity",
    quantityTotal: 5,
    estimatedValue: { amount: "3", currency: "USD" },
  });
  expect((await issue(admin, item, { quantity: 6 })).code).toBe("CUSTODY_QUANTITY_EXCEEDED");
  const held = await actOnOwn(await issue(admin, item, { quantity: 2 }), "acknowledge");
  const passedOn = await act(admin, held, "transfer", { toEmployeeId: ids.manager, reasonCode: "team_change" });
  expect(passedOn).toMatchObject({ employeeId: ids.manager, quantity: 2, transferredFromId: held.id });

  const mine = await actOnOwn(await issue(admin, item), "acknowledge");
  const lost = await act(admin, mine, "lost", { reasonCode: "stolen" });
  const settle = (body: object) => act(admin, lost, "settle", { kind: "deducted", reasonCode: "lost", ...body });
  expect((await settle({})).details).toMatchObject([{ field: "amount", code: "REQUIRED" }]);
  expect((await settle({ amount: "0", currency: "USD" })).details).toMatchObject([{ code: "TOO_SMALL" }]);
  expect((await settle({ amount: "3", currency: "USD", reasonCode: "normal_wear" })).code).toBe("VALIDATION_FAILED");
  expect(await settle({ amount: "3", currency: "USD" })).toMatchObject({
    status: "settled",
    settlementAmount: { amount: "3.0000", currency: "USD" },
  });
  expect(await itemNow(item)).toMatchObject({ quantityTotal: 4, quantityAvailable: 2 });
});

test("a custodian keeps one category, sees no values and waives nothing", async () => {
  const item = await newItem({ estimatedValue: { amount: "900", currency: "USD" } });
  const other = (await admin("POST /custody/categories", { body: { nameAr: "سيارات" } })).answer;
  const car = await newItem({ categoryId: other.id });
  expect((await me(it)).custodianCategoryIds).toContain(ids.category);

  const seen = (await it("GET /custody/items?limit=100")).answer.data.find(({ id }: Versioned) => id === item.id);
  expect(seen).not.toHaveProperty("estimatedValue");
  expect((await issue(it, car)).code).toBe("FORBIDDEN");
  const lost = await act(it, await actOnOwn(await issue(it, item), "acknowledge"), "lost", { reasonCode: "lost" });
  const waiver = { kind: "waived", reasonCode: "normal_wear" };
  expect((await act(it, lost, "settle", waiver)).code).toBe("FORBIDDEN");
  expect((await act(admin, lost, "settle", waiver)).settlement).toBe("waived");

  expect((await employee("GET /custody/items")).answer.code).toBe("FORBIDDEN");
  expect((await employee(`GET /custody/assignments?employeeId=${ids.manager}`)).answer.data).toEqual([]);
});

test("the form to sign names who gets what, as text", async () => {
  const line = await issue(admin, await newItem({ nameEn: "<b>Laptop</b>", serialNumber: "AB-12" }));
  const { answer, headers } = await employee(`GET /custody/assignments/${line.id}/issue-form?lang=en`);
  expect(headers.get("Content-Type")).toContain("text/html");
  for (const text of ["Samer Deeb", "&lt;b&gt;Laptop", "AB-12", 'dir="ltr"']) expect(answer).toContain(text);
  expect((await newItem({ serialNumber: "AB-12" })).code).toBe("CUSTODY_SERIAL_TAKEN");
});
