import { lazyDialog } from "../../client/kit/lazy-dialog";

// Most who open the structure only read it.
export const OrgItemDialog = lazyDialog(() => import("./org-item-dialog"), "OrgItemDialog");
export const JobDescriptionDialog = lazyDialog(() => import("./job-description-dialog"), "JobDescriptionDialog");
