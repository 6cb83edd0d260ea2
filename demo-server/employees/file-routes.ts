import type { Ground } from "../company";
import type { Route } from "../core/server";
import { activityRoutes } from "./activity";
import { assignmentRoutes } from "./assignments";
import { customFieldRoutes } from "./custom-fields";
import { dependantRoutes } from "./dependants";
import { employeeRoutes } from "./employees";
import { myFileRoutes } from "./my-file";
import { payRoutes } from "./pay";
import { storyRoutes } from "./story";
import { tidyRoutes } from "./tidy";

/** Employees, and what their files hold. */
export function employeeFileRoutes(route: Route, company: Ground) {
  employeeRoutes(route, company);
  customFieldRoutes(route, company);
  assignmentRoutes(route, company);
  dependantRoutes(route, company);
  payRoutes(route, company);
  tidyRoutes(route, company);
  activityRoutes(route, company);
  storyRoutes(route, company);
  myFileRoutes(route, company);
}
