/** The company's offices and sites, its jobs and its departments, as they are written down; `people.ts` fills them. */
export const legalEntities = [
  {
    nameAr: "شركة الياسمين للتجارة",
    nameEn: "Jasmine Trading",
    code: "JT",
    commercialRegisterNumber: "14752",
    insuranceEmployerNumber: "1100482",
    taxNumber: "100368215",
  },
  {
    nameAr: "الياسمين للصناعات الغذائية",
    nameEn: "Jasmine Food Industries",
    code: "JF",
    commercialRegisterNumber: "8306",
    insuranceEmployerNumber: "2100917",
    taxNumber: "200541873",
  },
];

export const branches = [
  {
    legalEntityPlace: 1,
    nameAr: "فرع دمشق",
    nameEn: "Damascus",
    code: "DAM",
    addressAr: "دمشق، المزة، أوتوستراد المزة",
    addressEn: "Mazzeh Highway, Mazzeh, Damascus",
    insuranceEmployerNumber: "1100482",
  },
  {
    legalEntityPlace: 2,
    nameAr: "فرع حلب",
    nameEn: "Aleppo",
    code: "ALP",
    addressAr: "حلب، المدينة الصناعية بالشيخ نجار",
    addressEn: "Sheikh Najjar Industrial City, Aleppo",
    insuranceEmployerNumber: "2100917",
  },
  {
    legalEntityPlace: 1,
    nameAr: "فرع اللاذقية",
    nameEn: "Latakia",
    code: "LAT",
    addressAr: "اللاذقية، شارع بغداد",
    addressEn: "Baghdad Street, Latakia",
    insuranceEmployerNumber: "1100653",
  },
];

export const locations = [
  {
    branchPlace: 1,
    nameAr: "الإدارة بالمزة",
    nameEn: "Mazzeh Head Office",
    addressAr: "دمشق، المزة، أوتوستراد المزة",
    addressEn: "Mazzeh Highway, Mazzeh, Damascus",
    latitude: "33.504200",
    longitude: "36.254800",
    geofenceRadiusM: 100,
  },
  {
    branchPlace: 1,
    nameAr: "مستودع عدرا",
    nameEn: "Adra Warehouse",
    addressAr: "ريف دمشق، مدينة عدرا الصناعية",
    addressEn: "Adra Industrial City, Rural Damascus",
    latitude: "33.586500",
    longitude: "36.601200",
    geofenceRadiusM: 300,
  },
  {
    branchPlace: 2,
    nameAr: "معمل الشيخ نجار",
    nameEn: "Sheikh Najjar Plant",
    addressAr: "حلب، المدينة الصناعية بالشيخ نجار",
    addressEn: "Sheikh Najjar Industrial City, Aleppo",
    latitude: "36.273100",
    longitude: "37.251600",
    geofenceRadiusM: 400,
  },
  {
    branchPlace: 2,
    nameAr: "مكتب العزيزية",
    nameEn: "Aziziyeh Office",
    addressAr: "حلب، العزيزية",
    addressEn: "Aziziyeh, Aleppo",
    latitude: "36.211300",
    longitude: "37.151900",
    geofenceRadiusM: 80,
  },
  {
    branchPlace: 3,
    nameAr: "مكتب ومستودع اللاذقية",
    nameEn: "Latakia Office and Warehouse",
    addressAr: "اللاذقية، شارع بغداد",
    addressEn: "Baghdad Street, Latakia",
    latitude: "35.521700",
    longitude: "35.779400",
    geofenceRadiusM: 150,
  },
];

export const costCenters = [
  { code: "100", nameAr: "الإدارة", nameEn: "Administration" },
  { code: "200", nameAr: "المبيعات والتسويق", nameEn: "Sales and Marketing" },
  { code: "300", nameAr: "الإنتاج", nameEn: "Production" },
  { code: "400", nameAr: "المستودعات والنقل", nameEn: "Warehouses and Transport" },
];

export type Title = {
  nameAr: string;
  nameEn: string;
  /** About what a month pays, in new pounds and in dollars. */
  syp?: number;
  usd?: number;
  /** How many of ten are women. */
  women: number;
  /** Works without a desk, and so without a company e-mail. */
  floor?: true;
};

