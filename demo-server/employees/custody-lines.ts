import type * as v from "valibot";
import {
  CustodyAssignment,
  type custodyAckChannels,
  custodyDeductReasons,
  custodyWaiveReasons,
} from "../../src/contracts/custody";
import {
  CustodyFormQuery,
  CustodyIssueBody,
  custodyActionBodies,
  custodyListFilters,
} from "../../src/contracts/custody-bodies";
import { pageOf } from "../../src/contracts/values";
import type { Ground } from "../company";
import type { Asker } from "../core/access";
import { money } from "../core/money";
import { takePage } from "../core/paging";
import { Refusal, wrongField } from "../core/refusal";
import type { Route } from "../core/server";
import { expectItem, isOpen, keepsItem, piecesLeft } from "./custody";
import { printCustodyForm } from "./custody-form";
import type { StoredLine } from "./papers";

type Bodies = { [Action in keyof typeof custodyActionBodies]: v.InferOutput<(typeof custodyActionBodies)[Action]> };
type Command<Action extends keyof Bodies> = (
  company: Ground,
  asker: Asker,
  id: string,
  version: number,
  body: Bodies[Action],
) => StoredLine;

const blank = {
  acknowledgedAt: null,
  acknowledgedVia: null,
  signedIssueFileId: null,
  signedReturnFileId: null,
  returnedAt: null,
  returnedTo: null,
  conditionAtReturn: null,
  returnConfirmedAt: null,
  transferredFromId: null,
  settlement: null,
  settlementAmount: null,
  closedAt: null,
  note: null,
};

/** How a line is told in the history of its employee. */
function about({ custodyItems }: Ground, asker: Asker, itemId: string) {
  const { nameAr, nameEn } = custodyItems.get(itemId);
  return { by: asker, entityType: "custodyAssignment", beside: { itemNameAr: nameAr, itemNameEn: nameEn } };
}

function receiver({ employees }: Ground, field: string, id: string) {
  const employee = employees.peek(id);
  if (!employee) throw wrongField(field, "INVALID_VALUE");
  if (employee.status === "archived") throw new Refusal("EMPLOYEE_ARCHIVED");
}

export function issueItem(
  company: Ground,
  asker: Asker,
  itemId: string,
  version: number,
  { employeeId, quantity, condition, note }: v.InferOutput<typeof CustodyIssueBody>,
) {
  const { custodyItems, custodyLines, clock, audit } = company;
  const item = expectItem(company, asker, itemId, version);
  receiver(company, "employeeId", employeeId);
  if (!keepsItem(company, asker, item, employeeId)) throw new Refusal("FORBIDDEN");
  if (quantity > piecesLeft(company, item)) throw new Refusal("CUSTODY_QUANTITY_EXCEEDED");
  return audit("custody.item.issued", {
    ...about(company, asker, itemId),
    body: { reason: note },
    change: () => {
      custodyItems.set(itemId, { condition }); // who else has read it must read it again
      return custodyLines.add({
        ...blank,
        itemId,
        employeeId,
        quantity,
        note: note ?? null,
        status: "pending_ack",
        issuedAt: clock.now(),
        issuedBy: asker.user.id,
        conditionAtIssue: condition,
      });
    },
  });
}

/** A line that the asker may move on, in one of the states that the command is for. */
function expectLine(company: Ground, asker: Asker, id: string, version: number, from: StoredLine["status"][]) {
  const { custodyLines, custodyItems } = company;
  const { itemId, employeeId } = custodyLines.get(id);
  if (!keepsItem(company, asker, custodyItems.get(itemId), employeeId)) throw new Refusal("FORBIDDEN");
  const line = custodyLines.expect(id, version);
  if (!from.includes(line.status)) throw new Refusal("CUSTODY_INVALID_TRANSITION");
  return line;
}

function acknowledge(
  company: Ground,
  asker: Asker,
  before: StoredLine,
  acknowledgedVia: (typeof custodyAckChannels)[number],
  signedIssueFileId: string | null = null,
) {
  const { custodyLines, files, clock, audit } = company;
  return audit("custody.item.acknowledged", {
    ...about(company, asker, before.itemId),
    before,
    change: () => {
      if (signedIssueFileId) files.attach([signedIssueFileId], "custody_form", before.id, asker.user.id);
      const acknowledgedAt = clock.now();
      return custodyLines.set(before.id, { status: "held", acknowledgedAt, acknowledgedVia, signedIssueFileId });
    },
  });
}

