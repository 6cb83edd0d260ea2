import type { QueryClient } from "@tanstack/react-query";
import { apiDownload, saveDownload } from "../client/api/files";
import type { ApiPath } from "../client/api/path";

export const recruitmentKeys = ["recruitment"] as const;

/** Lists, boards and open records tell of each other, so a change reads all that is on screen again. */
export const refreshRecruitment = (cache: QueryClient) => cache.invalidateQueries({ queryKey: recruitmentKeys });

/** Of an application or a candidate. */
export const downloadCv = async (path: ApiPath) => saveDownload(await apiDownload(path), "cv.pdf");
