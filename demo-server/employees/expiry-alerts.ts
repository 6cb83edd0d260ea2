import { ReasonInput } from "../../src/contracts/body";
import { ExpiryAlert, ExpiryAlertList } from "../../src/contracts/expiry-alerts";
import { ExpiryAlertListQuery } from "../../src/contracts/expiry-alerts-bodies";
import { pageOf } from "../../src/contracts/values";
import type { Company, Ground } from "../company";
import type { Asker } from "../core/access";
import { addDays, dayOf } from "../core/clock";
import { takePage } from "../core/paging";
import { Refusal } from "../core/refusal";
import type { Route } from "../core/server";

type End = Pick<ExpiryAlert, "resolution" | "resolvedAt" | "resolvedBy">;
type Source = Pick<ExpiryAlert, "id" | "kind" | "employeeId" | "dueOn" | "windowStartsOn" | "updatedAt"> & End;

const open: End = { resolution: null, resolvedAt: null, resolvedBy: null };
const ended = (resolution: ExpiryAlert["resolution"], resolvedAt: string, resolvedBy: string | null = null): End => ({
  resolution,
  resolvedAt,
  resolvedBy,
});

/** How long a new employee's registration may stay undecided. */
const insuranceDays = 30;

/** What runs out in the employees' files, and what has taken its place since. */
function sourcesIn(company: Ground) {
  const { documentTypes, employeeDocuments, employees, employmentContracts, insurances, probationReviews } = company;
  const { setting } = company;
  const sources: Source[] = [];

  const documents = employeeDocuments.where(({ status, archivedAt }) => status === "active" && !archivedAt);
  for (const { id, employeeId, documentTypeId, expiresOn: dueOn, updatedAt } of documents) {
    if (!dueOn) continue;
    const newer = documents.find(
      (other) =>
        other.employeeId === employeeId && other.documentTypeId === documentTypeId && (other.expiresOn ?? "9") > dueOn,
    );
    const days = documentTypes.get(documentTypeId).expiryWarningDays ?? setting("documentExpiryWarningDays");
    const end = newer ? ended("renewed", newer.createdAt) : open;
    sources.push({ id, kind: "document", employeeId, dueOn, windowStartsOn: addDays(dueOn, -days), updatedAt, ...end });
  }

  const contracts = employmentContracts.where(({ voidedAt }) => !voidedAt);
  for (const { id, employeeId, startDate, endDate: dueOn, updatedAt } of contracts) {
    if (!dueOn) continue;
    const next = contracts.find((other) => other.employeeId === employeeId && other.startDate > startDate);
    const windowStartsOn = addDays(dueOn, -setting("contractExpiryWarningDays"));
    const end = next ? ended("renewed", next.createdAt) : open;
    sources.push({ id, kind: "contract", employeeId, dueOn, windowStartsOn, updatedAt, ...end });
  }

  for (const review of probationReviews.all()) {
    const { id, employeeId, probationEndDate, dueOn: windowStartsOn, status, updatedAt, decidedBy } = review;
    const end = status === "pending" ? open : ended("decided", updatedAt, decidedBy);
    sources.push({ id, kind: "probation", employeeId, dueOn: probationEndDate, windowStartsOn, updatedAt, ...end });
  }

  for (const { id, hireDate, updatedAt } of employees.where(({ status }) => status === "active"))
    if (!insurances.inForce(id))
      sources.push({
        id,
        kind: "insurance",
        employeeId: id,
        dueOn: addDays(hireDate, insuranceDays),
        windowStartsOn: hireDate,
        updatedAt,
        ...open,
      });
  return sources;
}

