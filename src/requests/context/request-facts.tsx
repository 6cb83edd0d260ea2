import type { ReactNode } from "react";
import { useFileUrl } from "../../client/api/file-links";
import { MoneyAmount } from "../../client/kit/values";
import { isolate, useFormat, useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { RequestType } from "../../contracts/request-types";
import { currencyCodes } from "../../contracts/values";
import { type FreeObject, listIn, objectIn, textIn } from "../free-json";
import type { WorkItemSummary } from "../work-items";
import classes from "./context.module.css";
import { PanelRows } from "./panel-rows";
import type { ContextPanelProps } from "./request-context";

/** What was asked for, where the request itself tells it. */
export function RequestFacts({ request, specific, summary }: ContextPanelProps) {
  const t = useT();
  const words = useWords();
  const facts = factsByType[request.type]?.(specific, words, summary) ?? {};
  const rows = Object.entries(facts).map(([name, value]) => ({ label: t.or(`inbox.panel.${name}`, name), value }));
  return <PanelRows rows={rows} />;
}

/** Puts free values into words. What is missing, or is something else, becomes nothing. */
function useWords() {
  const t = useT();
  const nameOf = useLocalizedName();
  const { date, moment, month, number } = useFormat();
  const day = (value: unknown) => date(textIn(value));
  const name = (nameAr: unknown, nameEn: unknown) =>
    textIn(nameAr) && nameOf({ nameAr: textIn(nameAr), nameEn: textIn(nameEn) });
  return {
    t,
    day,
    moment: (value: unknown) => textIn(value) && moment(String(value)),
    days: (from: unknown, to: unknown) =>
      textIn(from) &&
      textIn(to) &&
      (from === to ? day(from) : t("inbox.panel.range", { from: day(from), to: day(to) })),
    number: (value: unknown) => {
      const known = typeof value === "number" || (textIn(value) && !Number.isNaN(Number(value)));
      return known ? number(value as number | string) : undefined;
    },
    count: (value: unknown) => number(listIn(value).length),
    money: (value: unknown) => {
      const { amount, currency: code } = objectIn(value) ?? {};
      const currency = currencyCodes.find((known) => known === code);
      return textIn(amount) && currency && <MoneyAmount value={{ amount: String(amount), currency }} />;
    },
    /** What a deduction takes in one month. */
    planLine: (line: unknown) => {
      const { month: of, days, amount } = objectIn(line) ?? {};
      const value = textIn(days) ?? textIn(amount);
      return textIn(of) && value ? [[month(String(of)), number(value)]] : [];
    },
    name,
    named: (value: unknown) => name(objectIn(value)?.ar, objectIn(value)?.en),
    /** A value of a list, by its name: `missions.scopes.abroad`. */
    coded: (list: string, code: unknown) => textIn(code) && t.or(`${list}.${code}`, String(code)),
    /** Texts that came alone or as the fields of an object; nothing has a word of its own. */
    joined: (value: unknown) => {
      const texts = Object.values(objectIn(value) ?? { value }).flatMap((part) => textIn(part) ?? []);
      return isolate(texts.join("، ") || t("inbox.panel.empty"));
    },
  };
}
type Words = ReturnType<typeof useWords>;

function NewPhoto({ fileId }: { fileId: string }) {
  return <img src={useFileUrl(fileId)} alt="" className={classes.photo} />;
}

type Facts = { [name: string]: ReactNode };
type FactsOf = (specific: FreeObject, words: Words, summary: WorkItemSummary) => Facts;

const days: FactsOf = (_, words, { dates }) => ({ dates: words.days(dates?.from, dates?.to) });

const leaving: FactsOf = (exit, words) => {
  const { noticeDaysGiven: given, noticeDaysDue: due } = exit;
  return {
    reason: words.coded("offboarding.reasons", exit.reason),
    noticeDate: words.day(exit.noticeDate),
    lastWorkingDay: words.day(exit.lastWorkingDay),
    notice:
      typeof due === "number" &&
      words.t("inbox.panel.noticeDays", { given: words.number(given), due: words.number(due) }),
    leaveBalance: words.number(exit.leaveBalanceDays),
    openCustody: words.count(exit.openCustody),
    liveActions: words.number(exit.liveDisciplinaryActions),
    pendingRequests: words.count(exit.pendingRequests),
  };
};

/** The names of the facts are those of their labels. */
const factsByType: { [Type in RequestType]?: FactsOf } = {
  attendance_correction: days,
  overtime: days,
  shift_swap: days,

  letter: (letter, words) => ({
    letterType: textIn(letter.letterTypeCode),
    addressee: textIn(letter.addressee),
    purpose: textIn(letter.purpose),
    language: words.coded("letters.languages", letter.language),
    copies: words.number(letter.copies),
    stamped: letter.stampedCopy === true && words.t("inbox.panel.yes"),
    recentLetters: words.count(letter.recent),
  }),

  mission: (mission, words) => ({
    dates: words.days(mission.fromDate, mission.toDate),
    scope: words.coded("missions.scopes", mission.scope),
    missionDaysThisYear: words.number(mission.daysThisYear),
    recentMissions: words.count(mission.recent),
  }),

  ticket: ({ ticket, openTickets }, words) => {
    const { subject, body, priority } = objectIn(ticket) ?? {};
    return {
      subject: textIn(subject),
      body: textIn(body),
      priority: words.coded("tickets.priorities", priority),
      openTickets: words.number(openTickets),
    };
  },

  profile_change: ({ changes }, words) => {
    const changed = Object.entries(objectIn(changes) ?? {}).map(([field, change]) => {
      const { before, after } = objectIn(change) ?? {};
      const label = words.t.or(`inbox.panel.fields.${field}`, field);
      if (field === "photoFileId" && textIn(after)) return [label, <NewPhoto key={field} fileId={String(after)} />];
      return [label, words.t("inbox.panel.change", { before: words.joined(before), after: words.joined(after) })];
    });
    return Object.fromEntries(changed);
  },

  document_update: ({ documentTypeNameAr, documentTypeNameEn, ...papers }, words) => {
    const current = objectIn(papers.current);
    const document = objectIn(papers.document);
    const expiry = ({ expiresOn }: FreeObject) => words.day(expiresOn) || words.t("inbox.panel.noExpiry");
    return {
      documentType: words.name(documentTypeNameAr, documentTypeNameEn),
      currentExpiry: current ? expiry(current) : document && words.t("inbox.panel.noCurrent"),
      newExpiry: document && expiry(document),
      newIssued: words.day(document?.issuedOn),
    };
  },

  advance: ({ purpose, amount, installmentAmount, firstMonth, note }, words) => ({
    purpose: words.coded("inbox.panel.advancePurposes", purpose),
    amount: words.money(amount),
    installment: words.money(installmentAmount),
    firstMonth: textIn(firstMonth),
    note: textIn(note),
  }),

  announcement: ({ titleAr, titleEn, importance, audienceKind }, words) => ({
    title: words.name(titleAr, titleEn),
    importance: words.coded("inbox.panel.importanceLevels", importance),
    audience: words.coded("inbox.panel.audienceKinds", audienceKind),
  }),

  disciplinary_action: (action, words) => {
    const { investigationDone: isDone } = action;
    return {
      occurredOn: words.day(action.occurredOn),
      occurrence: words.number(action.occurrence),
      investigation:
        typeof isDone === "boolean" &&
        words.t(isDone ? "inbox.panel.investigationDone" : "inbox.panel.investigationNotDone"),
      penaltyDays: words.number(action.valueDays),
      penaltyAmount:
        words.money(action.valueAmount) || words.money({ amount: action.valueAmount, currency: action.valueCurrency }),
      [words.t("discipline.penalty")]: words.named(action.penalty),
      ...Object.fromEntries(listIn(action.executionPlan).flatMap(words.planLine)),
      deviation: textIn(action.deviationReason),
      history: words.count(action.history),
    };
  },

  disciplinary_appeal: ({ disciplinaryAction, grounds }, words) => {
    const { status, issuedAt } = objectIn(disciplinaryAction) ?? {};
    return {
      appealedAction: words.coded("discipline.actionStatus", status),
      issuedAt: words.moment(issuedAt),
      [words.t("discipline.me.grounds")]: textIn(grounds),
    };
  },

  resignation: leaving,
  termination: leaving,

  vacancy: ({ vacancy, replaced, department }, words) => {
    const { jobTitle, department: unit, headcount, targetStartOn } = objectIn(vacancy) ?? {};
    const now = objectIn(department);
    const counts = now && { occupied: words.number(now.occupied ?? 0), open: words.number(now.openVacancies ?? 0) };
    return {
      jobTitle: words.named(jobTitle),
      department: words.named(unit),
      headcount: words.number(headcount),
      targetStart: words.day(targetStartOn),
      replaces: words.named(objectIn(replaced)?.name),
      departmentNow: counts && words.t("inbox.panel.departmentCounts", counts),
    };
  },

  job_offer: ({ candidate, vacancy, offer, money }, words) => {
    const { jobTitle, department } = objectIn(vacancy) ?? {};
    const { startOn, inRange } = objectIn(offer) ?? {};
    const cost = objectIn(objectIn(money)?.cost);
    return {
      candidate: words.named(objectIn(candidate)?.name),
      jobTitle: words.named(jobTitle),
      department: words.named(department),
      startOn: words.day(startOn),
      inRange: typeof inRange === "boolean" && words.t(inRange ? "inbox.panel.yes" : "inbox.panel.outOfRange"),
      monthlyCost: words.money({ amount: cost?.usd, currency: "USD" }),
    };
  },
};
