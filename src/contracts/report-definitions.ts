import type { Permission } from "./permissions";
import type { ReportColumn, ReportColumnType, ReportKind } from "./report-result";
import type { ReportFilter, ReportGroupBy } from "./reports";
import type { payrollVisibilities } from "./shared-lists";

type ColumnFlags = Pick<ReportColumn, "currency" | "equivalent" | "fieldGroup"> & {
  summaryOnly?: true;
  /** An amount for each currency. */
  perCurrency?: true;
  /** Only for who sees payroll with names. */
  fullOnly?: true;
};
export type ReportColumnDefinition = ReportColumn & ColumnFlags;

export type ReportView = {
  view: string;
  labelAr: string;
  labelEn: string;
  /** A row for each employee. */
  list: boolean;
  filters: ReportFilter[];
  groupBy: ReportGroupBy[];
  defaultGroupBy: ReportGroupBy | null;
  defaultSort: string;
  sort: string[];
  permission: Permission;
  /** May run for the whole company, with totals only. */
  company: boolean;
  minVisibility: (typeof payrollVisibilities)[number] | null;
  columns: ReportColumnDefinition[];
};

export type ReportDefinition = {
  labelAr: string;
  labelEn: string;
  descriptionAr: string;
  descriptionEn: string;
  financial: boolean;
  views: ReportView[];
};

export const reportLimits = {
  maxMonths: 12,
  maxGroups: 500,
  xlsxRows: 50_000,
  pdfRows: 2000,
  pendingExportsPerUser: 3,
  listLimitDefault: 50,
  listLimitMax: 100,
  screenTimeoutSeconds: 15,
  jobTimeoutSeconds: 120,
};

export const reportColumn = (
  key: string,
  labelAr: string,
  labelEn: string,
  type: ReportColumnType = "text",
  flags: ColumnFlags = {},
): ReportColumnDefinition => ({ key, labelAr, labelEn, type, ...flags });

/** A view that names no sort keys sorts by its first columns and by every number that each of its rows has. */
export const withDefaultSort = <View extends Pick<ReportView, "list" | "columns"> & { sort?: string[] }>(
  view: View,
) => ({
  ...view,
  sort: view.sort ?? [
    ...new Set([
      ...(view.list ? ["employeeCode", "name"] : ["group"]),
      ...view.columns
        .filter(({ type, summaryOnly }) => !summaryOnly && ["int", "decimal", "percent"].includes(type))
        .map(({ key }) => key),
    ]),
  ],
});

const group = reportColumn("group", "المجموعة", "Group");
const employeeCode = reportColumn("employeeCode", "الرقم الوظيفي", "Employee no.", "code");
const name = reportColumn("name", "الاسم", "Name");
const department = reportColumn("department", "القسم", "Department");
const employees = reportColumn("employees", "الموظفين", "Employees", "int");
const months = reportColumn("months", "الأشهر", "Months", "int");
const legalEntity = reportColumn("legalEntity", "الكيان", "Legal entity");
const branch = reportColumn("branch", "الفرع", "Branch");
const jobTitle = reportColumn("jobTitle", "المسمى", "Job title");
const hireDate = reportColumn("hireDate", "تاريخ التعيين", "Hire date", "date");
const tenureYears = reportColumn("tenureYears", "مدة الخدمة (سنين)", "Service (years)", "decimal");
const hires = reportColumn("hires", "تعيينات", "Hires", "int");
const leavers = reportColumn("leavers", "ترك", "Leavers", "int");

const attendance = [
  reportColumn("presentDays", "أيام الحضور", "Present days", "int"),
  reportColumn("missionDays", "أيام المهمات", "Mission days", "int"),
  reportColumn("absentDays", "أيام الغياب", "Absent days", "int"),
  reportColumn("leaveDays", "أيام الإجازة", "Leave days", "int"),
  reportColumn("incompleteDays", "بصمة ناقصة", "Incomplete days", "int"),
  reportColumn("attendanceRate", "نسبة الحضور", "Attendance rate", "percent"),
  reportColumn("lateMinutes", "تأخير (دقيقة)", "Late (min)", "int"),
  reportColumn("earlyLeaveMinutes", "خروج بكير (دقيقة)", "Early leave (min)", "int"),
  reportColumn("shortMinutes", "نقص (دقيقة)", "Short (min)", "int"),
  reportColumn("workedHours", "ساعات الشغل", "Worked hours", "decimal"),
  reportColumn("overtimeHours", "إضافي (ساعات)", "Overtime (hours)", "decimal"),
  reportColumn("overtimeDays", "إضافي (أيام)", "Overtime (days)", "decimal"),
  reportColumn("flaggedDays", "أيام للمراجعة", "Days to review", "int"),
];

const perCurrency = { perCurrency: true } as const;
const syp = { currency: "SYP" } as const;
const inSyp = { currency: "SYP", equivalent: true } as const;
const inUsd = { currency: "USD", equivalent: true } as const;

