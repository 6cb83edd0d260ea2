/*
 * Holds the requests for a job offer, from its creation under an application through submitting
 * and sending to the recorded response or withdrawal. Each change of an existing offer sends the
 * version the caller holds, so the next step needs the version from the last answer.
 */
import { queryOptions } from "@tanstack/react-query";
import { apiDownload, saveDownload } from "../../client/api/files";
import { path } from "../../client/api/path";
import { api } from "../../client/api/request";
import type { ReasonInput } from "../../contracts/body";
import { JobOffer, JobOfferWithMessage } from "../../contracts/job-offers";
import type { CreateJobOffer, RecordOfferResponse, SendJobOffer } from "../../contracts/job-offers-bodies";
import { recruitmentKeys } from "../recruitment-data";

type Given = Pick<JobOffer, "id" | "version">;

export const getJobOffer = (id: string) => api.get(path`/job-offers/${id}`, JobOffer);
export const createJobOffer = (applicationId: string, body: CreateJobOffer) =>
  api.post(path`/applications/${applicationId}/job-offers`, JobOffer, { body });

export const submitJobOffer = ({ id, version }: Given) =>
  api.post(path`/job-offers/${id}/submit`, JobOffer, { body: {}, ifMatch: version });
/** By the channel `manual` nothing is sent: the answer holds the text to copy. */
export const sendJobOffer = ({ id, version }: Given, channel: SendJobOffer["channel"]) =>
  api.post(path`/job-offers/${id}/send`, JobOfferWithMessage, { body: { channel }, ifMatch: version });
/**
 * The signed file is passed by its id, so it must have been uploaded before. Both the reason and
 * the file may be left out.
 */
export const recordOfferResponse = (
  { id, version }: Given,
  response: RecordOfferResponse["response"],
  reason: ReasonInput = {},
  signedFileId?: string,
) =>
  api.post(path`/job-offers/${id}/record-response`, JobOffer, {
    body: { response, signedFileId, ...reason },
    ifMatch: version,
  });
export const withdrawJobOffer = ({ id, version }: Given, reason: ReasonInput) =>
  api.post(path`/job-offers/${id}/withdraw`, JobOffer, { body: reason, ifMatch: version });
/**
 * Resolves after the file has been fetched and handed to `saveDownload`; the same file name is
 * given for every offer.
 */
export const downloadJobOfferPdf = async (id: string) =>
  saveDownload(await apiDownload(path`/job-offers/${id}/pdf`), "job-offer.pdf");

export const jobOfferQuery = (id: string) =>
  queryOptions({ queryKey: [...recruitmentKeys, "offer", id], queryFn: () => getJobOffer(id) });
