import type { TenantPublicInfo } from "../../src/contracts/company";
import type { Employee } from "../../src/contracts/employees";
import { type Person, people } from "./people";

const company: TenantPublicInfo = {
  nameAr: "شركة التجربة",
  nameEn: "Trial Company",
  defaultLocale: "ar",
  defaultNumerals: "latn",
  defaultTheme: "system",
  tone: "warm",
  loginMethods: ["password"],
  mode: "cloud",
};

const employeeOf = ({ id, code, nameAr, nameEn, hiredOn }: Person, index: number): Employee => ({
  id,
  version: 1,
  createdAt: "2024-01-01T08:00:00Z",
  updatedAt: "2024-01-01T08:00:00Z",
  employeeCode: code,
  nameAr,
  nameEn,
  firstNameAr: null,
  fatherNameAr: null,
  familyNameAr: null,
  gender: "female",
  nationality: null,
  maritalStatus: null,
  mobile: null,
  email: null,
  address: null,
  emergencyContactName: null,
  emergencyContactPhone: null,
  emergencyContactRelation: null,
  photoFileId: null,
  hireDate: hiredOn,
  endDate: null,
  status: "active",
  employmentState: "active",
  archivedAt: null,
  rehireOfEmployeeId: null,
  userId: index % 2 ? null : id.replace("0000", "9999"),
  legalEntityId: null,
  branchId: null,
  departmentId: null,
  jobTitleId: null,
  managerEmployeeId: null,
  customFields: {},
});

function answer({ pathname, searchParams }: URL): unknown {
  if (pathname === "/api/v1/tenant") return company;
  if (pathname !== "/api/v1/employees") return null;
  const q = searchParams.get("q")?.toLowerCase() ?? "";
  const found = people.map(employeeOf).filter(({ nameAr, nameEn }) => `${nameAr} ${nameEn}`.toLowerCase().includes(q));
  return { data: found, nextCursor: null };
}

/** The few calls of the kit page, answered in the page; nobody is signed in. Gives the addresses that were asked. */
export function answerKitCalls() {
  const asked: string[] = [];
  globalThis.fetch = async (input) => {
    const url = new URL(String(input), location.origin);
    asked.push(url.pathname.replace("/api/v1", "") + url.search);
    const body = answer(url);
    if (body) return Response.json(body);
    return Response.json({ code: "UNAUTHENTICATED", message: "", requestId: null }, { status: 401 });
  };
  return asked;
}