export const titles = {
  generalManager: { nameAr: "مدير عام", nameEn: "General Manager", syp: 180_000, usd: 1500, women: 2 },
  assistant: { nameAr: "مساعد إداري", nameEn: "Administrative Assistant", syp: 38_000, women: 8 },
  hrManager: { nameAr: "مدير الموارد البشرية", nameEn: "HR Manager", syp: 120_000, women: 6 },
  hrSpecialist: { nameAr: "أخصائي موارد بشرية", nameEn: "HR Specialist", syp: 48_000, women: 7 },
  recruiter: { nameAr: "أخصائي توظيف", nameEn: "Recruitment Specialist", syp: 50_000, women: 7 },
  financeManager: { nameAr: "مدير مالي", nameEn: "Finance Manager", syp: 140_000, women: 4 },
  accountant: { nameAr: "محاسب", nameEn: "Accountant", syp: 46_000, women: 5 },
  payrollAccountant: { nameAr: "محاسب رواتب", nameEn: "Payroll Accountant", syp: 52_000, women: 6 },
  itManager: { nameAr: "مدير تقنية المعلومات", nameEn: "IT Manager", syp: 130_000, women: 2 },
  developer: { nameAr: "مطور برمجيات", nameEn: "Software Developer", usd: 750, women: 4 },
  support: { nameAr: "فني دعم تقني", nameEn: "IT Support Technician", syp: 42_000, women: 3 },
  salesDirector: { nameAr: "مدير تجاري", nameEn: "Commercial Director", syp: 110_000, usd: 700, women: 3 },
  salesManager: { nameAr: "مدير مبيعات", nameEn: "Sales Manager", syp: 85_000, women: 3 },
  salesRep: { nameAr: "مندوب مبيعات", nameEn: "Sales Representative", syp: 36_000, women: 4 },
  marketer: { nameAr: "أخصائي تسويق", nameEn: "Marketing Specialist", syp: 45_000, women: 7 },
  agent: { nameAr: "موظف خدمة زبائن", nameEn: "Customer Service Agent", syp: 30_000, women: 7 },
  operationsDirector: { nameAr: "مدير العمليات", nameEn: "Operations Director", syp: 160_000, women: 2 },
  plantManager: { nameAr: "مدير معمل", nameEn: "Plant Manager", syp: 125_000, women: 1 },
  sectionHead: { nameAr: "رئيس قسم", nameEn: "Section Head", syp: 68_000, women: 4 },
  shiftLeader: { nameAr: "رئيس وردية", nameEn: "Shift Leader", syp: 38_000, women: 3, floor: true },
  worker: { nameAr: "عامل إنتاج", nameEn: "Production Worker", syp: 20_000, women: 5, floor: true },
  inspector: { nameAr: "مراقب جودة", nameEn: "Quality Inspector", syp: 35_000, women: 6 },
  technician: { nameAr: "فني صيانة", nameEn: "Maintenance Technician", syp: 34_000, women: 0, floor: true },
  storekeeper: { nameAr: "أمين مستودع", nameEn: "Storekeeper", syp: 40_000, women: 2 },
  loader: { nameAr: "عامل مستودع", nameEn: "Warehouse Worker", syp: 19_500, women: 0, floor: true },
  driver: { nameAr: "سائق", nameEn: "Driver", syp: 27_000, women: 0, floor: true },
} satisfies Record<string, Title>;
export type TitleKey = keyof typeof titles;

export type Unit = {
  nameAr: string;
  nameEn: string;
  /** Where its people work, by place. A unit without one belongs to no branch, and its people sit in the head office. */
  location?: number;
  costCenter?: number;
  head: TitleKey;
  staff?: Partial<Record<TitleKey, number>>;
  units?: Unit[];
};

