import { queryOptions } from "@tanstack/react-query";
import { fetchAllPages } from "../../client/api/pages";
import { path } from "../../client/api/path";
import { api } from "../../client/api/request";
import type { ReasonInput } from "../../contracts/body";
import { EmployeeDocument } from "../../contracts/documents";
import type { AddEmployeeDocument } from "../../contracts/documents-bodies";
import { EmploymentContract, ProbationReview } from "../../contracts/employment-contracts";
import type {
  CreateEmploymentContract,
  DecideProbationReview,
  SignEmploymentContract,
} from "../../contracts/employment-contracts-bodies";
import { employeeQueryKey } from "../employees-data";

export const listEmployeeDocuments = (employeeId: string) =>
  fetchAllPages(path`/employees/${employeeId}/documents`, EmployeeDocument);
export const employeeDocumentsQuery = (employeeId: string) =>
  queryOptions({
    queryKey: [...employeeQueryKey(employeeId), "documents"],
    queryFn: () => listEmployeeDocuments(employeeId),
  });

export const addEmployeeDocument = (employeeId: string, body: AddEmployeeDocument) =>
  api.post(path`/employees/${employeeId}/documents`, EmployeeDocument, { body });

export const archiveEmployeeDocument = ({ id, version }: EmployeeDocument) =>
  api.post(path`/employee-documents/${id}/archive`, EmployeeDocument, { body: {}, ifMatch: version });

export const listEmploymentContracts = (employeeId: string) =>
  fetchAllPages(path`/employees/${employeeId}/employment-contracts`, EmploymentContract);
export const employmentContractsQuery = (employeeId: string) =>
  queryOptions({
    queryKey: [...employeeQueryKey(employeeId), "contracts"],
    queryFn: () => listEmploymentContracts(employeeId),
  });

export const createEmploymentContract = (employeeId: string, body: CreateEmploymentContract) =>
  api.post(path`/employees/${employeeId}/employment-contracts`, EmploymentContract, { body });

export const signEmploymentContract = ({ id, version }: EmploymentContract, body: SignEmploymentContract) =>
  api.post(path`/employment-contracts/${id}/sign`, EmploymentContract, { body, ifMatch: version });

export const voidEmploymentContract = ({ id, version }: EmploymentContract, body: ReasonInput) =>
  api.post(path`/employment-contracts/${id}/void`, EmploymentContract, { body, ifMatch: version });

export const listProbationReviews = (employeeId: string) =>
  fetchAllPages(path`/probation-reviews`, ProbationReview, { employeeId });
export const probationReviewsQuery = (employeeId: string) =>
  queryOptions({
    queryKey: [...employeeQueryKey(employeeId), "probation"],
    queryFn: () => listProbationReviews(employeeId),
  });

export const decideProbationReview = ({ id, version }: ProbationReview, body: DecideProbationReview) =>
  api.post(path`/probation-reviews/${id}/decide`, ProbationReview, { body, ifMatch: version });
