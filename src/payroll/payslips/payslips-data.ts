/*
 * Holds the payslip requests and the query options that wrap them for React Query. Two routes lead
 * to a payslip: "/me" for the signed-in user, which takes no employee id, and the employee and run
 * paths for staff. The pages use the query options for reading and call the download functions
 * directly, so PDFs are not cached.
 */
import { queryOptions } from "@tanstack/react-query";
import { apiDownload } from "../../client/api/files";
import { path } from "../../client/api/path";
import { api } from "../../client/api/request";
import type { Language } from "../../client/prefs/prefs";
import { Payslip, PayslipList } from "../../contracts/payslips";
import { payrollOutputsKey } from "../outputs/outputs-key";

export const listMyPayslips = () => api.get(path`/me/payslips`, PayslipList);
export const getMyPayslip = (runId: string) => api.get(path`/me/payslips/${runId}`, Payslip);
export const downloadMyPayslipPdf = (runId: string, lang?: Language) =>
  apiDownload(path`/me/payslips/${runId}/pdf`, { query: { lang } });

export const listEmployeePayslips = (employeeId: string) =>
  api.get(path`/employees/${employeeId}/payslips`, PayslipList);
export const getRunPayslip = (runId: string, employeeId: string) =>
  api.get(path`/payroll-runs/${runId}/payslips/${employeeId}`, Payslip);
export const downloadRunPayslipPdf = (runId: string, employeeId: string, lang?: Language) =>
  apiDownload(path`/payroll-runs/${runId}/payslips/${employeeId}/pdf`, { query: { lang } });
/** The draft, marked as one, before the run is locked. */
export const downloadRunPayslipPreview = (runId: string, employeeId: string, lang?: Language) =>
  apiDownload(path`/payroll-runs/${runId}/payslips/${employeeId}/preview`, { query: { lang } });

/**
 * Shared beginning of the user's own keys. React Query matches keys by prefix, so invalidating
 * this one reaches the list and the single payslips, and invalidating `payrollOutputsKey` reaches
 * all the queries here.
 */
const mineKey = [...payrollOutputsKey, "mine"];
export const myPayslipsQuery = queryOptions({ queryKey: mineKey, queryFn: listMyPayslips });
export const myPayslipQuery = (runId: string) =>
  queryOptions({ queryKey: [...mineKey, runId], queryFn: () => getMyPayslip(runId) });
/**
 * Both ids are in the key because a run holds many payslips and an employee has many runs; with
 * either one missing, two payslips would share a cache entry.
 */
export const runPayslipQuery = (runId: string, employeeId: string) =>
  queryOptions({
    queryKey: [...payrollOutputsKey, "payslip", runId, employeeId],
    queryFn: () => getRunPayslip(runId, employeeId),
  });
/**
 * The word "employee" keeps this list apart from the "payslip" and "mine" entries under the same
 * base key.
 */
export const employeePayslipsQuery = (employeeId: string) =>
  queryOptions({
    queryKey: [...payrollOutputsKey, "employee", employeeId],
    queryFn: () => listEmployeePayslips(employeeId),
  });
