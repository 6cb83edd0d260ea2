/*
 * Keeps the files that payroll runs give out, from the request to the download. A request adds a
 * queued row, and passing time moves it to generating and then to ready or failed. The laid-out
 * sheet is kept on the row, but the bytes are made at the first download and then held in memory
 * by output id. A locked run gets its usual files the first time they are listed. The routes check
 * permission by the kind of file and have audit carry out requests, regenerations and signed
 * copies.
 */
import { ReasonInput } from "../../src/contracts/body";
import {
  PayrollOutput,
  type PayrollOutputDownload,
  PayrollOutputDownloads,
  PayrollOutputJob,
  type PayrollOutputKind,
  PayrollOutputList,
  payrollOutputFormats,
  payrollOutputPermissions,
} from "../../src/contracts/payroll-outputs";
import { PayrollOutputRequest, PayrollOutputSignedCopyInput } from "../../src/contracts/payroll-outputs-bodies";
import type { Company } from "../company";
import type { Asker } from "../core/access";
import { Refusal, wrongField } from "../core/refusal";
import type { Route } from "../core/server";
import type { MakeTable, Stored } from "../core/table";
import type { WithRuns } from "./area";
import { fileAnswer } from "./file-answer";
import { payslipOf } from "./payslip";
import { payslipPdf } from "./payslip-pdf";
import { makeRunSheets, type SheetWish, titleOf } from "./run-sheets";
import { isFinal, type RunRow } from "./runs";
import { type PaySheet, rowsOf, toCsv, toPdf, totalsByCurrency, toWorkbook } from "./sheet";

/**
 * The sheet stays null until the file is ready, and for payslips even then. Nobody is told of a
 * failure where askedBy is null.
 */
type OutputRow = Stored & PayrollOutput & { sheet: PaySheet | null; askedBy: string | null };
type DownloadRow = Stored & PayrollOutputDownload & { outputId: string };
type Wish = Pick<PayrollOutput, "kind" | "format"> & Partial<PayrollOutput>;

/** What every locked run gives out, as far as there is something to list. The last one made is listed first. */
const usual: Wish[] = [
  { kind: "payslip_bundle", format: "pdf", locale: "ar" },
  { kind: "management_summary", format: "pdf", locale: "ar" },
  { kind: "tax_sheet", format: "xlsx", locale: "ar" },
  { kind: "insurance_sheet", format: "xlsx", locale: "ar" },
  { kind: "cash_sheet", format: "pdf", currency: "USD", locale: "ar" },
  { kind: "cash_sheet", format: "pdf", currency: "SYP", locale: "ar" },
  { kind: "sham_cash_file", format: "xlsx", currency: "SYP" },
  { kind: "bank_file", format: "xlsx", currency: "USD" },
  { kind: "bank_file", format: "xlsx", currency: "SYP" },
];

/**
 * Gives every field a value for new rows and for trial layouts. The kind is there for the type
 * alone, as each wish brings its own.
 */
const blank: SheetWish & Omit<Wish, "kind" | "format"> = {
  kind: "cash_sheet",
  locale: null,
  currency: null,
  paymentFileTemplateId: null,
  templateNameAr: null,
  templateNameEn: null,
  presetKey: null,
  institutionCode: null,
  insuranceEmployerNumber: null,
  branchId: null,
  employeeIds: null,
  isPartial: false,
  errorCode: null,
  errorEmployeeIds: [],
  rowCount: null,
  totals: null,
  issuedDocumentId: null,
  referenceNo: null,
  supersedesId: null,
  supersededAt: null,
  signedCopyFileIds: [],
  generatedAt: null,
};

