/*
 * Defines the kinds of letter a company can issue and the routes to maintain them. A type holds
 * its wording in Arabic and English with placeholders in double braces, which are filled in when a
 * letter is previewed or issued. It also settles who may ask for the letter, whether it states a
 * salary and whether it needs a leave. Issued letters keep their own text and the version number
 * of the wording they came from, so a type can change without touching them.
 */
import { LetterType, letterHeadings } from "../../src/contracts/letters";
import { ChangeLetterType, LetterTypeInput, LetterTypeQuery } from "../../src/contracts/letters-bodies";
import { record } from "../../src/contracts/values";
import type { Company } from "../company";
import { catalogueRoutes } from "../core/catalogue";
import { wholeList } from "../core/paging";
import { wrongField } from "../core/refusal";
import type { Route } from "../core/server";
import type { Fields, MakeTable } from "../core/table";

const { ar, en } = letterHeadings;
/**
 * The opening of letters directed to somebody. The experience certificate and the club letter name
 * no addressee and use numberAndDate alone.
 */
const headed = { ar: ar.numberAndDate + ar.addressee, en: en.numberAndDate + en.addressee };

/**
 * What a type is unless it says otherwise. The seeds below and the creation of a type through the
 * routes share it, so a change here affects both.
 */
const blank = {
  nameAr: null,
  nameEn: null,
  bodyAr: null,
  bodyEn: null,
  templateVersion: 1,
  salaryMode: "none",
  defaultSalaryBasis: "none",
  needsLeave: false,
  employeeCanRequest: true,
  availability: "in_service",
  signerUserId: null,
  isSystem: false,
  active: true,
  archivedAt: null,
} satisfies Partial<LetterType>;
const builtIn = { ...blank, isSystem: true };

/**
 * Only the single-brace parts with a dollar sign are resolved when this code loads; the double
 * braces stay in the text for fillIn.
 */
const person = {
  ar: "{{employee.nameAr}}، الرقم الوظيفي {{employee.employeeCode}}",
  en: "{{employee.nameEn}}, employee number {{employee.employeeCode}}",
};
const close = {
  ar: "\n\nأعطي هذا الكتاب بناء على طلب صاحب العلاقة، دون أن تترتب على الشركة أي مسؤولية تجاه الغير.",
  en: "\n\nThis letter was issued at the employee's request and binds the company to no third party.",
};

/**
 * The order matters: the example request and the planned letters pick types by their place, so a
 * new type belongs at the end. The types also cover the refusals. Employees cannot request the
 * experience certificate for themselves, the housing loan letter has no English text, and the club
 * letter is inactive.
 */
