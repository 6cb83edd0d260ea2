/*
 * Turns requests for official letters into issued, numbered PDFs and carries out what HR does with
 * them afterwards. A request is checked when it is filed; its approval fixes text, salary and
 * number and adds both a letter and a paper that can be verified. The letter then stays in
 * "rendering" until the passing of time attaches its file and makes it valid. Preview and issue
 * share the same wording code, so what is shown beforehand matches the letter but for its number
 * and salary. Later moves go through moveLetter, which keeps letter and paper in step on
 * revocation.
 */
import { html } from "hono/html";
import type * as v from "valibot";
import { ReasonInput } from "../../src/contracts/body";
import { LetterDecisionFields } from "../../src/contracts/decision-fields";
import { Letter, LetterPreview, type LetterType, salaryBases } from "../../src/contracts/letters";
import { LetterListQuery, LetterRequestData, PreviewLetterRequest } from "../../src/contracts/letters-bodies";
import { currencyCodes, type Money, pageOf, record } from "../../src/contracts/values";
import type { Company } from "../company";
import type { Asker } from "../core/access";
import { dayOf } from "../core/clock";
import { isInForce } from "../core/dated-rows";
import { respondWithFile } from "../core/files";
import { money } from "../core/money";
import { PageQuery, takePage } from "../core/paging";
import { makePdf } from "../core/pdf";
import { printedDay, printedMoney, printedText } from "../core/printed";
import { checked, Refusal, wrongField } from "../core/refusal";
import type { Language, Route } from "../core/server";
import type { MakeTable } from "../core/table";
import { fillIn, particularsOf } from "../employees/particulars";
import type { WithPayroll } from "../payroll/area";
import type { RequestRow } from "../requests/engine";
import type { IssuedDocuments } from "./issued-documents";
import { seedLetterTypes } from "./letter-types";

type Asked = v.InferOutput<typeof LetterRequestData>;
type Decided = v.InferOutput<typeof LetterDecisionFields>;
/** Its text stays as it was issued, whatever becomes of its type. */
type LetterRow = Letter & {
  title: string;
  text: string;
  /** Its file will not come until somebody has it made again. */
  isStuck: boolean;
};

/**
 * How long a letter has to rest in "rendering", in milliseconds, before its file is made.
 */
const renderingMs = 2_000;

