/** The values that list cells take: a cell may hold either name, the value itself or another spelling. */
export const importCellValues = {
  SYP: { ar: "ليرة", en: "SYP", spellings: ["ليرة سورية", "ل.س"] },
  USD: { ar: "دولار", en: "USD", spellings: ["$"] },
  male: { ar: "ذكر", en: "Male", spellings: ["m"] },
  female: { ar: "أنثى", en: "Female", spellings: ["f"] },
  single: { ar: "أعزب", en: "Single", spellings: ["عزباء"] },
  married: { ar: "متزوج", en: "Married", spellings: ["متزوجة"] },
  divorced: { ar: "مطلق", en: "Divorced", spellings: ["مطلقة"] },
  widowed: { ar: "أرمل", en: "Widowed", spellings: ["أرملة"] },
  indefinite: { ar: "غير محدد المدة", en: "Indefinite", spellings: ["غير محدد"] },
  fixed: { ar: "محدد المدة", en: "Fixed term", spellings: ["محدد", "fixed"] },
  mixed: { ar: "مقسوم", en: "Split", spellings: ["ليرة ودولار", "split"] },
  registered: { ar: "مسجّل", en: "Registered", spellings: [] },
  not_registered: { ar: "غير مسجّل", en: "Not registered", spellings: [] },
  cash: { ar: "كاش", en: "Cash", spellings: ["نقدي", "نقداً"] },
  bank: { ar: "بنك", en: "Bank", spellings: ["تحويل بنكي"] },
  sham_cash: { ar: "شام كاش", en: "Sham Cash", spellings: [] },
};

export const importLists = {
  gender: ["male", "female"],
  maritalStatus: ["single", "married", "divorced", "widowed"],
  contractType: ["indefinite", "fixed"],
  salaryCurrency: ["SYP", "USD", "mixed"],
  insuranceStatus: ["registered", "not_registered"],
  paymentMethod: ["cash", "bank", "sham_cash"],
  allowancesCurrency: ["SYP", "USD"],
} satisfies Record<string, (keyof typeof importCellValues)[]>;

export type ImportColumn = {
  key: string;
  ar: string;
  en: string;
  required: "always" | "optional" | "conditional";
  /** The protected group that its data belongs to. */
  group?: "identity" | "payroll" | "bank";
  type:
    | "code"
    | "text"
    | "list"
    | "nationalId"
    | "date"
    | "integer"
    | "phone"
    | "email"
    | "org"
    | "amount"
    | "digits"
    | "account";
  /** The cell holds text even where it looks like a number. */
  asText?: true;
  list?: keyof typeof importLists;
  dates?: "birth" | "hire";
  /** Only for a company with more than one legal entity. */
  multiEntityOnly?: true;
};