const types: Fields<LetterType>[] = [
  {
    ...builtIn,
    code: "salary",
    nameAr: "تعريف بالراتب",
    nameEn: "Salary certificate",
    salaryMode: "required",
    defaultSalaryBasis: "actual",
    bodyAr: `${headed.ar}تشهد {{legalEntity.nameAr}} أن ${person.ar}، يعمل لديها منذ {{employee.hireDate}} بوظيفة {{jobTitle.nameAr}}، ويتقاضى راتباً شهرياً قدره {{letter.salary}}.${close.ar}`,
    bodyEn: `${headed.en}{{legalEntity.nameEn}} certifies that ${person.en}, has worked here since {{employee.hireDate}} as {{jobTitle.nameEn}}, with a monthly salary of {{letter.salary}}.${close.en}`,
  },
  {
    ...builtIn,
    code: "employment",
    nameAr: "إثبات عمل",
    nameEn: "Proof of employment",
    salaryMode: "optional",
    bodyAr: `${headed.ar}تشهد {{legalEntity.nameAr}} أن ${person.ar}، ما زال على رأس عمله لديها بوظيفة {{jobTitle.nameAr}} منذ {{employee.hireDate}}.\nالراتب الشهري: {{letter.salary}}${close.ar}`,
    bodyEn: `${headed.en}{{legalEntity.nameEn}} certifies that ${person.en}, has been employed here as {{jobTitle.nameEn}} since {{employee.hireDate}}.\nMonthly salary: {{letter.salary}}${close.en}`,
  },
  {
    ...builtIn,
    code: "embassy",
    nameAr: "كتاب سفارة",
    nameEn: "Embassy letter",
    salaryMode: "required",
    defaultSalaryBasis: "insured",
    needsLeave: true,
    bodyAr: `${headed.ar}تشهد {{legalEntity.nameAr}} أن ${person.ar}، يعمل لديها بوظيفة {{jobTitle.nameAr}} براتب شهري قدره {{letter.salary}}، وقد منح إجازة من {{letter.leaveFrom}} إلى {{letter.leaveTo}}، ويعود بعدها إلى عمله.${close.ar}`,
    bodyEn: `${headed.en}{{legalEntity.nameEn}} certifies that ${person.en}, works here as {{jobTitle.nameEn}} with a monthly salary of {{letter.salary}}. Leave has been granted from {{letter.leaveFrom}} to {{letter.leaveTo}}, after which the employee returns to work.${close.en}`,
  },
  {
    ...builtIn,
    code: "experience",
    nameAr: "شهادة خبرة",
    nameEn: "Experience certificate",
    employeeCanRequest: false,
    availability: "any",
    bodyAr: `${ar.numberAndDate}تشهد {{legalEntity.nameAr}} أن ${person.ar}، عمل لديها بوظيفة {{jobTitle.nameAr}} منذ {{employee.hireDate}}، وكان مثالاً في الالتزام وحسن الأداء.`,
    bodyEn: `${en.numberAndDate}{{legalEntity.nameEn}} certifies that ${person.en}, has worked here as {{jobTitle.nameEn}} since {{employee.hireDate}}, reliably and well.`,
  },
  {
    ...blank,
    code: "housing_loan",
    nameAr: "كتاب قرض سكني",
    nameEn: null,
    salaryMode: "required",
    defaultSalaryBasis: "insured",
    bodyAr: `${headed.ar}ترجو {{legalEntity.nameAr}} منح ${person.ar}، القرض السكني المطلوب، علماً أن راتبه الشهري {{letter.salary}}.`,
  },
  { ...blank, code: "club", nameAr: "كتاب نادي", nameEn: "Club letter", active: false, bodyAr: `${ar.numberAndDate}…` },
];

export const seedLetterTypes = (table: MakeTable) => table<LetterType>("letter-types", "LETTER_TYPE_NOT_FOUND", types);

export function letterTypeRoutes(route: Route, company: Company) {
  const { letterTypes } = company;
  catalogueRoutes(route, company, {
    path: "/letter-types",
    table: letterTypes,
    record: LetterType,
    query: record({ ...LetterTypeQuery.entries, ...wholeList }),
    create: LetterTypeInput,
    change: ChangeLetterType,
    blank,
    // Reading asks for no particular right, since employees need the types to choose from when
    // they request a letter.
    read: () => true,
    manage: "letterType.manage",
    action: "letters.letterType",
    check: (changes, before) => {
      // Without a before, a type is being created, and its code must not be taken. The letter
      // type's code is not compared again on later changes.
      if (!before && letterTypes.find(({ code }) => code === (changes as LetterTypeInput).code))
        throw wrongField("code", "INVALID_VALUE");
      const { bodyAr, bodyEn } = changes;
      // Sending the same text again is no new wording, and neither is a change of name or salary
      // mode.
      const isNewText = before && ((bodyAr && bodyAr !== before.bodyAr) || (bodyEn && bodyEn !== before.bodyEn));
      // At version 3, a new Arabic text gives 4, and new texts in both languages at once also give
      // 4. Undefined adds nothing to the change.
      return isNewText ? { templateVersion: before.templateVersion + 1 } : undefined;
    },
    // Built-in types are refused here; those a company has added itself pass.
    release: ({ isSystem }) => {
      if (isSystem) throw wrongField("isSystem", "INVALID_VALUE");
    },
  });
}
