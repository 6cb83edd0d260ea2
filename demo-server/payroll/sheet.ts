/*
 * Defines the sheet that payroll outputs share and writes it as a workbook, a CSV file or a PDF.
 * The three writers take the same rows, in which amounts are hundredths, and each converts them at
 * the last moment. sumRow supplies the closing row for all of them, so the formats agree on
 * totals. An optional layout shapes the workbook and the CSV but has no effect on the PDF.
 */
import type { WriteSheet } from "hucre/xlsx";
import { defaultCsv, type PaymentFileSpec } from "../../src/contracts/payment-files";
import { currencyCodes, type Money } from "../../src/contracts/values";
import { openPdf, type Pdf } from "../core/pdf";
import type { Language } from "../core/server";
import { library } from "../employees/import-workbook";
import { toCents, toMoney } from "./cents";

/**
 * The kind decides alignment, number format and whether a column is summed.
 */
export type SheetColumn = {
  header: string;
  /** Amounts are given in hundredths. */
  kind: "text" | "number" | "amount";
  /**
   * Read by the workbook, where it changes the number format and not the value. Left out, it means
   * 2.
   */
  decimals?: 0 | 2;
  /** Its share of the width on paper. */
  width?: number;
};
/**
 * Null is an empty cell: it prints as nothing and adds 0 to a sum.
 */
type Cell = string | number | null;

/** A list that payroll gives out, whatever file it becomes. */
export type PaySheet = {
  title: string;
  /** What stands under the title on paper. */
  facts: string[];
  /**
   * Cells are matched to columns by position, so each full row must follow this order.
   */
  columns: SheetColumn[];
  /** A part has a title of its own when there are several. */
  parts: { title: string | null; rows: Cell[][] }[];
  /** The row under all others, with its label in the first text column. */
  sum: string | null;
  /** What its amounts add up to. */
  totals: Money[];
  layout?: Pick<PaymentFileSpec, "headerRow" | "csv" | "sheetName" | "amount">;
  language: Language;
};

export const rowsOf = ({ parts }: PaySheet) => parts.flatMap(({ rows }) => rows);

/** Sums by currency, of payments or lines. */
export function totalsByCurrency(amounts: Money[]): Money[] {
  // Added up in hundredths, as whole numbers, so that many small amounts do not gather rounding
  // errors.
  const sums = { SYP: 0, USD: 0 };
  for (const { amount, currency } of amounts) sums[currency] += toCents(amount);
  // The order is that of currencyCodes, whatever order the amounts came in. A currency that sums
  // to 0 is left out, so no amounts at all give an empty list.
  return currencyCodes.flatMap((currency) => (sums[currency] ? toMoney(sums[currency], currency) : []));
}

function sumRow({ columns, sum }: PaySheet, rows: Cell[][]): Cell[] | null {
  if (sum === null) return null;
  // Without a text column this is -1, and the row then carries sums but no label.
  const labelAt = columns.findIndex(({ kind }) => kind === "text");
  return columns.map(({ kind }, index) => {
    // Columns of kind number, such as the running number, are not summed.
    if (kind === "amount") return rows.reduce((total, row) => total + Number(row[index] ?? 0), 0);
    return index === labelAt ? sum : null;
  });
}

