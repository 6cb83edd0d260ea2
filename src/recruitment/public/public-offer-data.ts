import { queryOptions } from "@tanstack/react-query";
import { apiDownload, saveDownload } from "../../client/api/files";
import { path } from "../../client/api/path";
import { api } from "../../client/api/request";
import { PublicOffer } from "../../contracts/public-offer";
import type { DeclinePublicOffer } from "../../contracts/public-offer-bodies";

export const getPublicOffer = (token: string) => api.get(path`/public/job-offers/${token}`, PublicOffer);
export const acceptPublicOffer = (token: string, fullName: string) =>
  api.post(path`/public/job-offers/${token}/accept`, PublicOffer, { body: { confirm: true, fullName } });
export const declinePublicOffer = (token: string, reasonCode: DeclinePublicOffer["reasonCode"]) =>
  api.post(path`/public/job-offers/${token}/decline`, PublicOffer, { body: { reasonCode } });
export const downloadPublicOfferPdf = async (token: string) =>
  saveDownload(await apiDownload(path`/public/job-offers/${token}/pdf`), "job-offer.pdf");

export const publicOfferQuery = (token: string) =>
  queryOptions({ queryKey: ["public-offer", token], queryFn: () => getPublicOffer(token) });