const payrollCost = [
  reportColumn("earnings", "الاستحقاقات", "Earnings", "money", perCurrency),
  reportColumn("deductions", "الاستقطاعات", "Deductions", "money", perCurrency),
  reportColumn("net", "الصافي", "Net", "money", perCurrency),
  reportColumn("employerInsurance", "حصة الشركة بالتأمينات", "Employer insurance", "money", syp),
  reportColumn("employerCost", "كلفة الشركة", "Employer cost", "money", perCurrency),
  reportColumn("employerCostInSyp", "الكلفة بما يعادل الليرة", "Cost, SYP equivalent", "money", inSyp),
  reportColumn("employerCostInUsd", "الكلفة بما يعادل الدولار", "Cost, USD equivalent", "money", inUsd),
];

const insurance = [
  reportColumn("insuredWage", "الأجر المؤمّن", "Insured wage", "money", syp),
  reportColumn("employeeShare", "حصة العامل", "Employee share", "money", syp),
  reportColumn("employerShare", "حصة الشركة", "Employer share", "money", syp),
  reportColumn("retroEmployee", "فروقات سابقة (العامل)", "Earlier months (employee)", "money", syp),
  reportColumn("retroEmployer", "فروقات سابقة (الشركة)", "Earlier months (employer)", "money", syp),
  reportColumn("total", "المجموع", "Total", "money", syp),
  reportColumn("totalInUsd", "المجموع بما يعادل الدولار", "Total, USD equivalent", "money", inUsd),
];

const organisation: ReportFilter[] = ["legalEntityId", "branchIds", "departmentIds", "costCenterIds"];
const units: ReportGroupBy[] = ["legalEntity", "branch", "department", "costCenter", "jobTitle"];

type Own = Partial<ReportView> & Pick<ReportView, "filters" | "columns">;

const summary = (own: Own): ReportView =>
  withDefaultSort({
    view: "summary",
    labelAr: "ملخص",
    labelEn: "Summary",
    list: false,
    groupBy: units,
    defaultGroupBy: "department",
    defaultSort: "group",
    permission: "report.read",
    company: true,
    minVisibility: null,
    ...own,
    columns: [group, ...own.columns],
  });

const list = (own: Own & Pick<ReportView, "view" | "labelAr" | "labelEn">): ReportView =>
  withDefaultSort({
    list: true,
    groupBy: [],
    defaultGroupBy: null,
    defaultSort: "employeeCode",
    permission: "report.read",
    company: false,
    minVisibility: null,
    ...own,
    columns: [employeeCode, ...own.columns],
  });

const byEmployee = { view: "byEmployee", labelAr: "لكل موظف", labelEn: "By employee" };
const ofPayroll = { permission: "report.read.payroll", company: false } as const;