export async function toWorkbook(sheet: PaySheet) {
  const { writeXlsx } = await library();
  const { columns, layout, language, title } = sheet;
  const hasHeader = layout?.headerRow ?? true;
  // 123456 hundredths become 1234.56, while a plain number such as a head count stays as it is.
  const inUnits = (row: Cell[]) =>
    row.map((cell, index) => (columns[index]?.kind === "amount" && typeof cell === "number" ? cell / 100 : cell));
  // Summed from the hundredths and converted afterwards, like the other rows.
  const last = sumRow(sheet, rowsOf(sheet));
  // Excel refuses tab names with these characters or with more than 31 of them, so a title is cut
  // to fit; a name from the layout is used as given. The text format keeps leading zeros in codes
  // and account numbers.
  const written: WriteSheet = {
    name: layout?.sheetName ?? title.replace(/[[\]:*?/\\]/g, " ").slice(0, 31),
    view: { rightToLeft: language === "ar" },
    freezePane: hasHeader ? { rows: 1 } : undefined,
    columns: columns.map(({ kind, decimals = 2 }) => ({
      width: kind === "text" ? 26 : 16,
      numFmt: kind === "text" ? "@" : kind === "amount" ? (decimals ? "#,##0.00" : "#,##0") : "0",
    })),
    rows: [
      ...(hasHeader ? [columns.map(({ header }) => header)] : []),
      ...rowsOf(sheet).map(inUnits),
      ...(last ? [inUnits(last)] : []),
    ],
    cells: new Map(
      hasHeader ? columns.map((_, index) => [`0,${index}`, { style: { font: { bold: true } } }] as const) : [],
    ),
  };
  return new Blob([(await writeXlsx({ sheets: [written] })) as Uint8Array<ArrayBuffer>], {
    type: "application/vnd.openxmlformats-officedocument.spreadsheetml.sheet",
  });
}

/** An amount as a bank wants it: never shortened. */
function amountText(cents: number, { decimals, decimalSeparator, thousandsSeparator }: PaymentFileSpec["amount"]) {
  const [whole = "", fraction = ""] = (cents / 100).toFixed(2).split(".");
  // Puts the separator wherever a multiple of three digits remains, but not in front of the first
  // digit: 1234567 becomes 1,234,567. An empty separator leaves the digits as they are.
  const grouped = whole.replace(/\B(?=(\d{3})+$)/g, thousandsSeparator);
  return decimals ? `${grouped}${decimalSeparator}${fraction}` : grouped;
}