/** A plant, with crews that many times as large as in Aleppo. */
const plant = (crews = 1): Unit => ({
  nameAr: "المعمل",
  nameEn: "Plant",
  location: 3,
  costCenter: 3,
  head: "plantManager",
  units: [
    {
      nameAr: "الإنتاج",
      nameEn: "Production",
      head: "sectionHead",
      staff: { assistant: 1 },
      units: [
        {
          nameAr: "التعبئة والتغليف",
          nameEn: "Packaging",
          head: "sectionHead",
          units: [
            { nameAr: "الوردية الصباحية", nameEn: "Morning Shift", head: "shiftLeader", staff: { worker: 9 * crews } },
            { nameAr: "الوردية المسائية", nameEn: "Evening Shift", head: "shiftLeader", staff: { worker: 8 * crews } },
            { nameAr: "الوردية الليلية", nameEn: "Night Shift", head: "shiftLeader", staff: { worker: 7 * crews } },
          ],
        },
        { nameAr: "التحضير والطبخ", nameEn: "Preparation", head: "sectionHead", staff: { worker: 8 * crews } },
      ],
    },
    { nameAr: "ضبط الجودة", nameEn: "Quality Control", head: "sectionHead", staff: { inspector: 4 * crews } },
    { nameAr: "الصيانة", nameEn: "Maintenance", head: "sectionHead", staff: { technician: 5 * crews } },
  ],
});

export const company: Unit = {
  nameAr: "الإدارة العامة",
  nameEn: "General Management",
  costCenter: 1,
  head: "generalManager",
  staff: { assistant: 1 },
  units: [
    {
      nameAr: "الموارد البشرية",
      nameEn: "Human Resources",
      head: "hrManager",
      staff: { recruiter: 1, hrSpecialist: 3 },
    },
    {
      nameAr: "المالية",
      nameEn: "Finance",
      head: "financeManager",
      staff: { accountant: 6, payrollAccountant: 1 },
    },
    {
      nameAr: "تقنية المعلومات",
      nameEn: "Information Technology",
      head: "itManager",
      staff: { developer: 2, support: 2 },
    },
    {
      nameAr: "المبيعات والتسويق",
      nameEn: "Sales and Marketing",
      costCenter: 2,
      head: "salesDirector",
      units: [
        {
          nameAr: "مبيعات دمشق",
          nameEn: "Damascus Sales",
          location: 1,
          head: "salesManager",
          staff: { salesRep: 8, assistant: 1 },
        },
        { nameAr: "مبيعات حلب", nameEn: "Aleppo Sales", location: 4, head: "salesManager", staff: { salesRep: 6 } },
        { nameAr: "مبيعات الساحل", nameEn: "Coast Sales", location: 5, head: "salesManager", staff: { salesRep: 5 } },
        { nameAr: "التسويق", nameEn: "Marketing", head: "sectionHead", staff: { marketer: 3 } },
        { nameAr: "خدمة الزبائن", nameEn: "Customer Service", head: "sectionHead", staff: { agent: 4 } },
      ],
    },
    {
      nameAr: "العمليات",
      nameEn: "Operations",
      head: "operationsDirector",
      units: [
        plant(),
        {
          nameAr: "المستودعات",
          nameEn: "Warehouses",
          costCenter: 4,
          head: "sectionHead",
          staff: { assistant: 1 },
          units: [
            {
              nameAr: "مستودع دمشق",
              nameEn: "Damascus Warehouse",
              location: 2,
              head: "storekeeper",
              staff: { loader: 6 },
            },
            {
              nameAr: "مستودع اللاذقية",
              nameEn: "Latakia Warehouse",
              location: 5,
              head: "storekeeper",
              staff: { loader: 6 },
            },
          ],
        },
        {
          nameAr: "النقل والتوزيع",
          nameEn: "Transport",
          location: 2,
          costCenter: 4,
          head: "sectionHead",
          staff: { driver: 8 },
        },
      ],
    },
  ],
};

/** A region of the large company: twelve large plants. */
export const region = (number: number): Unit => ({
  nameAr: `المنطقة ${number}`,
  nameEn: `Region ${number}`,
  head: "operationsDirector",
  units: Array.from({ length: 12 }, (_, index) => {
    const name = `${number}-${index + 1}`;
    return { ...plant(4), nameAr: `المعمل ${name}`, nameEn: `Plant ${name}`, location: (index % locations.length) + 1 };
  }),
});