/** Official letters: what they say, and how they are issued. */
export function setUpLetters(table: MakeTable, company: WithPayroll & { issuedDocuments: IssuedDocuments }) {
  const { access, clock, employees, events, files, insurances, issuedDocuments, legalEntities } = company;
  const { leaveRequests, notify, passingTime, payComponents, payValues, requests, userOf, users } = company;
  const letterTypes = seedLetterTypes(table);
  const letters = table<LetterRow>("letters", "LETTER_NOT_FOUND");
  // The cast rests on the filing below, which has checked the data against this very shape.
  const askedIn = ({ data }: RequestRow) => data as Asked;

  /** What somebody is paid in a month, or the part of it that is insured. */
  function salaryOf(employeeId: string, basis: Letter["salaryBasis"], day: string): Money[] {
    if (basis === "none") return [];
    // Gives an empty list when no insurance is in force on that day or it states no wage.
    if (basis === "insured") return [insurances.inForce(employeeId, day)?.insuredWage ?? []].flat();
    const paid = payValues.where((row) => row.employeeId === employeeId && isInForce(row, day));
    // Only earnings are summed; components of another kind, in force or not, do not lower the
    // figure.
    const earned = paid.filter(({ payComponentId }) => payComponents.get(payComponentId).kind === "earning");
    // Currencies are not converted into each other: somebody paid in two gets two amounts, in the
    // order of currencyCodes.
    return currencyCodes.flatMap((currency) => {
      const amounts = earned.filter(({ amount }) => amount.currency === currency).map(({ amount }) => amount.amount);
      // Adds whole ten-thousandths to avoid the drift of binary fractions: 0.1 and 0.2 become 1000
      // and 2000, and 3000 gives back 0.3. A currency whose sum is zero is left out.
      const sum = amounts.reduce((total, amount) => total + Math.round(Number(amount) * 10_000), 0);
      return sum ? money(String(sum / 10_000), currency) : [];
    });
  }

  type Wording = {
    employeeId: string;
    type: LetterType;
    asked: Asked;
    decided?: Decided;
    letter?: Record<string, string>;
  };

  /** The letter's text; without a number and a salary while it is only asked for. */
  function textOf({ employeeId, type, asked, decided = {}, letter = {} }: Wording) {
    const { language } = asked;
    // A text written by whoever decides takes precedence over the type's own, but only in the
    // language the letter was asked for.
    const body = decided.bodyOverride?.[language] ?? (language === "ar" ? type.bodyAr : type.bodyEn);
    if (!body) throw new Refusal("LETTER_TYPE_INCOMPLETE");
    const leave = leaveRequests.peek(asked.leaveRequestId);
    // The addressee set at the decision goes before the one asked for, and a general phrase fills
    // the gap. The letter's number and salary are spread in last and are missing during a preview.
    const particular = particularsOf(company, language, employees.get(employeeId), {
      letter: {
        addressee:
          decided.addressee ?? asked.addressee ?? (language === "ar" ? "من يهمه الأمر" : "Whom it may concern"),
        date: printedDay(language, clock.today()),
        leaveFrom: leave && printedDay(language, leave.startDate),
        leaveTo: leave && printedDay(language, leave.endDate),
        ...letter,
      },
    });
    return fillIn(body, particular);
  }

  // Prefers the name in the letter's language, then the other one, then the code. An English
  // letter of a type named only in Arabic thus gets the Arabic title.
  const titleOf = ({ nameAr, nameEn, code }: LetterType, language: Language) =>
    (language === "ar" ? (nameAr ?? nameEn) : (nameEn ?? nameAr)) ?? code;

  /** Checks what somebody asks for. */
  function check(data: Asked, employeeId: string) {
    const type = letterTypes.get(data.letterTypeId);
    // An inactive or archived type is refused as though it did not exist.
    if (!type.active || type.archivedAt) throw new Refusal("LETTER_TYPE_NOT_FOUND");
    const hasLeft = employees.get(employeeId).status === "archived";
    // Somebody who has left cannot have a type meant for "in_service", and somebody still here
    // none meant for "after_exit". A type available to "any" passes both ways.
    if (type.availability === (hasLeft ? "in_service" : "after_exit")) throw new Refusal("LETTER_TYPE_NOT_AVAILABLE");
    if (!(data.language === "ar" ? type.bodyAr : type.bodyEn)) throw new Refusal("LETTER_TYPE_INCOMPLETE");
    const leave = leaveRequests.peek(data.leaveRequestId);
    // The leave must belong to the employee the letter is about and be approved; one that is not
    // found fails as well.
    const isTheirs = leave?.employeeId === employeeId && leave.status === "approved";
    // A missing leave is an error only for types that need one, but a leave that is given has to
    // be right for every type. The two cases get different codes on the same field.
    if (type.needsLeave && !data.leaveRequestId) throw wrongField("leaveRequestId", "REQUIRED");
    if (data.leaveRequestId && !isTheirs) throw wrongField("leaveRequestId", "INVALID_VALUE");
    return type;
  }

  function preview(data: Asked, employeeId: string): LetterPreview {
    // Runs the same checks as a filing, so a letter that could not be requested is not previewed
    // either.
    const type = check(data, employeeId);
    const { language } = data;
    const text = textOf({ employeeId, type, asked: data });
    const title = titleOf(type, language);
    // The html tag from Hono escapes title and text, so characters such as < in an addressee
    // appear as written.
    return {
      html: printedText(company, language, title, html`<h1>${title}</h1><p>${text}</p>`),
      language,
      salaryMode: type.salaryMode,
    };
  }

  /** The approved request becomes a numbered letter, whose file takes a moment. */
  function issue(request: RequestRow, decided: Decided, by: string) {
    const asked = askedIn(request);
    const { subjectEmployeeId: employeeId } = request;
    const type = letterTypes.get(asked.letterTypeId);
    const { language } = asked;
    // A type without salary overrules whatever the decision says. Otherwise the decision's choice
    // counts, and the type's default stands in for it.
    const salaryBasis = type.salaryMode === "none" ? "none" : (decided.salaryBasis ?? type.defaultSalaryBasis);
    // Asks whether the one user who decided may read this employee's pay. Without that right,
    // approving would reveal a salary the approver may not see, so the refusal comes before paper
    // or letter is added.
    const showsPay = access.holdersOf("payProfile.read", employeeId, [users.get(by)]).length > 0;
    if (salaryBasis !== "none" && !showsPay) throw new Refusal("LETTER_SALARY_NOT_VISIBLE");

    const issuedOn = clock.today();
    // Counts on from the seeded example LT-000042: the first letter is LT-000043, and with 10
    // letters present the next is LT-000053. The numbers stay unique only as long as no letter is
    // removed from the table.
    const referenceNo = `LT-${String(letters.all().length + 43).padStart(6, "0")}`;
    const salary = salaryOf(employeeId, salaryBasis, issuedOn).map((amount) => printedMoney(language, amount));
    const legalEntityId = employees.get(employeeId).legalEntityId ?? legalEntities.idAt(1);
    // Added before the letter, which stores its id. The token is a UUID without hyphens, 32
    // hexadecimal digits, and becomes the last part of the link for checking.
    const paper = issuedDocuments.add({
      token: crypto.randomUUID().replaceAll("-", ""),
      kind: "letter",
      titleAr: type.nameAr,
      titleEn: type.nameEn,
      referenceNo,
      issuedOn,
      period: null,
      status: "valid",
      legalEntityId,
      employeeId,
    });
    // Title, text and template version are copied in, so later changes to the type or the employee
    // leave the letter as it is. Amounts in several currencies are joined by a plus sign within
    // the text.
    letters.add({
      requestId: request.id,
      employeeId,
      letterTypeId: type.id,
      templateVersion: type.templateVersion,
      legalEntityId,
      issuedDocumentId: paper.id,
      referenceNo,
      issuedOn,
      language,
      addressee: decided.addressee ?? asked.addressee ?? null,
      salaryBasis,
      salaryAsOf: salaryBasis === "none" ? null : issuedOn,
      fileId: null,
      status: "rendering",
      stampedStatus: asked.stampedCopy ? "requested" : "none",
      revokedAt: null,
      revokeReasonCode: null,
      handedOverAt: null,
      isStuck: false,
      title: titleOf(type, language),
      text: textOf({
        employeeId,
        type,
        asked,
        decided,
        letter: { number: referenceNo, salary: salary.join(" + ") },
      }),
    });
  }

  /** Its file is ready: the employee hears of it. */
  function finish(letter: LetterRow) {
    const { id, employeeId, issuedDocumentId, language, referenceNo, text, title } = letter;
    const { token } = issuedDocuments.get(issuedDocumentId);
    // The file is added first so that its id can be stored on the letter.
    const file = files.all.add({
      purpose: "issued_letter",
      originalName: `${referenceNo}.pdf`,
      contentType: "application/pdf",
      sizeBytes: text.length,
      uploadedBy: null,
      attachedTo: id,
      // The PDF is made from the origin it is given, so the link for checking leads to the address
      // under which the server is being reached.
      content: (origin) => {
        const link = `${origin}/verify/${token}`;
        const check = language === "ar" ? "للتحقق من هذا الكتاب:" : "To check this letter:";
        // The link is printed between two Unicode isolates, which keep it in left-to-right order
        // within an Arabic line.
        return makePdf(language, title, [
          { text: title, size: 18, align: "center" },
          { text, size: 12, space: 24 },
          { text: `${check}\n\u2066${link}\u2069`, size: 9, space: 48, link },
        ]);
      },
    });
    // From here on the letter is valid, so the next pass no longer selects it and the employee is
    // told once.
    letters.set(id, { status: "valid", fileId: file.id });
    // An employee without a user account gets the letter all the same, just no notification.
    const reader = userOf(employeeId);
    if (reader) notify([reader], "letter.issued", {}, { entityType: "letter", entityId: id });
    events.publish("letters.letter.rendered");
  }
  function finishLetters() {
    // A letter is ready once its last update lies at least two seconds back. Stuck ones are passed
    // over until the "render" move frees them.
    const since = clock.after(-renderingMs);
    const isReady = ({ status, isStuck, updatedAt }: LetterRow) =>
      status === "rendering" && !isStuck && updatedAt <= since;
    for (const letter of letters.where(isReady)) finish(letter);
  }
  // Also returned from this setup, so that the planned past can finish letters at a chosen time.
  passingTime.eachMoment(finishLetters);
  // A file may be read by the employee whose letter it belongs to and by those with the right to
  // read that employee's letters. A file whose letter cannot be found is refused.
  files.letRead("issued_letter", (asker, { attachedTo }) => {
    const letter = letters.peek(attachedTo);
    return (
      letter !== undefined && (letter.employeeId === asker.employeeId || asker.may("letter.read", letter.employeeId))
    );
  });

  requests.define("letter", {
    file: (filing) => {
      const { data } = checked(record({ data: LetterRequestData }), filing) as { data: Asked };
      const type = check(data, filing.subjectEmployeeId);
      // Bars only employees asking for themselves. HR may still file such a type on somebody's
      // behalf, as with the experience certificate.
      if (!type.employeeCanRequest && filing.asker.employeeId === filing.subjectEmployeeId)
        throw new Refusal("LETTER_TYPE_NOT_AVAILABLE");
      return { data };
    },
    example: { letterTypeId: letterTypes.idAt(2) },
    fields: () => LetterDecisionFields,
    // What the approver sees: the data asked for, the possible salary bases with the type's
    // default, the employee's letters of the past 365 days, and the text as it would read now.
    context: (request) => {
      const asked = askedIn(request);
      const type = letterTypes.get(asked.letterTypeId);
      const { subjectEmployeeId } = request;
      const yearAgo = dayOf(clock.after(-365 * 86_400_000));
      return {
        ...asked,
        letterTypeCode: type.code,
        salaryMode: type.salaryMode,
        bases: salaryBases,
        defaultSalaryBasis: type.defaultSalaryBasis,
        recent: letters
          .where(({ employeeId, issuedOn }) => employeeId === subjectEmployeeId && issuedOn > yearAgo)
          .map(({ id, letterTypeId, issuedOn }) => ({ id, letterTypeId, issuedOn })),
        preview: preview(asked, subjectEmployeeId).html,
      };
    },
    on: {
      // Without any fields in the decision, the letter follows the request and the defaults of its
      // type.
      approved: (request, decision) => issue(request, decision?.fields ?? {}, decision?.decidedBy ?? ""),
    },
  });

  return { letterTypes, letters, finishLetters, previewLetter: preview };
}

