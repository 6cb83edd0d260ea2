import type { Employee } from "../../src/contracts/employees";
import type { Department } from "../../src/contracts/organisation";
import type { RoleTemplateKey } from "../../src/contracts/role-templates";
import { readName } from "./names";
import { dayAfter, type Known, makePersonMaker } from "./person";
import {
  branches,
  company,
  costCenters,
  legalEntities,
  locations,
  region,
  type TitleKey,
  titles,
  type Unit,
} from "./structure";

type FromTheServer = "id" | "version" | "createdAt" | "updatedAt";

// Rows name each other by place: the position in their list, counted from 1.
export type DepartmentSeed = Omit<
  Department,
  FromTheServer | "archivedAt" | "parentId" | "branchId" | "headEmployeeId" | "defaultCostCenterId"
> & {
  parentPlace: number | null;
  branchPlace: number | null;
  headPlace: number;
  costCenterPlace: number;
};

export type EmployeeSeed = Omit<
  Employee,
  FromTheServer | "userId" | "legalEntityId" | "branchId" | "departmentId" | "jobTitleId" | "managerEmployeeId"
> & {
  legalEntityPlace: number;
  branchPlace: number;
  departmentPlace: number;
  jobTitlePlace: number;
  managerPlace: number | null;
  locationPlace: number;
  costCenterPlace: number;
};

type SignInPerson = Known & { role: RoleTemplateKey; place: number };

const signsIn = (
  place: number,
  name: string,
  role: RoleTemplateKey,
  gender: Employee["gender"],
  given: string,
  family: string,
): SignInPerson => ({ place, name, role, gender, given: readName(given), family: readName(family) });

/** Who signs in, as `name`@acme.example. Of them the empty company has only the first. */
export const signInPeople = [
  signsIn(1, "executive", "executive", "male", "نزار Nizar", "الصباغ Sabbagh"),
  signsIn(3, "hr", "hr", "female", "رنا Rana", "الحلبي Halabi"),
  signsIn(4, "recruiter", "recruiter", "female", "دانا Dana", "السباعي Sibai"),
  signsIn(8, "finance", "finance", "female", "هالة Hala", "العطار Attar"),
  signsIn(9, "authenticator", "finance", "male", "غسان Ghassan", "النحاس Nahhas"),
  signsIn(10, "codes", "finance", "female", "سوسن Sawsan", "عازار Azar"),
  signsIn(14, "former", "employee", "male", "فادي Fadi", "مسوح Massouh"),
  signsIn(16, "it", "it_admin", "male", "وسيم Wassim", "خوري Khoury"),
  signsIn(22, "manager", "line_manager", "male", "ماهر Maher", "الشامي Shami"),
  signsIn(23, "employee", "employee", "male", "سامر Samer", "ديب Deeb"),
];

/** What the screens must be able to show, by place. */
function specialCases(today: string): Record<number, Partial<EmployeeSeed>> {
  const left = (daysAgo: number, daysStayed: number) => {
    const endDate = dayAfter(today, -daysAgo);
    return {
      hireDate: dayAfter(endDate, -daysStayed),
      endDate,
      status: "archived",
      employmentState: "archived",
      archivedAt: `${endDate}T13:00:00Z`,
    } as const;
  };
  return {
    1: { hireDate: dayAfter(today, -5900) },
    14: left(75, 1570),
    18: { hireDate: dayAfter(today, 12), employmentState: "upcoming" },
    23: { healthNotes: "حساسية من البنسلين" },
    25: { hireDate: dayAfter(today, -9) },
    32: left(16, 3450), // the people in Aleppo still name him as their manager
    51: { employmentState: "leaving" },
    60: { nameEn: null },
    65: left(160, 410),
    76: { disability: "ضعف سمع خفيف" },
    88: { nameEn: null },
    101: left(40, 2930),
    103: {
      nameAr: null,
      nameEn: "Emre Kaya",
      firstNameAr: null,
      fatherNameAr: null,
      familyNameAr: null,
      motherNameAr: null,
      birthPlace: "غازي عنتاب",
      nationality: "TR",
      nationalId: null,
      passportNumber: "U20457316",
      emergencyContactName: "Elif Kaya",
      hireDate: dayAfter(today, -410),
    },
    126: left(400, 830),
  };
}

const titleKeys = Object.keys(titles) as TitleKey[];
const jobTitles = Object.values(titles).map(({ nameAr, nameEn }, index) => ({
  nameAr,
  nameEn,
  code: `J${index + 11}`,
}));
const headcount = { empty: 1, standard: 130, large: 10_000 };

/** The demo company's structure and people: the same at every start, with all days counted from `today`. */
export function makePeople(today: string, size: keyof typeof headcount) {
  const departments: DepartmentSeed[] = [];
  const employees: EmployeeSeed[] = [];
  const makePerson = makePersonMaker(today);
  const special = specialCases(today);
  const isFull = () => employees.length === headcount[size];

  /** Parents come first, and a manager before their people. */
  function open(unit: Unit, above?: { departmentPlace: number; headPlace: number; unit: Unit }) {
    if (isFull()) return;
    const location = unit.location ?? above?.unit.location;
    const costCenter = unit.costCenter ?? above?.unit.costCenter ?? 1;
    const locationPlace = location ?? 1;
    const branchPlace = locations[locationPlace - 1]?.branchPlace ?? 1;
    const departmentPlace = departments.length + 1;
    const headPlace = employees.length + 1;

    function hire(title: TitleKey, managerPlace: number | null) {
      if (isFull()) return;
      const place = employees.length + 1;
      employees.push({
        employeeCode: "",
        ...makePerson(
          { place, title: titles[title], branchPlace, leads: place === headPlace },
          signInPeople.find((one) => one.place === place),
        ),
        passportNumber: null,
        healthNotes: null,
        disability: null,
        photoFileId: null,
        endDate: null,
        status: "active",
        employmentState: "active",
        archivedAt: null,
        rehireOfEmployeeId: null,
        customFields: {},
        legalEntityPlace: branches[branchPlace - 1]?.legalEntityPlace ?? 1,
        branchPlace,
        departmentPlace,
        jobTitlePlace: titleKeys.indexOf(title) + 1,
        managerPlace,
        locationPlace,
        costCenterPlace: costCenter,
        ...special[place],
      });
    }

    departments.push({
      nameAr: unit.nameAr,
      nameEn: unit.nameEn,
      code: String(100 + departmentPlace),
      parentPlace: above?.departmentPlace ?? null,
      branchPlace: location ? branchPlace : null,
      headPlace,
      costCenterPlace: costCenter,
    });
    hire(unit.head, above?.headPlace ?? null);
    for (const [title, count] of Object.entries(unit.staff ?? {}) as [TitleKey, number][])
      for (let left = count; left > 0; left--) hire(title, headPlace);
    for (const child of unit.units ?? [])
      open(child, { departmentPlace, headPlace, unit: { ...unit, location, costCenter } });
  }

  open(company);
  for (let number = 1; !isFull(); number++) open(region(number), { departmentPlace: 1, headPlace: 1, unit: company });

  // The company numbers its people in the order in which they come.
  [...employees]
    .sort((one, other) => (one.hireDate < other.hireDate ? -1 : 1))
    .forEach((employee, index) => {
      employee.employeeCode = String(1001 + index);
    });

  const some = <Row>(rows: Row[]) => (size === "empty" ? rows.slice(0, 1) : rows);
  return {
    legalEntities: some(legalEntities),
    branches: some(branches),
    departments,
    jobTitles: some(jobTitles),
    costCenters: some(costCenters),
    locations: some(locations),
    employees,
  };
}