/** The files of the runs. One takes a moment to be made; its bytes are put together when somebody takes it. */
export function makeOutputs(table: MakeTable, company: WithRuns) {
  const { clock, payrollRuns, pay, notify, passingTime } = company;
  const payrollOutputs = table<OutputRow>("payroll-outputs", "PAYROLL_OUTPUT_NOT_FOUND");
  const outputDownloads = table<DownloadRow>("payroll-output-downloads", "NOT_FOUND");
  const sheets = makeRunSheets(company);
  // Output id to the moment of the request in milliseconds, by the process's own time and not the
  // company's clock.
  const waiting = new Map<string, number>();

  // What the wish says wins over the fields above it, but the run, the status and the asker come
  // after it, so a request body cannot set them. The employee count covers the whole run, even for
  // a partial file.
  function request(run: RunRow, wish: Wish, askedBy: string | null) {
    const output = payrollOutputs.add({
      ...blank,
      employeeCount: pay.peopleIn(run).length,
      isPartial: Boolean(wish.employeeIds || wish.branchId),
      ...wish,
      payrollRunId: run.id,
      legalEntityId: run.legalEntityId,
      status: "queued",
      sheet: null,
      askedBy,
    } as Omit<OutputRow, keyof Stored>);
    waiting.set(output.id, Date.now());
    return output;
  }

  // The time can be passed in so that files of an earlier lock carry that moment.
  function finish(id: string, generatedAt = clock.now()) {
    const output = payrollOutputs.get(id);
    const run = payrollRuns.get(output.payrollRunId);
    // Taken off the list before the layout, so that an error thrown below does not bring the same
    // file back at every moment.
    waiting.delete(id);
    // Payslips have no sheet. People without a result are left out of the count and of the totals.
    if (output.kind === "payslip_bundle") {
      const people = sheets.peopleFor(run, output).flatMap(({ result }) => result ?? []);
      const totals = totalsByCurrency(people.flatMap(({ net }) => [net.SYP, net.USD]));
      return payrollOutputs.set(id, { status: "ready", rowCount: people.length, totals, generatedAt });
    }
    // The answer is a sheet, a failure with a code, or null. A null ends below as INTERNAL_ERROR
    // with no employees named.
    const sheet = sheets.sheetOf(run, output);
    if (sheet && !("code" in sheet))
      return payrollOutputs.set(id, {
        status: "ready",
        sheet,
        rowCount: rowsOf(sheet).length,
        totals: sheet.totals,
        generatedAt,
      });
    if (output.askedBy)
      notify([output.askedBy], "payrollOutput.failed", {}, { entityType: "payrollRun", entityId: run.id });
    return payrollOutputs.set(id, {
      status: "failed",
      errorCode: sheet?.code ?? "INTERNAL_ERROR",
      errorEmployeeIds: sheet?.employeeIds ?? [],
      generatedAt,
    });
  }

  passingTime.eachMoment(() => table.quietly(goOn));
  // At 300 ms a file is still queued, at 900 it is generating, at 1600 it is finished. If no
  // moment falls between 400 and 1500 ms, it goes straight from queued to its end. Finishing
  // deletes the current entry, which a Map allows during iteration.
  function goOn() {
    for (const [id, since] of waiting) {
      const age = Date.now() - since;
      if (age > 1500) finish(id);
      else if (age > 400 && payrollOutputs.get(id).status === "queued")
        payrollOutputs.set(id, { status: "generating" });
    }
  }

  // Only null means that there is nothing to list. A failure counts as listed, so a file that
  // cannot be made still shows up, with its error.
  const isListed = (run: RunRow, wish: Wish) =>
    wish.kind === "payslip_bundle" || sheets.sheetOf(run, { ...blank, ...wish }) !== null;
  const requestUsual = (run: RunRow, askedBy: string | null) =>
    usual.filter((wish) => isListed(run, wish)).map((wish) => request(run, wish, askedBy));

  // Promises are kept, not bytes, so that two downloads at the same time share one making. A
  // regenerated file has a new id and so an entry of its own.
  const files = new Map<string, Promise<Blob>>();
  function contentOf(output: OutputRow) {
    const { id, sheet, format, locale } = output;
    const make = async () => {
      if (sheet) return format === "pdf" ? toPdf(sheet) : format === "csv" ? toCsv(sheet) : toWorkbook(sheet);
      // Payslips are read from the run at the first download, not at the moment the row became
      // ready.
      const run = payrollRuns.get(output.payrollRunId);
      const people = sheets.peopleFor(run, output).filter(({ result }) => result);
      const language = locale ?? "ar";
      const slips = people.map((person) => payslipOf(company, run, person));
      return payslipPdf(company, language, titleOf("payslip_bundle", run.month, language), slips);
    };
    const file = files.get(id) ?? make();
    files.set(id, file);
    return file;
  }

  /** The files of a run; those of a past one were made when it was locked. */
  function listOf(run: RunRow) {
    // A function, because the rows have to be read again once the usual ones are added.
    const own = () => payrollOutputs.where(({ payrollRunId }) => payrollRunId === run.id);
    // This happens only while the run has no file at all. A single row added earlier would keep
    // the usual ones from ever being made, which is why a new request lists the run first.
    if (isFinal(run) && !own().length)
      for (const { id } of requestUsual(run, null)) {
        // Finished at once, so these skip the wait, and both of their dates are set to the time of
        // the lock.
        const { createdAt } = finish(id, run.lockedAt ?? clock.now());
        payrollOutputs.set(id, { createdAt: run.lockedAt ?? createdAt });
      }
    return own().reverse();
  }

  return {
    payrollOutputs,
    outputDownloads,
    outputs: {
      request,
      requestUsual,
      contentOf,
      sheetOf: sheets.sheetOf,
      of: (run: RunRow) => table.quietly(() => listOf(run)),
    },
  };
}