/**
 * What each move is recorded as, when it is allowed and which fields it sets. A stamped copy goes
 * from "requested" to "ready" to "handed_over", without skipping a step. A revoked letter allows
 * no further move, since none of them starts from "revoked".
 */
const moves = {
  render: { verb: "renderRetried", from: ({ status }: Letter) => status === "rendering", change: { isStuck: false } },
  "stamped-ready": {
    verb: "stampedReady",
    from: ({ status, stampedStatus }: Letter) => status === "valid" && stampedStatus === "requested",
    change: { stampedStatus: "ready" },
  },
  "handed-over": {
    verb: "handedOver",
    from: ({ status, stampedStatus }: Letter) => status === "valid" && stampedStatus === "ready",
    change: { stampedStatus: "handed_over" },
  },
  revoke: { verb: "revoked", from: ({ status }: Letter) => status === "valid", change: { status: "revoked" } },
} as const;

export type LetterMove = keyof typeof moves;

/** What HR does with a letter that has been issued. */
export function moveLetter(
  company: Company,
  asker: Asker,
  before: LetterRow,
  name: LetterMove,
  body: ReasonInput = {},
) {
  const { audit, clock, events, issuedDocuments, letters, notify, userOf } = company;
  const { verb, from, change } = moves[name];
  // The route has asked for this right in general; here it is asked for the employee the letter is
  // about.
  asker.demand("letter.issue", before.employeeId);
  if (!from(before)) throw new Refusal("LETTER_INVALID_TRANSITION");
  const moved = audit(`letters.letter.${verb}`, {
    by: asker,
    body,
    before,
    change: () => {
      // The paper has a status of its own, and it is the one shown to whoever checks the code.
      // Without this line a revoked letter would still verify as valid.
      if (verb === "revoked") issuedDocuments.set(before.issuedDocumentId, { status: "voided" });
      // The time and the reason depend on the moment and the body, so they cannot stand in the
      // table of moves.
      return letters.set(before.id, {
        ...change,
        ...(verb === "handedOver" && { handedOverAt: clock.now() }),
        ...(verb === "revoked" && { revokedAt: clock.now(), revokeReasonCode: body.reasonCode ?? null }),
      });
    },
  });
  // Of these moves only a stamped copy that is ready concerns the employee at once, as it can now
  // be collected. For the others this is false, and nobody is notified.
  const reader = verb === "stampedReady" && userOf(before.employeeId);
  if (reader) notify([reader], "letter.stampedReady", {}, { entityType: "letter", entityId: before.id });
  events.publish(`letters.letter.${verb}`);
  return moved;
}

