import { ExpiryAlert, ExpiryAlertList } from "../../src/contracts/expiry-alerts";
import { ExpiryAlertListQuery } from "../../src/contracts/expiry-alerts-bodies";
import { pageOf } from "../../src/contracts/values";
import type { Ground } from "../company";
import { addDays } from "../core/clock";
import { takePage } from "../core/paging";
import type { Route } from "../core/server";

type Source = Pick<ExpiryAlert, "id" | "kind" | "employeeId" | "dueOn" | "windowStartsOn" | "updatedAt">;

/** What runs out in the employees' files and has nothing newer in its place. */
function sourcesIn({ documentTypes, employeeDocuments, employmentContracts, probationReviews, setting }: Ground) {
  const sources: Source[] = [];

  const documents = employeeDocuments.where(({ status, archivedAt }) => status === "active" && !archivedAt);
  for (const { id, employeeId, documentTypeId, expiresOn: dueOn, updatedAt } of documents) {
    const isNewer = (other: (typeof documents)[number]) =>
      other.employeeId === employeeId &&
      other.documentTypeId === documentTypeId &&
      (other.expiresOn ?? "9") > (dueOn ?? "9");
    if (!dueOn || documents.some(isNewer)) continue;
    const days = documentTypes.get(documentTypeId).expiryWarningDays ?? setting("documentExpiryWarningDays");
    sources.push({ id, kind: "document", employeeId, dueOn, windowStartsOn: addDays(dueOn, -days), updatedAt });
  }

  const contracts = employmentContracts.where(({ voidedAt }) => !voidedAt);
  for (const { id, employeeId, startDate, endDate: dueOn, updatedAt } of contracts) {
    if (!dueOn || contracts.some((other) => other.employeeId === employeeId && other.startDate > startDate)) continue;
    const windowStartsOn = addDays(dueOn, -setting("contractExpiryWarningDays"));
    sources.push({ id, kind: "contract", employeeId, dueOn, windowStartsOn, updatedAt });
  }

  for (const review of probationReviews.where(({ status }) => status === "pending")) {
    const { id, employeeId, probationEndDate, dueOn: windowStartsOn, updatedAt } = review;
    sources.push({ id, kind: "probation", employeeId, dueOn: probationEndDate, windowStartsOn, updatedAt });
  }
  return sources;
}

/** An alert of a day: it goes by the id of what it is about. */
function alertOn(today: string, source: Source): ExpiryAlert {
  const { id, dueOn, windowStartsOn } = source;
  const half = addDays(dueOn, Math.round((Date.parse(windowStartsOn) - Date.parse(dueOn)) / 86_400_000 / 2));
  const touches = { start: windowStartsOn, mid: half, due: dueOn };
  const [lastTouch, lastTouchedOn] = (Object.entries(touches) as [keyof typeof touches, string][])
    .filter(([, day]) => day <= today)
    .at(-1) ?? [null, null];
  return {
    ...source,
    sourceId: id,
    status: today > dueOn ? "expired" : today >= half ? "near" : "upcoming",
    lastTouch,
    lastTouchedOn,
    resolution: null,
    resolvedAt: null,
    resolvedBy: null,
    version: 1,
  };
}

export function expiryAlertRoutes(route: Route, company: Ground) {
  const { clock, employees } = company;
  const alerts = () =>
    sourcesIn(company)
      .filter(({ windowStartsOn }) => windowStartsOn <= clock.today())
      .filter(({ employeeId }) => employees.get(employeeId).employmentState !== "archived")
      .map((source) => alertOn(clock.today(), source))
      .sort((one, other) => one.dueOn.localeCompare(other.dueOn));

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
}
