import type { QueryClient } from "@tanstack/react-query";

/** The root of everything that payroll reads. */
export const payrollQueryKey = ["payroll"];

export const refreshPayroll = (cache: QueryClient) => cache.invalidateQueries({ queryKey: payrollQueryKey });
