import type { Employee } from "../../contracts/employees";

/** How a field is shown and asked for. `ltr` is for codes, numbers and foreign letters. */
export type FieldKind = "text" | "ltr" | "long" | "date" | "gender" | "marital";

const groups = {
  basic: {
    employeeCode: "ltr",
    nameAr: "text",
    nameEn: "ltr",
    firstNameAr: "text",
    fatherNameAr: "text",
    familyNameAr: "text",
    gender: "gender",
    maritalStatus: "marital",
    nationality: "ltr",
  },
  contact: {
    mobile: "ltr",
    email: "ltr",
    address: "long",
    emergencyContactName: "text",
    emergencyContactPhone: "ltr",
    emergencyContactRelation: "text",
  },
  identity: {
    motherNameAr: "text",
    birthDate: "date",
    birthPlace: "text",
    nationalId: "ltr",
    passportNumber: "ltr",
    socialInsuranceNumber: "ltr",
  },
  health: { healthNotes: "long", disability: "long" },
} as const satisfies Record<string, { [Name in keyof Employee]?: FieldKind }>;

type Groups = typeof groups;
export type PersonalFieldGroup = keyof Groups;
export type PersonalField = { [Group in PersonalFieldGroup]: keyof Groups[Group] }[PersonalFieldGroup];

/** The fields of a group that the server lets the reader see: the others are absent from the record. */
export const personalFields = (employee: Employee, group: PersonalFieldGroup) =>
  (Object.entries(groups[group]) as [PersonalField, FieldKind][]).filter(([name]) => employee[name] !== undefined);

export const personalFieldGroups = Object.keys(groups) as PersonalFieldGroup[];
