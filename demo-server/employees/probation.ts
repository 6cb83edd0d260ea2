import type * as v from "valibot";
import { type EmploymentContract, ProbationReview } from "../../src/contracts/employment-contracts";
import { DecideProbationReview, ProbationReviewListQuery } from "../../src/contracts/employment-contracts-bodies";
import { pageOf } from "../../src/contracts/values";
import type { Ground } from "../company";
import type { Asker } from "../core/access";
import { addDays } from "../core/clock";
import { takePage } from "../core/paging";
import { Refusal, wrongField } from "../core/refusal";
import type { Route } from "../core/server";
import { changeableEmployee } from "./records";

/** Asks for a decision before the probation ends. */
export const openReview = (
  { probationReviews, setting }: Ground,
  { employeeId, id }: EmploymentContract,
  probationEndDate: string,
) =>
  probationReviews.add({
    employeeId,
    employmentContractId: id,
    probationEndDate,
    dueOn: addDays(probationEndDate, -setting("probationReviewLeadDays")),
    status: "pending",
    extendedTo: null,
    decidedOn: null,
    decidedBy: null,
  });

export function decideReview(
  company: Ground,
  asker: Asker,
  id: string,
  version: number,
  { decision, extendedTo, ...body }: v.InferOutput<typeof DecideProbationReview>,
) {
  const { probationReviews, employmentContracts, clock, audit } = company;
  changeableEmployee(company, asker, "probationReview.decide", probationReviews.get(id).employeeId);
  const before = probationReviews.expect(id, version);
  if (before.status !== "pending") throw new Refusal("PROBATION_REVIEW_DECIDED");
  if (extendedTo && extendedTo <= before.probationEndDate) throw wrongField("extendedTo", "TOO_SMALL");
  return audit("documents.probationReview.decided", {
    by: asker,
    body,
    before,
    change: () => {
      // An extended probation ends with a decision too.
      if (extendedTo) openReview(company, employmentContracts.get(before.employmentContractId), extendedTo);
      return probationReviews.set(id, {
        status: decision,
        extendedTo: extendedTo ?? null,
        decidedOn: clock.today(),
        decidedBy: asker.user.id,
      });
    },
  });
}

export function probationRoutes(route: Route, company: Ground) {
  const { probationReviews } = company;

  route("GET /probation-reviews", {
    needs: "probationReview.read",
    query: ProbationReviewListQuery,
    answer: pageOf(ProbationReview),
    handle: ({ asker, query: { employeeId, status, dueFrom, dueTo, ...page } }) => {
      const found = probationReviews.where(
        (review) =>
          (!employeeId || review.employeeId === employeeId) &&
          (!status || status.includes(review.status)) &&
          (!dueFrom || review.dueOn >= dueFrom) &&
          (!dueTo || review.dueOn <= dueTo) &&
          asker.may("probationReview.read", review.employeeId),
      );
      return takePage(found.reverse(), page);
    },
  });

  route("POST /probation-reviews/:id/decide", {
    needs: "probationReview.decide",
    body: DecideProbationReview,
    answer: ProbationReview,
    handle: ({ asker, params, body, ifMatch }) => decideReview(company, asker, params.id, ifMatch, body),
  });
}