/** In the order of the sheet. The company's custom fields follow as `custom.<key>`. */
export const employeeImportColumns: ImportColumn[] = [
  { key: "employeeCode", ar: "رقم الموظف", en: "Employee code", required: "optional", type: "code", asText: true },
  { key: "firstNameAr", ar: "الاسم الأول", en: "First name (Arabic)", required: "always", type: "text" },
  { key: "fatherNameAr", ar: "اسم الأب", en: "Father's name (Arabic)", required: "optional", type: "text" },
  { key: "familyNameAr", ar: "الكنية", en: "Family name (Arabic)", required: "always", type: "text" },
  {
    key: "motherNameAr",
    ar: "اسم الأم ونسبتها",
    en: "Mother's full name (Arabic)",
    required: "optional",
    group: "identity",
    type: "text",
  },
  { key: "nameEn", ar: "الاسم بالإنجليزي", en: "Name (English)", required: "optional", type: "text" },
  { key: "gender", ar: "الجنس", en: "Gender", required: "always", type: "list", list: "gender" },
  {
    key: "nationalId",
    ar: "الرقم الوطني",
    en: "National ID",
    required: "optional",
    group: "identity",
    type: "nationalId",
    asText: true,
  },
  {
    key: "birthDate",
    ar: "تاريخ الميلاد",
    en: "Date of birth",
    required: "optional",
    group: "identity",
    type: "date",
    dates: "birth",
  },
  {
    key: "maritalStatus",
    ar: "الحالة الاجتماعية",
    en: "Marital status",
    required: "optional",
    type: "list",
    list: "maritalStatus",
  },
  {
    key: "childrenCount",
    ar: "عدد الأولاد",
    en: "Number of children",
    required: "optional",
    group: "payroll",
    type: "integer",
  },
  { key: "mobile", ar: "الجوال", en: "Mobile", required: "optional", type: "phone", asText: true },
  { key: "email", ar: "الإيميل", en: "Email", required: "optional", type: "email" },
  { key: "hireDate", ar: "تاريخ التعيين", en: "Hire date", required: "always", type: "date", dates: "hire" },
  {
    key: "legalEntity",
    ar: "الكيان القانوني (الشركة)",
    en: "Legal entity",
    required: "conditional",
    type: "org",
    multiEntityOnly: true,
  },
  { key: "branch", ar: "الفرع", en: "Branch", required: "always", type: "org" },
  { key: "department", ar: "القسم", en: "Department", required: "always", type: "org" },
  { key: "jobTitle", ar: "المسمى الوظيفي", en: "Job title", required: "always", type: "org" },
  {
    key: "managerCode",
    ar: "رقم المدير المباشر",
    en: "Line manager code",
    required: "optional",
    type: "code",
    asText: true,
  },
  {
    key: "contractType",
    ar: "نوع العقد",
    en: "Contract type",
    required: "optional",
    type: "list",
    list: "contractType",
  },
  { key: "contractEndDate", ar: "تاريخ انتهاء العقد", en: "Contract end date", required: "conditional", type: "date" },
  { key: "probationEndDate", ar: "نهاية فترة التجربة", en: "Probation end date", required: "optional", type: "date" },
  {
    key: "salaryCurrency",
    ar: "عملة الراتب",
    en: "Salary currency",
    required: "conditional",
    group: "payroll",
    type: "list",
    list: "salaryCurrency",
  },
  {
    key: "basicSalarySyp",
    ar: "الراتب الأساسي بالليرة",
    en: "Basic salary (SYP)",
    required: "conditional",
    group: "payroll",
    type: "amount",
  },
  {
    key: "basicSalaryUsd",
    ar: "الراتب الأساسي بالدولار",
    en: "Basic salary (USD)",
    required: "conditional",
    group: "payroll",
    type: "amount",
  },
  {
    key: "allowancesCurrency",
    ar: "عملة البدلات",
    en: "Allowances currency",
    required: "conditional",
    group: "payroll",
    type: "list",
    list: "allowancesCurrency",
  },
  {
    key: "transportAllowance",
    ar: "بدل النقل",
    en: "Transport allowance",
    required: "optional",
    group: "payroll",
    type: "amount",
  },
  {
    key: "housingAllowance",
    ar: "بدل السكن",
    en: "Housing allowance",
    required: "optional",
    group: "payroll",
    type: "amount",
  },
  {
    key: "foodAllowance",
    ar: "بدل الطعام",
    en: "Food allowance",
    required: "optional",
    group: "payroll",
    type: "amount",
  },
  {
    key: "phoneAllowance",
    ar: "بدل الهاتف",
    en: "Phone allowance",
    required: "optional",
    group: "payroll",
    type: "amount",
  },
  {
    key: "payEffectiveFrom",
    ar: "الراتب ساري من",
    en: "Pay effective from",
    required: "optional",
    group: "payroll",
    type: "date",
  },
  {
    key: "insuranceStatus",
    ar: "التأمينات",
    en: "Social insurance",
    required: "conditional",
    group: "payroll",
    type: "list",
    list: "insuranceStatus",
  },
  {
    key: "socialInsuranceNumber",
    ar: "رقم التأمينات",
    en: "Social insurance number",
    required: "optional",
    group: "identity",
    type: "digits",
    asText: true,
  },
  {
    key: "insuranceRegistrationDate",
    ar: "تاريخ التسجيل بالتأمينات",
    en: "Insurance registration date",
    required: "optional",
    group: "payroll",
    type: "date",
  },
  {
    key: "insuredWage",
    ar: "الأجر المؤمّن (ليرة)",
    en: "Insured wage (SYP)",
    required: "conditional",
    group: "payroll",
    type: "amount",
  },
  {
    key: "paymentMethod",
    ar: "طريقة الدفع",
    en: "Payment method",
    required: "conditional",
    group: "bank",
    type: "list",
    list: "paymentMethod",
  },
  { key: "bankName", ar: "اسم البنك", en: "Bank name", required: "conditional", group: "bank", type: "text" },
  {
    key: "bankAccountNumber",
    ar: "رقم الحساب البنكي",
    en: "Bank account number",
    required: "conditional",
    group: "bank",
    type: "account",
    asText: true,
  },
  {
    key: "shamCashWallet",
    ar: "حساب شام كاش",
    en: "Sham Cash account",
    required: "conditional",
    group: "bank",
    type: "account",
    asText: true,
  },
];

export const importColumnByKey = (key: string) => employeeImportColumns.find((column) => column.key === key);