export function letterRoutes(route: Route, company: Company) {
  const { files, letters, previewLetter } = company;
  const listed = (rows: LetterRow[], page: PageQuery) =>
    takePage(
      rows.sort((one, other) => other.createdAt.localeCompare(one.createdAt)),
      page,
    );

  route("GET /letters", {
    needs: "letter.read",
    query: LetterListQuery,
    answer: pageOf(Letter),
    // Days are compared as text. The default "9" for the end sorts after a day such as 2025-03-01,
    // so without a given end the range is open. Letters of employees outside the asker's reach are
    // dropped without an error, before the page is cut.
    handle: ({ asker, query: { status, employeeId, from = "", to = "9", ...page } }) =>
      listed(
        letters.where(
          (letter) =>
            asker.may("letter.read", letter.employeeId) &&
            (!status || letter.status === status) &&
            (!employeeId || letter.employeeId === employeeId) &&
            letter.issuedOn >= from &&
            letter.issuedOn <= to,
        ),
        page,
      ),
  });
  route("GET /me/letters", {
    query: PageQuery,
    answer: pageOf(Letter),
    handle: ({ asker, query }) =>
      listed(
        letters.where(({ employeeId }) => employeeId === asker.employeeId),
        query,
      ),
  });
  route("POST /me/requests/preview", {
    body: PreviewLetterRequest,
    answer: LetterPreview,
    handle: ({ asker, body }) => {
      // A preview is about the asker, so a user who is not an employee has nothing to preview.
      if (!asker.employeeId) throw new Refusal("FORBIDDEN");
      return previewLetter(body.data, asker.employeeId);
    },
  });

  // Both download routes share this handler and differ in who may read. A letter the asker may not
  // read is refused like one that does not exist, and that test comes before the one for the file,
  // so a stranger does not learn that it is still rendering.
  const file = (
    call: "GET /letters/:id/file" | "GET /me/letters/:id/file",
    mayRead: (asker: Asker, letter: Letter) => boolean,
  ) =>
    route(call, {
      handle: ({ asker, params, context }) => {
        const letter = letters.get(params.id);
        if (!mayRead(asker, letter)) throw new Refusal("LETTER_NOT_FOUND");
        if (!letter.fileId) throw new Refusal("LETTER_RENDER_PENDING");
        return respondWithFile(files.all.get(letter.fileId), context);
      },
    });
  file("GET /letters/:id/file", (asker, { employeeId }) => asker.may("letter.read", employeeId));
  // A revoked letter can no longer be downloaded by its employee, while the route for HR above
  // still gives it out.
  file(
    "GET /me/letters/:id/file",
    (asker, { employeeId, status }) => asker.employeeId === employeeId && status !== "revoked",
  );

  // One route per entry of the table of moves, so a new move gets its route by being added there.
  for (const name of Object.keys(moves) as LetterMove[])
    route(`POST /letters/:id/${name}`, {
      needs: "letter.issue",
      body: ReasonInput,
      answer: Letter,
      // The letter is fetched together with the version from the If-Match header, so that a move
      // is based on the state the caller has seen.
      handle: ({ asker, params, ifMatch, body }) =>
        moveLetter(company, asker, letters.expect(params.id, ifMatch), name, body),
    });
}
