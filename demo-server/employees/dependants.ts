import type * as v from "valibot";
import { Dependant } from "../../src/contracts/dependants";
import { ChangeDependant, CreateDependant } from "../../src/contracts/dependants-bodies";
import { pageOf } from "../../src/contracts/values";
import type { Ground } from "../company";
import type { Asker } from "../core/access";
import { PageQuery, takePage } from "../core/paging";
import type { Route } from "../core/server";
import { changeableEmployee, demandName, readableEmployee } from "./records";

const blank = { nameAr: null, nameEn: null, birthDate: null, isWorking: null };
const about = (asker: Asker) => ({ by: asker, fieldGroups: ["identity" as const] });

export function addDependant(
  company: Ground,
  asker: Asker,
  employeeId: string,
  body: v.InferOutput<typeof CreateDependant>,
) {
  changeableEmployee(company, asker, "employee.update", employeeId);
  return company.audit("employees.employeeDependent.added", {
    ...about(asker),
    change: () => company.dependants.add({ ...blank, ...body, employeeId }),
  });
}

export function dependantRoutes(route: Route, company: Ground) {
  const { dependants, audit } = company;

  route("GET /employees/:id/dependents", {
    needs: "employee.read.identity",
    query: PageQuery,
    answer: pageOf(Dependant),
    handle: ({ asker, params, query }) => {
      const { id } = readableEmployee(company, asker, params.id, "employee.read.identity");
      const own = dependants.where(({ employeeId }) => employeeId === id);
      return takePage(own, query);
    },
  });

  route("POST /employees/:id/dependents", {
    needs: "employee.update",
    body: CreateDependant,
    answer: Dependant,
    handle: ({ asker, params, body }) => addDependant(company, asker, params.id, body),
  });

  const expected = (asker: Asker, id: string, version: number) => {
    changeableEmployee(company, asker, "employee.update", dependants.get(id).employeeId);
    return dependants.expect(id, version);
  };

  route("PATCH /dependents/:id", {
    needs: "employee.update",
    body: ChangeDependant,
    answer: Dependant,
    handle: ({ asker, params, body, ifMatch }) => {
      const before = expected(asker, params.id, ifMatch);
      demandName({ ...before, ...body });
      return audit("employees.employeeDependent.updated", {
        ...about(asker),
        before,
        change: () => dependants.set(before.id, body),
      });
    },
  });

  route("POST /dependents/:id/remove", {
    needs: "employee.update",
    answer: Dependant,
    handle: ({ asker, params, ifMatch }) => {
      const before = expected(asker, params.id, ifMatch);
      return audit("employees.employeeDependent.removed", {
        ...about(asker),
        change: () => {
          dependants.remove(before.id);
          return before;
        },
      });
    },
  });
}
