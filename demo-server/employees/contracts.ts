import type * as v from "valibot";
import { ReasonInput } from "../../src/contracts/body";
import { ContractTemplate } from "../../src/contracts/contract-templates";
import { ChangeContractTemplate, CreateContractTemplate } from "../../src/contracts/contract-templates-bodies";
import { EmploymentContract } from "../../src/contracts/employment-contracts";
import {
  CreateEmploymentContract,
  EmploymentContractListQuery,
  RenderEmploymentContractQuery,
  SignEmploymentContract,
} from "../../src/contracts/employment-contracts-bodies";
import { pageOf } from "../../src/contracts/values";
import type { Ground } from "../company";
import type { Asker } from "../core/access";
import { catalogueRoutes } from "../core/catalogue";
import { PageQuery, takePage } from "../core/paging";
import { Refusal, wrongField } from "../core/refusal";
import type { Route } from "../core/server";
import { printContract } from "./contract-text";
import { openReview } from "./probation";
import { changeableEmployee, readableEmployee } from "./records";

type Body<Schema extends v.GenericSchema> = v.InferOutput<Schema>;

const forever = "9999-12-31";

export function createContract(
  company: Ground,
  asker: Asker,
  employeeId: string,
  body: Body<typeof CreateEmploymentContract>,
) {
  const { contractTemplates, contractTexts, employmentContracts, audit } = company;
  const { contractType, startDate, endDate = null, probationEndDate = null, templateId = null } = body;
  changeableEmployee(company, asker, "employmentContract.manage", employeeId);
  const lastDay = endDate ?? forever;
  if (contractType === "fixed" && !endDate) throw wrongField("endDate", "REQUIRED");
  if (contractType === "indefinite" && endDate) throw wrongField("endDate", "INVALID_VALUE");
  if (lastDay < startDate) throw wrongField("endDate", "TOO_SMALL");
  if (probationEndDate && (probationEndDate < startDate || probationEndDate > lastDay))
    throw wrongField("probationEndDate", "INVALID_VALUE");
  const template = contractTemplates.peek(templateId);
  if (templateId && (!template || template.archivedAt || template.contractType !== contractType))
    throw wrongField("templateId", "INVALID_VALUE");
  const overlaps = (other: EmploymentContract) =>
    other.employeeId === employeeId &&
    !other.voidedAt &&
    other.startDate <= lastDay &&
    startDate <= (other.endDate ?? forever);
  if (employmentContracts.find(overlaps)) throw new Refusal("EMPLOYMENT_CONTRACT_OVERLAP");

  return audit("documents.employmentContract.created", {
    by: asker,
    effectiveOn: startDate,
    change: () => {
      const contract = employmentContracts.add({
        employeeId,
        contractType,
        startDate,
        endDate,
        probationEndDate,
        templateId,
        templateVersion: template?.templateVersion ?? null,
        signedOn: null,
        signedFileId: null,
        voidedAt: null,
      });
      if (template) contractTexts.set(contract.id, template);
      if (probationEndDate) openReview(company, contract, probationEndDate);
      return contract;
    },
  });
}

function expected(company: Ground, asker: Asker, id: string, version: number) {
  const { employeeId } = company.employmentContracts.get(id);
  changeableEmployee(company, asker, "employmentContract.manage", employeeId);
  return company.employmentContracts.expect(id, version);
}

export function signContract(
  company: Ground,
  asker: Asker,
  id: string,
  version: number,
  { signedOn, signedFileId }: Body<typeof SignEmploymentContract>,
) {
  const { employmentContracts, files, audit } = company;
  const before = expected(company, asker, id, version);
  if (before.voidedAt || before.signedOn) throw new Refusal("CONFLICT");
  return audit("documents.employmentContract.signed", {
    by: asker,
    before,
    change: () => {
      files.attach([signedFileId], "employment_contract", id, asker.user.id);
      return employmentContracts.set(id, { signedOn, signedFileId });
    },
  });
}

export function voidContract(company: Ground, asker: Asker, id: string, version: number, body: ReasonInput) {
  const { employmentContracts, probationReviews, clock, audit } = company;
  const before = expected(company, asker, id, version);
  if (before.voidedAt) throw new Refusal("CONFLICT");
  return audit("documents.employmentContract.voided", {
    by: asker,
    body,
    before,
    change: () => {
      for (const review of probationReviews.all())
        if (review.employmentContractId === id && review.status === "pending") probationReviews.remove(review.id);
      return employmentContracts.set(id, { voidedAt: clock.now() });
    },
  });
}

export function contractRoutes(route: Route, company: Ground) {
  const { contractTemplates, employmentContracts, files } = company;

  files.letRead("employment_contract", (asker, { attachedTo }) => {
    const contract = employmentContracts.peek(attachedTo);
    return contract !== undefined && asker.may("employmentContract.read", contract.employeeId);
  });

  catalogueRoutes(route, company, {
    path: "/contract-templates",
    table: contractTemplates,
    record: ContractTemplate,
    query: PageQuery,
    create: CreateContractTemplate,
    change: ChangeContractTemplate,
    blank: { nameAr: null, nameEn: null, bodyAr: null, bodyEn: null, templateVersion: 1 },
    read: ["employmentContract.read"],
    manage: "contractTemplate.manage",
    action: "documents.contractTemplate",
    listsArchived: true,
    check: (body, before) => {
      if ("code" in body && contractTemplates.find(({ code }) => code === body.code)) throw new Refusal("CONFLICT");
      const isNewText =
        before && (["bodyAr", "bodyEn"] as const).some((name) => name in body && body[name] !== before[name]);
      return isNewText ? { templateVersion: before.templateVersion + 1 } : {};
    },
  });

  route("GET /employees/:id/employment-contracts", {
    needs: "employmentContract.read",
    query: EmploymentContractListQuery,
    answer: pageOf(EmploymentContract),
    handle: ({ asker, params, query: { includeVoided = true, ...page } }) => {
      const { id } = readableEmployee(company, asker, params.id);
      const found = employmentContracts.where(
        ({ employeeId, voidedAt }) =>
          employeeId === id && (includeVoided || !voidedAt) && asker.may("employmentContract.read", employeeId),
      );
      return takePage(found.reverse(), page);
    },
  });

  route("POST /employees/:id/employment-contracts", {
    needs: "employmentContract.manage",
    body: CreateEmploymentContract,
    answer: EmploymentContract,
    handle: ({ asker, params, body }) => createContract(company, asker, params.id, body),
  });

  route("POST /employment-contracts/:id/sign", {
    needs: "employmentContract.manage",
    body: SignEmploymentContract,
    answer: EmploymentContract,
    handle: ({ asker, params, body, ifMatch }) => signContract(company, asker, params.id, ifMatch, body),
  });

  route("POST /employment-contracts/:id/void", {
    needs: "employmentContract.manage",
    body: ReasonInput,
    answer: EmploymentContract,
    handle: ({ asker, params, body, ifMatch }) => voidContract(company, asker, params.id, ifMatch, body),
  });

  route("GET /employment-contracts/:id/render", {
    needs: "employmentContract.read",
    query: RenderEmploymentContractQuery,
    handle: ({ asker, params, query }) => {
      const contract = employmentContracts.get(params.id);
      if (!asker.may("employmentContract.read", contract.employeeId)) throw new Refusal("NOT_FOUND");
      return printContract(company, asker, contract, query.lang);
    },
  });
}
