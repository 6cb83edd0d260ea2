/** The root of a run's files, payslips, payment templates and letterheads. */
export const payrollOutputsKey = ["payroll-outputs"];
