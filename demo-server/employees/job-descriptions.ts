import type * as v from "valibot";
import { JobDescription } from "../../src/contracts/organisation";
import { PublishJobDescription } from "../../src/contracts/organisation-bodies";
import { pageOf } from "../../src/contracts/values";
import type { Ground } from "../company";
import type { Asker } from "../core/access";
import { PageQuery, takePage } from "../core/paging";
import type { Route } from "../core/server";

/** What the job asks for now. */
export const currentDescription = ({ jobDescriptions }: Ground, jobTitleId: string | null) =>
  jobDescriptions.where((row) => row.jobTitleId === jobTitleId).at(-1);

export function publishDescription(
  company: Ground,
  asker: Asker,
  jobTitleId: string,
  { contentAr = null, contentEn = null }: v.InferOutput<typeof PublishJobDescription>,
) {
  const before = currentDescription(company, jobTitleId);
  return company.audit("org.jobDescription.published", {
    by: asker,
    before,
    change: () =>
      company.jobDescriptions.add({
        jobTitleId,
        versionNo: (before?.versionNo ?? 0) + 1,
        contentAr,
        contentEn,
        createdBy: asker.user.id,
      }),
  });
}

export function jobDescriptionRoutes(route: Route, company: Ground) {
  const { jobTitles, jobDescriptions } = company;

  route("GET /job-titles/:id/descriptions", {
    needs: "jobTitle.read",
    query: PageQuery,
    answer: pageOf(JobDescription),
    handle: ({ params, query }) => {
      const { id } = jobTitles.get(params.id);
      return takePage(
        jobDescriptions.where(({ jobTitleId }) => jobTitleId === id),
        query,
      );
    },
  });

  route("POST /job-titles/:id/descriptions", {
    needs: "jobTitle.manage",
    body: PublishJobDescription,
    answer: JobDescription,
    handle: ({ asker, params, body }) => publishDescription(company, asker, jobTitles.get(params.id).id, body),
  });
}