/** An alert of a day: it goes by the id of what it is about. */
function alertOn(today: string, source: Source): ExpiryAlert {
  const { id, dueOn, windowStartsOn, resolvedAt } = source;
  const until = resolvedAt ? dayOf(resolvedAt) : today;
  const half = addDays(dueOn, Math.round((Date.parse(windowStartsOn) - Date.parse(dueOn)) / 86_400_000 / 2));
  const touches = { start: windowStartsOn, mid: half, due: dueOn };
  const [lastTouch, lastTouchedOn] = (Object.entries(touches) as [keyof typeof touches, string][])
    .filter(([, day]) => day <= until)
    .at(-1) ?? [null, null];
  return {
    ...source,
    sourceId: id,
    status: resolvedAt ? "resolved" : today > dueOn ? "expired" : today >= half ? "near" : "upcoming",
    lastTouch,
    lastTouchedOn,
    version: resolvedAt ? 2 : 1,
  };
}

export function expiryAlertRoutes(route: Route, company: Company) {
  const { audit, clock, employees, expiryDismissals, inbox } = company;

  /** Those that somebody has been told of. What is still open comes first, the nearest day before the others. */
  const alerts = () =>
    sourcesIn(company)
      .map((source) => {
        const by = source.resolvedAt ? undefined : expiryDismissals.find(({ sourceId }) => sourceId === source.id);
        return by ? { ...source, ...ended("not_needed", by.createdAt, by.userId) } : source;
      })
      .filter(({ windowStartsOn, resolvedAt }) => windowStartsOn <= (resolvedAt ? dayOf(resolvedAt) : clock.today()))
      .filter(({ employeeId }) => employees.get(employeeId).employmentState !== "archived")
      .map((source) => alertOn(clock.today(), source))
      .sort((one, other) => orderOf(one).localeCompare(orderOf(other)));
  const orderOf = ({ status, dueOn }: ExpiryAlert) => `${status === "resolved" ? 1 : 0} ${dueOn}`;

  const find = (asker: Asker, id: string) => {
    const alert = alerts().find((one) => one.id === id);
    if (!alert || !(alert.employeeId === asker.employeeId || asker.may("expiryAlert.read", alert.employeeId)))
      throw new Refusal("EXPIRY_ALERT_NOT_FOUND");
    return alert;
  };

  route("GET /expiry-alerts", {
    needs: "expiryAlert.read",
    query: ExpiryAlertListQuery,
    answer: pageOf(ExpiryAlert),
    handle: ({ asker, query: { status, kind, employeeId, dueFrom = "", dueTo = "9", ...page } }) => {
      const found = alerts().filter(
        (alert) =>
          asker.may("expiryAlert.read", alert.employeeId) &&
          (!status || alert.status === status) &&
          (!kind || alert.kind === kind) &&
          (!employeeId || alert.employeeId === employeeId) &&
          alert.dueOn >= dueFrom &&
          alert.dueOn <= dueTo,
      );
      return takePage(found, page);
    },
  });

  route("GET /me/expiry-alerts", {
    answer: ExpiryAlertList,
    handle: ({ asker }) => ({ data: alerts().filter(({ employeeId }) => employeeId === asker.employeeId) }),
  });

  route("GET /expiry-alerts/:id", {
    answer: ExpiryAlert,
    handle: ({ asker, params }) => find(asker, params.id),
  });

  route("POST /expiry-alerts/:id/resolve", {
    needs: "expiryAlert.resolve",
    body: ReasonInput,
    answer: ExpiryAlert,
    handle: ({ asker, params, ifMatch, body }) => {
      const before = find(asker, params.id);
      asker.demand("expiryAlert.resolve", before.employeeId);
      if (before.status === "resolved") throw new Refusal("EXPIRY_ALERT_RESOLVED");
      if (ifMatch !== before.version) throw new Refusal("VERSION_MISMATCH");
      return audit("documents.expiryAlert.resolved", {
        by: asker,
        body,
        before,
        change: () => {
          expiryDismissals.add({ sourceId: before.id, userId: asker.user.id });
          inbox.closeTasks(before.id, "done", asker.user.id);
          return find(asker, before.id);
        },
      });
    },
  });
}
