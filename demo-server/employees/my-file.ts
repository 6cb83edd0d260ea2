import { Employee } from "../../src/contracts/employees";
import type { Ground } from "../company";
import type { Route } from "../core/server";
import { ownEmployee } from "./activity";
import { employeeFor } from "./records";

export function myFileRoutes(route: Route, company: Ground) {
  route("GET /me/profile", {
    answer: Employee,
    handle: ({ asker }) => employeeFor(company, asker, ownEmployee(company, asker)),
  });
}