export const acknowledgeOnPaper: Command<"acknowledge-paper"> = (company, asker, id, version, { signedFileId }) =>
  acknowledge(company, asker, expectLine(company, asker, id, version, ["pending_ack"]), "paper", signedFileId);

export const returnItem: Command<"return"> = (company, asker, id, version, body) => {
  const { custodyItems, custodyLines, files, clock, audit } = company;
  const before = expectLine(company, asker, id, version, ["pending_ack", "held"]);
  const { condition, signedFileId = null } = body;
  return audit("custody.item.returned", {
    ...about(company, asker, before.itemId),
    body,
    before,
    change: () => {
      if (signedFileId) files.attach([signedFileId], "custody_form", id, asker.user.id);
      custodyItems.set(before.itemId, { condition });
      const now = clock.now();
      return custodyLines.set(id, {
        status: "returned",
        returnedAt: now,
        returnedTo: asker.user.id,
        conditionAtReturn: condition,
        signedReturnFileId: signedFileId,
        closedAt: now,
      });
    },
  });
};

/** Answers the new line, in which the colleague has it. */
export const transferItem: Command<"transfer"> = (company, asker, id, version, { toEmployeeId, ...body }) => {
  const { custodyItems, custodyLines, clock, audit } = company;
  const before = expectLine(company, asker, id, version, ["pending_ack", "held"]);
  if (toEmployeeId === before.employeeId) throw wrongField("toEmployeeId", "INVALID_VALUE");
  receiver(company, "toEmployeeId", toEmployeeId);
  const { itemId, quantity } = before;
  const now = clock.now();
  return company.atomically(() => {
    audit("custody.item.transferred", {
      ...about(company, asker, itemId),
      body,
      before,
      change: () => custodyLines.set(id, { status: "transferred", closedAt: now }),
    });
    return audit("custody.item.issued", {
      ...about(company, asker, itemId),
      change: () =>
        custodyLines.add({
          ...blank,
          itemId,
          employeeId: toEmployeeId,
          quantity,
          status: "pending_ack",
          issuedAt: now,
          issuedBy: asker.user.id,
          conditionAtIssue: custodyItems.set(itemId, {}).condition,
          transferredFromId: id,
        }),
    });
  });
};

export const loseItem: Command<"lost"> = (company, asker, id, version, body) => {
  const { custodyItems, custodyLines, audit } = company;
  const before = expectLine(company, asker, id, version, ["held"]);
  return audit("custody.item.lost", {
    ...about(company, asker, before.itemId),
    body,
    before,
    change: () => {
      custodyItems.set(before.itemId, {});
      return custodyLines.set(id, { status: "lost" });
    },
  });
};

/** Ends a loss. The company no longer owns what was lost. */
export const settleItem: Command<"settle"> = (company, asker, id, version, body) => {
  const { custodyItems, custodyLines, clock, audit } = company;
  const before = expectLine(company, asker, id, version, ["lost"]);
  const { kind, amount, currency } = body;
  if (kind === "waived") asker.demand("custody.waive", before.employeeId);
  for (const [field, value] of Object.entries({ amount, currency }))
    if ((kind === "deducted") !== (value !== undefined))
      throw wrongField(field, kind === "deducted" ? "REQUIRED" : "INVALID_VALUE");
  if (amount && !/^[^-]*[1-9]/.test(amount)) throw wrongField("amount", "TOO_SMALL");
  const codes: readonly string[] = kind === "deducted" ? custodyDeductReasons : custodyWaiveReasons;
  if (body.reasonCode && !codes.includes(body.reasonCode)) throw wrongField("reasonCode", "INVALID_VALUE");
  return audit("custody.item.settled", {
    ...about(company, asker, before.itemId),
    body,
    before,
    change: () => {
      const now = clock.now();
      const quantityTotal = custodyItems.get(before.itemId).quantityTotal - before.quantity;
      custodyItems.set(before.itemId, quantityTotal ? { quantityTotal } : { archivedAt: now });
      return custodyLines.set(id, {
        status: "settled",
        settlement: kind,
        settlementAmount: amount && currency ? money(amount, currency) : null,
        closedAt: now,
      });
    },
  });
};

/** What only the employee can say of their own line. */
function ownLine({ custodyLines }: Ground, asker: Asker, id: string, version: number) {
  const line = custodyLines.get(id);
  if (line.employeeId !== asker.employeeId) throw new Refusal("NOT_FOUND");
  return custodyLines.expect(id, version);
}

export function acknowledgeOwn(company: Ground, asker: Asker, id: string, version: number) {
  const before = ownLine(company, asker, id, version);
  if (before.status !== "pending_ack") throw new Refusal("CUSTODY_INVALID_TRANSITION");
  return acknowledge(company, asker, before, "app");
}