export function outputRoutes(route: Route, company: Company) {
  const { audit, clock, payrollRuns, payrollOutputs, outputDownloads, outputs, files } = company;
  files.letRead("payroll_cash_receipt", (asker) => asker.has("payrollRun.export"));

  // The kind's main permission is needed, and each extra one beyond the asker's own data. A kind
  // without extras needs the first alone.
  const mayHave = (asker: Asker, kind: PayrollOutputKind) => {
    const { permission, extra } = payrollOutputPermissions[kind];
    return asker.has(permission) && extra.every(asker.hasBeyondSelf);
  };
  // The routes that take an output id go through here, so that an id alone does not get around the
  // permission for its kind.
  function readable(asker: Asker, id: string) {
    const output = payrollOutputs.get(id);
    if (!mayHave(asker, output.kind)) throw new Refusal("PAYROLL_OUTPUT_SCOPE");
    return output;
  }

  route("GET /payroll-runs/:id/outputs", {
    needs: ["payrollRun.read", "payrollRun.export", "report.read.payroll"],
    answer: PayrollOutputList,
    // Kinds that the asker may not have are left out without an error.
    handle: ({ asker, params }) => ({
      data: outputs.of(payrollRuns.get(params.id)).filter(({ kind }) => mayHave(asker, kind)),
    }),
  });

  route("POST /payroll-runs/:id/outputs", {
    body: PayrollOutputRequest,
    answer: PayrollOutputJob,
    handle: ({ asker, params, body }) => {
      const run = payrollRuns.get(params.id);
      if (!mayHave(asker, body.kind)) throw new Refusal("PAYROLL_OUTPUT_SCOPE");
      if (!isFinal(run)) throw new Refusal("PAYROLL_OUTPUT_RUN_NOT_LOCKED");
      if (!payrollOutputFormats[body.kind].includes(body.format)) throw wrongField("format", "INVALID_VALUE");
      // Lays the sheet out once as a trial. Only null is refused here; a failure passes, and the
      // row then ends as failed with its code and employees.
      if (body.kind !== "payslip_bundle" && outputs.sheetOf(run, { ...blank, ...body }) === null)
        throw new Refusal("PAYROLL_OUTPUT_EMPTY");
      outputs.of(run); // those of the lock come before it
      const change = () => outputs.request(run, body, asker.user.id);
      const { id } = audit("payrollOutputs.payrollOutput.requested", { by: asker, change });
      // The job id is made up for the answer and not kept; the output id is the one to follow.
      return { jobId: crypto.randomUUID(), payrollOutputId: id };
    },
  });

  route("POST /payroll-outputs/:id/regenerate", {
    body: ReasonInput,
    answer: PayrollOutputJob,
    handle: ({ asker, params, body }) => {
      const old = readable(asker, params.id);
      // A file is replaced once at most, so replacements form a single chain, and the next one has
      // to start from the newest.
      if (old.supersededAt) throw new Refusal("PAYROLL_OUTPUT_SUPERSEDED");
      if (old.status !== "ready" && old.status !== "failed") throw new Refusal("PAYROLL_OUTPUT_NOT_READY");
      const { kind, format, locale, currency, institutionCode, branchId, employeeIds } = old;
      // Copies what was asked for and not what came of it: totals, errors and dates start from
      // blank again.
      const wish = { kind, format, locale, currency, institutionCode, branchId, employeeIds, supersedesId: old.id };
      const { id } = audit("payrollOutputs.payrollOutput.regenerated", {
        by: asker,
        body,
        // Marking the old row and adding the new one are a single audited change. The old row
        // stays and can still be downloaded if it was ready.
        change: () => {
          payrollOutputs.set(old.id, { supersededAt: clock.now() });
          return outputs.request(payrollRuns.get(old.payrollRunId), wish, asker.user.id);
        },
      });
      return { jobId: crypto.randomUUID(), payrollOutputId: id };
    },
  });

  route("GET /payroll-outputs/:id/content", {
    handle: async ({ asker, params }) => {
      const output = readable(asker, params.id);
      if (output.status !== "ready") throw new Refusal("PAYROLL_OUTPUT_NOT_READY");
      // Awaited before the download is noted, so a file that could not be put together leaves no
      // entry.
      const content = await outputs.contentOf(output);
      const isStaff = Boolean(asker.session.internalAccess);
      // Staff with internal access are noted in a field of their own, so exactly one of the two
      // ids is filled.
      outputDownloads.add({
        outputId: output.id,
        userId: isStaff ? null : asker.user.id,
        internalUserId: isStaff ? asker.user.id : null,
        via: "screen",
      });
      const { month } = payrollRuns.get(output.payrollRunId);
      // Empty parts drop out: a bank file in pounds without a locale becomes
      // bank_file-2026-05-SYP.xlsx.
      const parts = [output.kind, month, output.currency, output.locale].filter(Boolean);
      return fileAnswer(content, `${parts.join("-")}.${output.format}`);
    },
  });

  route("POST /payroll-outputs/:id/signed-copies", {
    needs: "payrollRun.export",
    body: PayrollOutputSignedCopyInput,
    answer: PayrollOutput,
    handle: ({ asker, params, body: { fileId } }) => {
      const before = readable(asker, params.id);
      if (before.kind !== "cash_sheet") throw new Refusal("PAYROLL_OUTPUT_NOT_CASH_SHEET");
      if (before.supersededAt) throw new Refusal("PAYROLL_OUTPUT_SUPERSEDED");
      if (before.status !== "ready") throw new Refusal("PAYROLL_OUTPUT_NOT_READY");
      // The file is attached first, so its id does not get into the list if attaching throws. The
      // list is built anew, which leaves the one in before as it was for the audit.
      const change = () => {
        files.attach([fileId], "payroll_cash_receipt", before.id, asker.user.id);
        return payrollOutputs.set(before.id, { signedCopyFileIds: [...before.signedCopyFileIds, fileId] });
      };
      return audit("payrollOutputs.payrollOutput.signedCopyAttached", { by: asker, before, change });
    },
  });

  route("GET /payroll-outputs/:id/downloads", {
    answer: PayrollOutputDownloads,
    // Permission for the file itself is needed to see who took it; the latest download comes
    // first.
    handle: ({ asker, params }) => {
      const { id } = readable(asker, params.id);
      return { data: outputDownloads.where(({ outputId }) => outputId === id).reverse() };
    },
  });
}
