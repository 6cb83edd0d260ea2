import type { EmploymentContract } from "../../src/contracts/employment-contracts";
import type { Ground } from "../company";
import { addDays } from "../core/clock";
import { scan } from "../core/paper";
import { createContract, signContract, voidContract } from "./contracts";
import { addDocument } from "./documents";
import { publishDescription } from "./job-descriptions";
import { contractTemplates, descriptions, documentTypes } from "./paper-seed";
import { decideReview } from "./probation";
import { type TitleKey, titles } from "./structure";

/** How many days ago the company moved its files here; what follows it happens a day or more later. */
const moveIn = 428;
const probationDays = 90;

type Reason = { decision: "confirmed" | "not_confirmed" | "extended"; reasonCode: string };
const decisions: Record<number, Reason | "late"> = {
  61: { decision: "not_confirmed", reasonCode: "attendance" },
  84: { decision: "extended", reasonCode: "needs_more_time" },
  121: "late",
};
const unsigned = [18, 24, 25, 31];
const withoutContract = [63];
const withoutIdentity = [25, 68, 110];

/** Papers with an end, by place: the type, and in how many days it comes. */
const expiring: [place: number, code: string, inDays: number][] = [
  [23, "driving_licence", 24],
  [45, "passport", 640],
  [66, "health_card", -31],
  [74, "health_card", 19],
  [103, "passport", 41],
  [103, "work_permit", 17],
  [124, "driving_licence", -11],
  [127, "driving_licence", 12],
  ...[60, 62, 64, 67, 69, 75, 78, 86, 91].map((place): [number, string, number] => [
    place,
    "health_card",
    90 + place * 3,
  ]),
  ...[123, 125, 128, 129].map((place): [number, string, number] => [place, "driving_licence", place * 5]),
];

/** What was filed, agreed and published: plans it for the company's past. */
export function planPapers(company: Ground) {
  const { clock, diary, options, employees, jobTitles, probationReviews, files } = company;
  if (options.company === "empty") return;
  const { plan } = diary;
  const today = clock.today();
  const hr = company.somebody("hr");
  const people = employees.all().slice(0, 130);
  const nameOf = (id: string) => employees.get(id).nameEn ?? employees.get(id).employeeCode;

  plan(moveIn + 1, () => {
    const created = { by: hr };
    for (const type of documentTypes)
      company.audit("documents.documentType.created", {
        ...created,
        change: () => company.documentTypes.add({ ...type, archivedAt: null }),
      });
    for (const template of contractTemplates)
      company.audit("documents.contractTemplate.created", {
        ...created,
        change: () => company.contractTemplates.add({ ...template, templateVersion: 1, archivedAt: null }),
      });
  });
  for (const [title, versions] of Object.entries(descriptions))
    for (const [index, version] of versions.entries())
      plan(400 - index * 130, () => {
        const job = jobTitles.find(({ nameEn }) => nameEn === titles[title as TitleKey].nameEn);
        publishDescription(company, hr, job?.id ?? "", version);
      });

  const typeOf = (code: string) => company.documentTypes.find((type) => type.code === code);
  function file(id: string, code: string, issuedOn: string | null = null, expiresOn: string | null = null) {
    const type = typeOf(code);
    const fileId = scan(files, hr, "employee_document", `${type?.nameAr}.pdf`, `${type?.nameEn} of ${nameOf(id)}`);
    return addDocument(company, hr, id, { documentTypeId: type?.id ?? "", fileId, issuedOn, expiresOn });
  }

  const templateOf = (contractType: EmploymentContract["contractType"]) =>
    company.contractTemplates.find((template) => template.contractType === contractType)?.id;
  function contract(id: string, startDate: string, endDate?: string, probationEndDate?: string) {
    const contractType = endDate ? "fixed" : "indefinite";
    const templateId = templateOf(contractType);
    return createContract(company, hr, id, { contractType, startDate, endDate, probationEndDate, templateId });
  }
  function sign({ id, employeeId, version, startDate }: EmploymentContract) {
    const signedFileId = scan(files, hr, "employment_contract", "عقد موقع.pdf", `Contract of ${nameOf(employeeId)}`);
    return signContract(company, hr, id, version, { signedOn: addDays(startDate, 3), signedFileId });
  }

  for (const [index, { id, hireDate, endDate: left }] of people.entries()) {
    const place = index + 1;
    const daysSince = Math.round((Date.parse(today) - Date.parse(hireDate)) / 86_400_000);
    const isNew = daysSince <= moveIn;
    const start = isNew ? Math.max(daysSince, 1) + 1 : moveIn;

    if (!withoutIdentity.includes(place)) plan(start, () => file(id, "national_id"));
    if (withoutContract.includes(place)) continue;

    // Two work from year to year: one contract has just ended, the other ends soon.
    const lastDay = { 31: addDays(today, 26), 52: addDays(today, -12) }[place];
    if (place === 23)
      plan(start, () => {
        const mistake = contract(id, hireDate, addDays(hireDate, 364));
        voidContract(company, hr, mistake.id, mistake.version, { reasonCode: "data_entry_error" });
      });
    plan(start, () => {
      const probationEnd = isNew ? addDays(hireDate, probationDays) : undefined;
      const added = contract(id, hireDate, lastDay, probationEnd);
      if (!unsigned.includes(place)) sign(added);
    });

    const decision = decisions[place] ?? { decision: "confirmed", reasonCode: "meets_expectations" };
    if (!isNew || daysSince < probationDays || decision === "late" || left) continue;
    plan(daysSince - probationDays + 6, () => {
      const review = probationReviews.find(({ employeeId, status }) => employeeId === id && status === "pending");
      if (!review) return;
      const extendedTo = decision.decision === "extended" ? addDays(review.probationEndDate, 60) : undefined;
      decideReview(company, hr, review.id, review.version, { ...decision, extendedTo });
    });
  }

  for (const [place, code, inDays] of expiring) {
    const id = employees.idAt(place);
    const expiresOn = addDays(today, inDays);
    plan(Math.min(200 + place, 300), () => file(id, code, addDays(expiresOn, -1826), expiresOn));
  }
  // The company looks through what people hand in by themselves.
  for (const [place, status] of [
    [23, "pending_review"],
    [26, "rejected"],
  ] as const)
    plan(4, () => company.employeeDocuments.set(file(employees.idAt(place), "degree").id, { status }));
}
