import type { Employee } from "../../src/contracts/employees";
import { ProfileChangeInput } from "../../src/contracts/profile-change-bodies";
import { record } from "../../src/contracts/values";
import { checked } from "../core/refusal";
import type { Office } from "../requests/area";
import type { RequestRow } from "../requests/engine";

const fieldOf = {
  phone: "mobile",
  personalEmail: "email",
  address: "address",
  emergencyContact: "emergencyContactPhone",
  maritalStatus: "maritalStatus",
  photoFileId: "photoFileId",
} satisfies Record<string, keyof Employee>;

/** Employees ask for changes to their own file; HR's approval makes them. */
export function defineProfileChanges({ requests, employees, files, audit }: Office) {
  const changesOf = ({ data }: RequestRow) =>
    Object.entries((data as ProfileChangeInput).changes).map(([name, after]) => {
      const field = fieldOf[name as keyof typeof fieldOf];
      return { name, field, after: after ?? null };
    });

  requests.define("profile_change", {
    file: ({ data, subjectEmployeeId, asker }) => {
      const filing = checked(record({ data: ProfileChangeInput }), { data });
      const { photoFileId } = filing.data.changes;
      // Whoever decides looks at it.
      if (photoFileId) files.attach([photoFileId], "employee_photo", subjectEmployeeId, asker.user.id);
      return filing;
    },
    context: (request) => {
      const employee = employees.get(request.subjectEmployeeId);
      const changes = changesOf(request).map(({ name, field, after }) => [name, { before: employee[field], after }]);
      return { changes: Object.fromEntries(changes) };
    },
    on: {
      approved: (request) => {
        const before = employees.get(request.subjectEmployeeId);
        const changes = Object.fromEntries(changesOf(request).map(({ field, after }) => [field, after]));
        const change = () => employees.set(before.id, changes);
        audit("employees.employee.updated", { by: null, before, change, requestId: request.id });
      },
    },
  });
}