export function toCsv(sheet: PaySheet) {
  const { columns, layout } = sheet;
  const { delimiter, encoding, lineEnding, quote } = layout?.csv ?? defaultCsv;
  const amount = layout?.amount ?? { decimals: 2, decimalSeparator: ".", thousandsSeparator: "" };
  const textOf = (cell: Cell, index: number) =>
    columns[index]?.kind === "amount" && typeof cell === "number" ? amountText(cell, amount) : String(cell ?? "");
  // Besides the setting, a delimiter, quote or line break in the text forces quotes, since it
  // would otherwise split the field. Inner quotes are doubled, so a"b becomes "a""b".
  const quoted = (text: string) =>
    quote === "always" || text.includes(delimiter) || /["\r\n]/.test(text) ? `"${text.replaceAll('"', '""')}"` : text;
  const last = sumRow(sheet, rowsOf(sheet));
  // Headers skip textOf because they are text already, even above a column of amounts.
  const lines = [
    ...((layout?.headerRow ?? true) ? [columns.map(({ header }) => header)] : []),
    ...[...rowsOf(sheet), ...(last ? [last] : [])].map((row) => row.map(textOf)),
  ];
  const end = lineEnding === "crlf" ? "\r\n" : "\n";
  // The last line gets its line ending too.
  const text = lines.map((line) => line.map(quoted).join(delimiter) + end).join("");
  // The mark at the front lets spreadsheet programs recognise UTF-8, which Arabic names depend on.
  return new Blob([encoding === "utf8_bom" ? "\ufeff" : "", text], { type: "text/csv" });
}

/**
 * Used for both languages, so Arabic sheets show the same digits and commas. Trailing zeros are
 * dropped: 1500.50 prints as 1,500.5.
 */
const figure = new Intl.NumberFormat("en-US", { maximumFractionDigits: 2 });

export async function toPdf(sheet: PaySheet) {
  const { language, title, facts, columns, parts } = sheet;
  const pdf = await openPdf(language, title, { margin: 40 });
  let y = pdf.edge;
  // A long title takes several lines, and y moves down with each so that the facts start below the
  // last one.
  for (const line of pdf.wrap(title, 16)) {
    pdf.write(line, { y, size: 16 });
    y += 26;
  }
  for (const fact of facts) {
    pdf.write(fact, { y, size: 10, color: "#555" });
    y += 16;
  }
  const table = makeTable(pdf, columns, y + 10);
  for (const { title: name, rows } of parts) {
    // A row of one cell spans the whole table, which turns the part's title into a band.
    if (name) table.row([name], { isHead: true });
    for (const row of rows) table.row(row);
    // Subtotals appear under titled parts alone; an untitled part would only repeat the grand
    // total below.
    const own = name && sumRow(sheet, rows);
    if (own) table.row(own, { isBold: true });
  }
  const last = sumRow(sheet, rowsOf(sheet));
  if (last) table.row(last, { isHead: true });
  return pdf.close();
}

/** Rows as high as their longest text; each page begins with the headers. */
function makeTable(pdf: Pdf, columns: SheetColumn[], top: number) {
  const size = 9;
  const lineHeight = 13;
  // Widths are relative, and a column without one counts as 1. Shares of 2, 1 and 1 get half, a
  // quarter and a quarter of the room.
  const share = columns.reduce((sum, { width = 1 }) => sum + width, 0);
  const widths = columns.map(({ width = 1 }) => (pdf.room * width) / share);
  let y = top;

  const textOf = (cell: Cell, kind: SheetColumn["kind"]) => {
    if (cell === null) return "";
    if (typeof cell === "string") return cell;
    // The isolating characters keep a minus sign and the commas in place within right-to-left
    // text.
    return `\u2066${figure.format(kind === "amount" ? cell / 100 : cell)}\u2069`;
  };
  function draw(cells: string[], { isHead = false, isBold = false }, spans = false) {
    // The 8 leaves 4 points free on either side of the text, matching the offsets used when it is
    // written.
    const lines = cells.map((text, index) => pdf.wrap(text, size, spans ? pdf.room : (widths[index] ?? 0) - 8));
    // The tallest cell sets the height: two lines give 2 * 13 + 6 = 32.
    const height = Math.max(...lines.map(({ length }) => length)) * lineHeight + 6;
    // Painted before the text, which would otherwise be covered. Other rows get a thin line at the
    // bottom, thicker under a subtotal.
    if (isHead) pdf.document.rect(pdf.edge, y, pdf.room, height).fill("#EFE6E9");
    else pdf.document.rect(pdf.edge, y + height - 0.5, pdf.room, isBold ? 1 : 0.5).fill("#BBB");
    let from = 0;
    for (const [index, own] of lines.entries()) {
      const width = spans ? pdf.room : (widths[index] ?? 0);
      // In a right-to-left document the columns are mirrored: with a room of 500, a first column
      // of 100 starts 400 from the edge.
      const left = pdf.isRtl ? pdf.edge + pdf.room - from - width : pdf.edge + from;
      const align = columns[index]?.kind === "text" || spans ? "start" : "end";
      for (const [place, line] of own.entries())
        pdf.write(line, { y: y + 3 + place * lineHeight, size, align, left: left + 4, width: width - 8 });
      from += width;
    }
    y += height;
  }
  const headers = () =>
    draw(
      columns.map(({ header }) => header),
      { isHead: true },
    );
  headers();
  return {
    row: (cells: Cell[], looks: { isHead?: boolean; isBold?: boolean } = {}) => {
      // The position is tested before the row is drawn, and y must be reset before the headers,
      // which are drawn at y. They go through draw and not row, so they cannot set off another
      // page.
      if (y > pdf.page.height - pdf.edge - 40) {
        pdf.newPage();
        y = pdf.edge;
        headers();
      }
      draw(
        cells.map((cell, index) => textOf(cell, columns[index]?.kind ?? "text")),
        looks,
        cells.length === 1 && columns.length > 1,
      );
    },
  };
}
