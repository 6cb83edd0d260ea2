import type { Ground } from "../company";
import { scan } from "../core/paper";
import { createItem } from "./custody";
import {
  acknowledgeOnPaper,
  acknowledgeOwn,
  confirmOwnReturn,
  issueItem,
  loseItem,
  returnItem,
  settleItem,
  transferItem,
} from "./custody-lines";
import { custody } from "./paper-seed";

/** What became of a thing, and how many days ago. */
type Story = {
  /** Who got it, by place. */
  to: number;
  what: string;
  issued: number;
  pieces?: number;
  note?: string;
  confirmed?: number;
  returned?: number;
  returnConfirmed?: number;
  passedOn?: [daysAgo: number, to: number];
  lost?: number;
  deducted?: [daysAgo: number, dollars: string];
  waived?: number;
};

const stories: Story[] = [
  { to: 23, what: "Laptop", issued: 320, confirmed: 319, note: "مع الشاحن والحقيبة" },
  { to: 23, what: "Phone", issued: 2 },
  { to: 23, what: "Phone", issued: 290, confirmed: 289, returned: 3 },
  { to: 22, what: "Laptop", issued: 400, confirmed: 399 },
  { to: 17, what: "Laptop", issued: 396, confirmed: 395 },
  { to: 5, what: "Laptop", issued: 390, confirmed: 388, returned: 120, returnConfirmed: 119 },
  { to: 26, what: "Laptop", issued: 210, confirmed: 209, passedOn: [60, 30] },
  { to: 44, what: "Phone", issued: 180, confirmed: 176, lost: 75, deducted: [70, "120"] },
  { to: 46, what: "Laptop", issued: 365, confirmed: 364, lost: 90, waived: 85 },
  { to: 123, what: "Delivery van", issued: 380, confirmed: 380 },
  { to: 125, what: "Delivery van", issued: 379, confirmed: 379 },
  { to: 101, what: "Power drill", issued: 340, confirmed: 339 }, // and then he left
  { to: 102, what: "Power drill", issued: 338, confirmed: 337 },
  { to: 104, what: "Power drill", issued: 200, confirmed: 199, lost: 9 },
  { to: 112, what: "Safety shoes", issued: 20, pieces: 1 },
  ...[60, 61, 64, 67, 69, 78, 109, 111].map((to) => ({
    to,
    what: "Safety shoes",
    issued: 150,
    confirmed: 149,
    pieces: 2,
  })),
  ...[59, 69, 78].map((to) => ({ to, what: "Work jacket", issued: 100, confirmed: 99, pieces: 1 })),
];

/** What the company has handed out: plans it for the company's past. */
export function planCustody(company: Ground) {
  const { diary, options, employees, users, files, custodyCategories, custodyItems, custodyLines } = company;
  if (options.company === "empty") return;
  const { plan } = diary;
  const hr = company.somebody("hr");
  const admin = company.somebody("admin");

  plan(405, () => {
    for (const { nameAr, nameEn, custodian, items } of Object.values(custody)) {
      const custodianUserId = users.find(({ email }) => email === `${custodian}@acme.example`)?.id ?? null;
      const { id: categoryId } = company.audit("custody.category.created", {
        by: hr,
        entityType: "custodyCategory",
        change: () => custodyCategories.add({ nameAr, nameEn, custodianUserId, archivedAt: null }),
      });
      for (const { value, ...item } of items) {
        const estimatedValue = { amount: value, currency: "USD" as const };
        const common = {
          categoryId,
          nameAr: item.nameAr,
          nameEn: item.nameEn,
          estimatedValue,
          condition: "new" as const,
        };
        if ("stock" in item) createItem(company, hr, { ...common, tracking: "quantity", quantityTotal: item.stock });
        else
          for (let number = 1; number <= item.pieces; number++)
            createItem(company, hr, { ...common, tracking: "unique", serialNumber: `${item.serial}${100 + number}` });
      }
    }
  });

  for (const { to, what, issued, pieces = 1, note, ...story } of stories) {
    const employeeId = employees.idAt(to);
    let line = "";
    /** The steps of the one line, each with the version that the last one has left. */
    const then = (daysAgo: number | undefined, act: (id: string, version: number) => void) => {
      if (daysAgo !== undefined) plan(daysAgo, () => act(line, custodyLines.get(line).version));
    };
    const employee = () => {
      const { email } = employees.get(employeeId);
      return email ? company.somebody(email.split("@")[0] ?? "") : null;
    };

    plan(issued, () => {
      const taken = new Set(custodyLines.where(({ closedAt }) => !closedAt).map(({ itemId }) => itemId));
      const item = custodyItems.find(
        ({ id, nameEn, tracking, archivedAt }) =>
          nameEn === what && !archivedAt && (tracking === "quantity" || !taken.has(id)),
      );
      if (!item) throw new Error(`No ${what} is left`);
      const body = { employeeId, quantity: pieces, condition: item.condition, note };
      line = issueItem(company, hr, item.id, item.version, body).id;
    });
    then(story.confirmed, (id, version) => {
      const own = employee();
      if (own) return acknowledgeOwn(company, own, id, version);
      const signedFileId = scan(files, hr, "custody_form", "محضر تسليم.pdf", `${what}, received`);
      return acknowledgeOnPaper(company, hr, id, version, { signedFileId });
    });
    then(story.returned, (id, version) => returnItem(company, hr, id, version, { condition: "used" }));
    then(story.returnConfirmed, (id, version) => confirmOwnReturn(company, employee() ?? hr, id, version));
    then(story.lost, (id, version) => loseItem(company, hr, id, version, { reasonCode: "lost" }));
    then(story.waived, (id, version) =>
      settleItem(company, admin, id, version, { kind: "waived", reasonCode: "force_majeure" }),
    );
    const [passedOn, colleague = 0] = story.passedOn ?? [];
    const toEmployeeId = employees.idAt(colleague);
    then(passedOn, (id, version) =>
      transferItem(company, hr, id, version, { toEmployeeId, reasonCode: "team_change" }),
    );
    const [deducted, amount] = story.deducted ?? [];
    then(deducted, (id, version) =>
      settleItem(company, hr, id, version, { kind: "deducted", amount, currency: "USD", reasonCode: "lost" }),
    );
  }
}
