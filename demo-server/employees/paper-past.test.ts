import { expect, test } from "vitest";
import { openCompany } from "../visit";

type Row = Record<string, string | null>;
const company = openCompany();

async function all(path: string) {
  const hr = await company.as("hr");
  const found: Row[] = [];
  let cursor: string | null = "";
  while (cursor !== null) {
    const query: string = `${path.includes("?") ? "&" : "?"}limit=100${cursor && `&cursor=${cursor}`}`;
    const { data, nextCursor } = (await hr(`GET ${path}${query}`)).answer;
    found.push(...data);
    cursor = nextCursor;
  }
  return found;
}

test.each([
  ["/payment-accounts", "closed confirmed not_requested opened requested"],
  ["/custody/assignments", "held lost pending_ack returned settled transferred"],
  ["/probation-reviews", "confirmed extended not_confirmed pending"],
])("the demo company has %s in every state", async (path, states) => {
  const found = new Set((await all(path)).map(({ status }) => status));
  expect([...found].sort().join(" ")).toBe(states);
});

test("contracts are signed, voided and left unsigned, and somebody left with a thing", async () => {
  const people = await all("/employees?status=active,archived");
  const contracts = await Promise.all(people.map(({ id }) => all(`/employees/${id}/employment-contracts`)));
  const stateOf = ({ voidedAt, signedOn }: Row) => (voidedAt ? "voided" : signedOn ? "signed" : "unsigned");
  expect(new Set(contracts.flat().map(stateOf))).toEqual(new Set(["signed", "voided", "unsigned"]));

  const left = people.filter(({ status }) => status === "archived").map(({ id }) => id);
  const open = await all("/custody/assignments?status=open");
  expect(open.filter(({ employeeId }) => left.includes(employeeId ?? ""))).toHaveLength(1);
});