export const reportDefinitions: Record<ReportKind, ReportDefinition> = {
  headcount: {
    labelAr: "عدد الموظفين",
    labelEn: "Headcount",
    descriptionAr: "مين موجود أول الفترة وآخرها، والتعيينات والترك والنقل.",
    descriptionEn: "Who was there at the start and end, with hires, leavers and transfers.",
    financial: false,
    views: [
      summary({
        filters: ["period", ...organisation],
        groupBy: [...units, "gender", "nationality", "tenureBand"],
        columns: [
          reportColumn("start", "بداية الفترة", "Start", "int"),
          hires,
          leavers,
          reportColumn("transfersNet", "صافي النقل", "Net transfers", "int"),
          reportColumn("end", "آخر الفترة", "End", "int"),
          reportColumn("male", "ذكور", "Male", "int"),
          reportColumn("female", "إناث", "Female", "int"),
        ],
      }),
      list({
        view: "list",
        labelAr: "القائمة",
        labelEn: "List",
        filters: ["asOf", ...organisation, "includeArchived"],
        sort: ["employeeCode", "name", "hireDate", "tenureYears"],
        columns: [
          name,
          legalEntity,
          branch,
          department,
          jobTitle,
          reportColumn("manager", "المدير المباشر", "Line manager"),
          hireDate,
          tenureYears,
          reportColumn("gender", "الجنس", "Gender"),
          reportColumn("nationality", "الجنسية", "Nationality"),
          reportColumn("status", "الحالة", "Status"),
        ],
      }),
    ],
  },
  attendance: {
    labelAr: "الدوام",
    labelEn: "Attendance",
    descriptionAr: "الحضور والغياب والتأخير والإضافي من الأيام المكتملة.",
    descriptionEn: "Presence, absence, lateness and overtime from completed days.",
    financial: false,
    views: [
      summary({
        filters: ["period", ...organisation],
        groupBy: [...units, "month"],
        columns: [{ ...employees, summaryOnly: true }, ...attendance],
      }),
      list({
        ...byEmployee,
        filters: ["period", ...organisation, "includeArchived"],
        columns: [name, department, ...attendance],
      }),
    ],
  },
  leave: {
    labelAr: "الإجازات",
    labelEn: "Leave",
    descriptionAr: "أيام الإجازة الموافق عليها لكل نوع، والأرصدة بتاريخ.",
    descriptionEn: "Approved leave days by type, and balances on a date.",
    financial: false,
    views: [
      summary({
        view: "taken",
        labelAr: "المأخوذ",
        labelEn: "Taken",
        filters: ["period", ...organisation],
        groupBy: [...units, "employee", "month"],
        sort: ["group", "employeeCode", "name", "employees", "totalDays", "unpaidDays"],
        columns: [
          { ...employees, summaryOnly: true },
          reportColumn("totalDays", "مجموع الأيام", "Total days", "decimal"),
          reportColumn("unpaidDays", "أيام بلا راتب", "Unpaid days", "decimal"),
        ],
      }),
      list({
        view: "balances",
        labelAr: "الأرصدة",
        labelEn: "Balances",
        filters: ["asOf", ...organisation, "includeArchived"],
        columns: [name, department], // and one for each leave type
      }),
    ],
  },
  payrollCost: {
    labelAr: "تكلفة الرواتب",
    labelEn: "Payroll cost",
    descriptionAr: "المسيرات المقفلة بالعملتين، مع «بما يعادل» بسعر كل شهر.",
    descriptionEn: "Locked payroll runs in both currencies, with equivalents at each month’s rate.",
    financial: true,
    views: [
      summary({
        ...ofPayroll,
        filters: ["months", ...organisation],
        groupBy: ["month", "legalEntity", "branch", "department", "costCenter"],
        minVisibility: "totals",
        columns: [employees, ...payrollCost],
      }),
      list({
        ...byEmployee,
        ...ofPayroll,
        filters: ["months", ...organisation],
        minVisibility: "anonymized",
        columns: [{ ...name, fullOnly: true }, { ...department, fullOnly: true }, months, ...payrollCost],
      }),
    ],
  },
  insurance: {
    labelAr: "التأمينات",
    labelEn: "Social insurance",
    descriptionAr: "الأجر المؤمّن والحصص عبر الأشهر، نفس أرقام الكشف الشهري.",
    descriptionEn: "Insured wages and shares over the months, as in the monthly sheet.",
    financial: true,
    views: [
      summary({
        ...ofPayroll,
        filters: ["months", ...organisation],
        groupBy: ["month", "legalEntity", "employerNumber", "branch"],
        defaultGroupBy: "month",
        minVisibility: "totals",
        columns: [reportColumn("insuredEmployees", "المؤمّن عليهم", "Insured employees", "int"), ...insurance],
      }),
      list({
        ...byEmployee,
        ...ofPayroll,
        filters: ["months", ...organisation],
        minVisibility: "full",
        columns: [
          name,
          reportColumn("socialInsuranceNumber", "رقم التأمينات", "Insurance no.", "code", { fieldGroup: "identity" }),
          reportColumn("employerNumber", "رقم صاحب العمل", "Employer no.", "code"),
          months,
          ...insurance,
        ],
      }),
    ],
  },
  turnover: {
    labelAr: "الدوران الوظيفي",
    labelEn: "Turnover",
    descriptionAr: "مين ترك وليش، ونسبة الدوران خلال الفترة.",
    descriptionEn: "Who left and why, and the turnover rate in the period.",
    financial: false,
    views: [
      summary({
        filters: ["period", ...organisation],
        groupBy: [...units, "month", "tenureBand"],
        columns: [
          reportColumn("avgHeadcount", "متوسط العدد", "Average headcount", "decimal"),
          hires,
          leavers,
          reportColumn("voluntary", "طوعي", "Voluntary", "int"),
          reportColumn("involuntary", "من الشركة", "Involuntary", "int"),
          reportColumn("other", "غيرو", "Other", "int"),
          reportColumn("earlyLeavers", "ترك مبكر", "Early leavers", "int"),
          reportColumn("turnoverRate", "نسبة الدوران خلال الفترة", "Turnover rate in the period", "percent"),
          reportColumn("voluntaryRate", "نسبة الترك الطوعي", "Voluntary rate", "percent"),
        ],
      }),
      list({
        view: "leavers",
        labelAr: "التاركين",
        labelEn: "Leavers",
        filters: ["period", ...organisation],
        sort: ["employeeCode", "name", "hireDate", "lastWorkingDay", "tenureYears"],
        columns: [
          name,
          legalEntity,
          branch,
          department,
          jobTitle,
          hireDate,
          reportColumn("lastWorkingDay", "آخر يوم شغل", "Last working day", "date"),
          tenureYears,
          reportColumn("reason", "السبب", "Reason"),
          reportColumn("category", "التصنيف", "Category"),
          reportColumn("leavingReasonCode", "سبب الترك للإحصاء", "Leaving reason (statistics)", "code"),
        ],
      }),
    ],
  },
};
