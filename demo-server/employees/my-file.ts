import { Employee, MyJobDescriptionState } from "../../src/contracts/employees";
import type { Ground } from "../company";
import type { Asker } from "../core/access";
import { Refusal } from "../core/refusal";
import type { Route } from "../core/server";
import { ownEmployee } from "./activity";
import { currentDescription } from "./job-descriptions";
import { employeeFor } from "./records";

const acknowledged = "org.jobDescription.acknowledged";

/** What employees read of themselves, and what only they can confirm. */
export function myFileRoutes(route: Route, company: Ground) {
  const { audit, auditLog } = company;

  route("GET /me/profile", {
    answer: Employee,
    handle: ({ asker }) => employeeFor(company, asker, ownEmployee(company, asker)),
  });

  function descriptionOf(asker: Asker) {
    const { id, jobTitleId } = ownEmployee(company, asker);
    const description = currentDescription(company, jobTitleId) ?? null;
    const reading = auditLog.find(
      ({ action, subjectEmployeeId, entityId }) =>
        action === acknowledged && subjectEmployeeId === id && entityId === description?.id,
    );
    return { jobTitleId, description, acknowledgedAt: reading?.createdAt ?? null };
  }

  route("GET /me/job-description", {
    answer: MyJobDescriptionState,
    handle: ({ asker }) => descriptionOf(asker),
  });

  route("POST /me/job-description/acknowledge", {
    needs: "jobDescription.acknowledge",
    answer: MyJobDescriptionState,
    handle: ({ asker }) => {
      const { description, acknowledgedAt } = descriptionOf(asker);
      if (!description) throw new Refusal("NOT_FOUND");
      if (!acknowledgedAt)
        audit(acknowledged, {
          by: asker,
          about: asker.employeeId ?? "",
          entityType: "jobDescriptionAcknowledgement",
          beside: { versionNo: description.versionNo },
          before: description,
          change: () => description,
        });
      return descriptionOf(asker);
    },
  });
}
