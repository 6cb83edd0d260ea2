import { hasPermission } from "../../client/session/session-data";
import type { Me } from "../../contracts/me";
import type { MessageKey } from "../../messages/keys";
import type { OrgKind } from "../access";
import type { OrgItem } from "./structure-data";
import { descendantIds, flattenTree } from "./tree";

/** The units of the company that the user may read. */
export type OrgUnits = { [Kind in OrgKind]: OrgItem<Kind>[] };

export type OrgField = {
  key: string;
  label: MessageKey;
  description?: MessageKey;
  /** What to say while it is empty. */
  required?: MessageKey;
  maxLength?: number;
  ltr?: boolean;
  options?: { value: string; label: string }[];
  /** What an empty choice means; without it the choice cannot be taken back. */
  noneLabel?: MessageKey;
};

const text = <const Key extends string>(key: Key, maxLength = 200) =>
  ({ key, label: `org.fields.${key}`, maxLength }) as const;
const ltrText = <const Key extends string>(key: Key, maxLength = 200) => ({ ...text(key, maxLength), ltr: true });

const names = [text("nameAr"), ltrText("nameEn")];
const addresses = [text("addressAr", 500), ltrText("addressEn", 500)];
const code = { ...ltrText("code", 50), description: "org.fields.codeHint" } as const;

type Setting = {
  me: Me;
  nameOf: (unit: OrgItem) => string;
  /** The unit whose form it is; null for a new one. */
  item: OrgItem | null;
};

/** What the form of a unit asks for. */
export function orgFields(kind: OrgKind, units: OrgUnits, { me, nameOf, item }: Setting): OrgField[] {
  const choices = (list: OrgItem[]) => list.map((unit) => ({ value: unit.id, label: nameOf(unit) }));
  const branch = { key: "branchId", label: "org.fields.branch", options: choices(units.branches) } as const;

  const own: Record<OrgKind, (OrgField | false)[]> = {
    "legal-entities": [
      code,
      ltrText("commercialRegisterNumber", 50),
      ltrText("insuranceEmployerNumber", 50),
      ltrText("taxNumber", 50),
    ],
    branches: [
      isMultiEntity(units) && {
        key: "legalEntityId",
        label: "org.fields.legalEntity",
        required: "org.fields.legalEntityRequired",
        options: choices(units["legal-entities"]),
      },
      code,
      ...addresses,
      { ...ltrText("insuranceEmployerNumber", 50), description: "org.fields.branchInsuranceHint" },
    ],
    departments: [
      {
        key: "parentId",
        label: "org.fields.parent",
        noneLabel: "org.fields.parentNone",
        options: parentChoices(units.departments, item, nameOf),
      },
      { ...branch, noneLabel: "org.fields.allBranches" },
      code,
      hasPermission(me, "costCenter.read") && {
        key: "defaultCostCenterId",
        label: "org.fields.defaultCostCenter",
        description: "org.fields.defaultCostCenterHint",
        noneLabel: "org.fields.none",
        options: choices(units["cost-centers"]),
      },
    ],
    "job-titles": [code],
    "cost-centers": [{ ...ltrText("code", 50), required: "org.fields.codeRequired" }],
    locations: [{ ...branch, required: "org.fields.branchRequired" }, ...addresses],
  };
  return [...names, ...own[kind].filter((field) => field !== false)];
}

export const isMultiEntity = (units: OrgUnits) => units["legal-entities"].length > 1;

/** The tree of departments, without the one that is edited and those under it: no department lies under itself. */
function parentChoices(departments: OrgItem<"departments">[], edited: OrgItem | null, nameOf: Setting["nameOf"]) {
  const left = edited ? descendantIds(departments, edited.id).add(edited.id) : new Set();
  return flattenTree(departments)
    .filter(({ item }) => !left.has(item.id))
    .map(({ item, depth }) => ({ value: item.id, label: "— ".repeat(depth) + nameOf(item) }));
}
