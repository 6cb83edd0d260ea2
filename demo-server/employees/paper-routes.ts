import type { Ground } from "../company";
import type { Route } from "../core/server";
import { contractRoutes } from "./contracts";
import { custodyRoutes } from "./custody";
import { custodyLineRoutes } from "./custody-lines";
import { documentRoutes } from "./documents";
import { jobDescriptionRoutes } from "./job-descriptions";
import { paymentAccountRoutes } from "./payment-accounts";
import { paymentPlanRoutes } from "./payment-plans";
import { probationRoutes } from "./probation";
import { unitRoutes } from "./units";

export function paperRoutes(route: Route, company: Ground) {
  unitRoutes(route, company);
  jobDescriptionRoutes(route, company);
  documentRoutes(route, company);
  contractRoutes(route, company);
  probationRoutes(route, company);
  paymentAccountRoutes(route, company);
  paymentPlanRoutes(route, company);
  custodyRoutes(route, company);
  custodyLineRoutes(route, company);
}
