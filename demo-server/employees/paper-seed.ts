import type { ContractTemplate } from "../../src/contracts/contract-templates";
import type { DocumentType } from "../../src/contracts/documents";
import type { Fields } from "../core/table";
import type { TitleKey } from "./structure";

// The lists that the demo company keeps: what it files, prints and hands out.

type Listed<Row> = Omit<Fields<Row>, "archivedAt">;

export const documentTypes = [
  { code: "national_id", nameAr: "صورة الهوية", nameEn: "National ID", fieldGroup: "identity", required: true },
  {
    code: "passport",
    nameAr: "جواز السفر",
    nameEn: "Passport",
    fieldGroup: "identity",
    hasExpiry: true,
    expiryWarningDays: 90,
  },
  { code: "work_permit", nameAr: "تصريح العمل", nameEn: "Work permit", hasExpiry: true, expiryWarningDays: 60 },
  { code: "health_card", nameAr: "البطاقة الصحية", nameEn: "Health card", fieldGroup: "health", hasExpiry: true },
  { code: "driving_licence", nameAr: "شهادة السواقة", nameEn: "Driving licence", hasExpiry: true },
  { code: "degree", nameAr: "الشهادة الجامعية", nameEn: "Degree" },
  { code: "photo_release", nameAr: "موافقة على التصوير", nameEn: "Photo release" },
].map(
  (type): Listed<DocumentType> => ({
    fieldGroup: null,
    hasExpiry: false,
    expiryWarningDays: null,
    required: false,
    ...(type as Pick<DocumentType, "code" | "nameAr" | "nameEn">),
  }),
);

export const contractTemplates: Omit<Listed<ContractTemplate>, "templateVersion">[] = [
  {
    code: "indefinite_standard",
    nameAr: "عقد عمل غير محدد المدة",
    nameEn: "Indefinite employment contract",
    contractType: "indefinite",
    bodyAr: `بين {{legalEntity.nameAr}} (الطرف الأول)
والسيد/ة {{employee.nameAr}}، الرقم الوطني {{employee.nationalId}}، العنوان {{employee.address}} (الطرف الثاني)

١. يعمل الطرف الثاني لدى الطرف الأول بمسمى {{jobTitle.nameAr}} في قسم {{department.nameAr}}، {{branch.nameAr}}، اعتباراً من {{contract.startDate}}.
٢. الأجر الشهري: {{pay.basicSalary}}
٣. هذا العقد غير محدد المدة، ويخضع لقانون العمل النافذ.

توقيع الطرف الأول                                        توقيع الطرف الثاني`,
    bodyEn: `Between {{legalEntity.nameEn}} (the employer)
and {{employee.nameEn}}, national ID {{employee.nationalId}} (the employee)

1. The employee works as {{jobTitle.nameEn}} in {{department.nameEn}}, {{branch.nameEn}}, from {{contract.startDate}}.
2. The monthly salary: {{pay.basicSalary}}
3. This contract has no end date. The labour law in force applies.

For the employer                                        The employee`,
  },
  {
    code: "fixed_standard",
    nameAr: "عقد عمل محدد المدة",
    nameEn: "Fixed-term employment contract",
    contractType: "fixed",
    bodyAr: `بين {{legalEntity.nameAr}} (الطرف الأول)
والسيد/ة {{employee.nameAr}}، الرقم الوطني {{employee.nationalId}} (الطرف الثاني)

١. يعمل الطرف الثاني لدى الطرف الأول بمسمى {{jobTitle.nameAr}} من {{contract.startDate}} حتى {{contract.endDate}}.
٢. الأجر الشهري: {{pay.basicSalary}}
٣. يجدد هذا العقد باتفاق مكتوب.

توقيع الطرف الأول                                        توقيع الطرف الثاني`,
    bodyEn: null,
  },
];

/** Job descriptions, oldest version first. */
export const descriptions: { [Title in TitleKey]?: { contentAr: string; contentEn?: string }[] } = {
  salesRep: [
    { contentAr: "يزور الزبائن ويستلم طلباتهم." },
    { contentAr: "يزور الزبائن ويستلم طلباتهم، ويتابع التحصيل." },
    {
      contentAr: `يزور زبائن منطقته مرة في الأسبوع على الأقل، ويستلم طلباتهم على التطبيق.
يتابع تحصيل الفواتير المستحقة.
ينقل ملاحظات السوق والمنافسين إلى مدير المبيعات.`,
      contentEn: `Visits the customers of their area at least once a week, and takes orders in the app.
Follows up invoices that are due.
Tells the sales manager what the market and competitors are doing.`,
    },
  ],
  accountant: [
    {
      contentAr: "يسجل القيود اليومية ويطابق الحسابات المصرفية في نهاية كل شهر.",
      contentEn: "Keeps the daily entries and reconciles the bank accounts at the end of each month.",
    },
  ],
  worker: [
    { contentAr: "يعمل على خط الإنتاج حسب تعليمات رئيس الوردية." },
    {
      contentAr: `يعمل على خط الإنتاج حسب تعليمات رئيس الوردية.
يلتزم بلباس العمل وغسل اليدين قبل الدخول إلى الخط.`,
    },
  ],
  driver: [{ contentAr: "يوصل الطلبات في مواعيدها، ويفحص السيارة قبل كل رحلة." }],
  support: [
    { contentAr: "يرد على طلبات الدعم خلال يوم عمل.", contentEn: "Answers support requests within a working day." },
  ],
};

export const custody = {
  devices: {
    nameAr: "أجهزة",
    nameEn: "Devices",
    custodian: "it",
    items: [
      { nameAr: "حاسوب محمول", nameEn: "Laptop", serial: "LT-0", pieces: 9, value: "620" },
      { nameAr: "هاتف", nameEn: "Phone", serial: "PH-0", pieces: 5, value: "180" },
    ],
  },
  vehicles: {
    nameAr: "سيارات",
    nameEn: "Vehicles",
    custodian: null,
    items: [{ nameAr: "سيارة توزيع", nameEn: "Delivery van", serial: "VAN-", pieces: 3, value: "9500" }],
  },
  clothes: {
    nameAr: "لباس العمل",
    nameEn: "Work clothes",
    custodian: null,
    items: [
      { nameAr: "حذاء سلامة", nameEn: "Safety shoes", stock: 60, value: "22" },
      { nameAr: "سترة عمل", nameEn: "Work jacket", stock: 80, value: "15" },
    ],
  },
  tools: {
    nameAr: "عدد وأدوات",
    nameEn: "Tools",
    custodian: null,
    items: [{ nameAr: "مثقاب كهربائي", nameEn: "Power drill", serial: "DR-", pieces: 3, value: "95" }],
  },
};
