import { queryOptions } from "@tanstack/react-query";
import { fetchAllPages } from "../../client/api/pages";
import { path } from "../../client/api/path";
import { api } from "../../client/api/request";
import { JobDescription } from "../../contracts/organisation";
import type { PublishJobDescription } from "../../contracts/organisation-bodies";
import { orgListKey } from "./structure-data";

export const listJobDescriptions = (jobTitleId: string) =>
  fetchAllPages(path`/job-titles/${jobTitleId}/descriptions`, JobDescription);

/** Publishes the next version. */
export const addJobDescription = (jobTitleId: string, body: PublishJobDescription) =>
  api.post(path`/job-titles/${jobTitleId}/descriptions`, JobDescription, { body });

export const jobDescriptionsKey = (jobTitleId: string) => [...orgListKey("job-titles"), jobTitleId, "descriptions"];

/** The latest version first. */
export const jobDescriptionsQuery = (jobTitleId: string) =>
  queryOptions({
    queryKey: jobDescriptionsKey(jobTitleId),
    queryFn: () => listJobDescriptions(jobTitleId),
    select: latestFirst,
  });

const latestFirst = (versions: JobDescription[]) => [...versions].sort((one, other) => other.versionNo - one.versionNo);