export function confirmOwnReturn(company: Ground, asker: Asker, id: string, version: number) {
  const { custodyLines, clock, audit } = company;
  const before = ownLine(company, asker, id, version);
  if (before.status !== "returned" || before.returnConfirmedAt) throw new Refusal("CUSTODY_INVALID_TRANSITION");
  return audit("custody.item.acknowledged", {
    ...about(company, asker, before.itemId),
    before,
    change: () => custodyLines.set(id, { returnConfirmedAt: clock.now() }),
  });
}

export function custodyLineRoutes(route: Route, company: Ground) {
  const { custodyItems, custodyLines, files } = company;

  const mayRead = (asker: Asker, { employeeId, itemId }: StoredLine) =>
    asker.may("custody.read", employeeId) || keepsItem(company, asker, custodyItems.get(itemId), employeeId);
  files.letRead("custody_form", (asker, { attachedTo }) => {
    const line = custodyLines.peek(attachedTo);
    return line !== undefined && mayRead(asker, line);
  });

  function lineFor(asker: Asker, { note, settlementAmount, ...line }: StoredLine): CustodyAssignment {
    const { categoryId, nameAr, nameEn, tracking, serialNumber } = custodyItems.get(line.itemId);
    const seesAmount =
      asker.employeeId === line.employeeId || keepsItem(company, asker, { categoryId }, line.employeeId);
    return {
      ...line,
      ...(seesAmount && { settlementAmount }),
      item: { categoryId, nameAr, nameEn, tracking, serialNumber },
    };
  }
  const linesFor = (asker: Asker, lines: StoredLine[], query: { limit: number; cursor?: string }) => {
    const { data, nextCursor } = takePage(lines.reverse(), query);
    return { data: data.map((line) => lineFor(asker, line)), nextCursor };
  };
  const isWanted = (line: StoredLine, status: "open" | "closed" | undefined) =>
    !status || isOpen(line) === (status === "open");

  route("POST /custody/items/:id/issue", {
    body: CustodyIssueBody,
    answer: CustodyAssignment,
    handle: ({ asker, params, body, ifMatch }) => lineFor(asker, issueItem(company, asker, params.id, ifMatch, body)),
  });

  route("GET /custody/assignments", {
    query: custodyListFilters.assignments,
    answer: pageOf(CustodyAssignment),
    handle: ({ asker, query: { employeeId, itemId, status, ...page } }) => {
      const found = custodyLines.where(
        (line) =>
          (!employeeId || line.employeeId === employeeId) &&
          (!itemId || line.itemId === itemId) &&
          isWanted(line, status) &&
          mayRead(asker, line),
      );
      return linesFor(asker, found, page);
    },
  });

  function action<Action extends keyof Bodies>(name: Action, command: Command<Action>) {
    route(`POST /custody/assignments/:id/${name}`, {
      body: custodyActionBodies[name] as unknown as v.GenericSchema<unknown, Bodies[Action]>,
      answer: CustodyAssignment,
      handle: ({ asker, params, body, ifMatch }) => lineFor(asker, command(company, asker, params.id, ifMatch, body)),
    });
  }
  action("acknowledge-paper", acknowledgeOnPaper);
  action("transfer", transferItem);
  action("return", returnItem);
  action("lost", loseItem);
  action("settle", settleItem);

  for (const kind of ["issue", "return"] as const)
    route(`GET /custody/assignments/:id/${kind}-form`, {
      query: CustodyFormQuery,
      handle: ({ asker, params, query }) => {
        const line = custodyLines.get(params.id);
        if (!mayRead(asker, line)) throw new Refusal("NOT_FOUND");
        return printCustodyForm(company, line, kind, query.lang);
      },
    });

  route("GET /me/custody", {
    needs: "custody.read",
    query: custodyListFilters.mine,
    answer: pageOf(CustodyAssignment),
    handle: ({ asker, query: { status, ...page } }) =>
      linesFor(
        asker,
        custodyLines.where((line) => line.employeeId === asker.employeeId && isWanted(line, status)),
        page,
      ),
  });

  for (const [name, command] of [
    ["acknowledge", acknowledgeOwn],
    ["confirm-return", confirmOwnReturn],
  ] as const)
    route(`POST /me/custody/:id/${name}`, {
      needs: "custody.acknowledge",
      answer: CustodyAssignment,
      handle: ({ asker, params, ifMatch }) => lineFor(asker, command(company, asker, params.id, ifMatch)),
    });
}
