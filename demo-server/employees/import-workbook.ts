import type { CellStyle, CellValue, Sheet, WriteSheet } from "hucre/xlsx";
import { importLimits } from "../../src/contracts/employee-import";
import type { Language } from "../core/server";

let loaded: Promise<typeof import("hucre/xlsx")> | undefined;
/** Only who reads or writes a workbook loads what it takes. */
export const library = () => (loaded ??= import("hucre/xlsx"));

export type Cell = CellValue;

export type TemplateColumn = {
  header: string;
  isText: boolean;
  isDate: boolean;
  /** Offered in a list. */
  choices: string[];
  /** Anything else is refused, not only unusual. */
  isClosed: boolean;
  /** For the sheet of instructions. */
  need: string;
  help: string;
};

const sheetTexts = {
  ar: { employees: "الموظفين", instructions: "تعليمات", heads: ["العمود", "مطلوب؟", "شو بتكتب"], issues: "الأخطاء" },
  en: {
    employees: "Employees",
    instructions: "Instructions",
    heads: ["Column", "Required?", "What to write"],
    issues: "Issues",
  },
};
/** The column that an error file adds. It says nothing when the file comes back. */
export const isIssuesHeader = (header: string) => [sheetTexts.ar.issues, sheetTexts.en.issues].includes(header);

const bold: CellStyle = { font: { bold: true }, alignment: { wrapText: true, vertical: "center" } };
const red = "FFFFC7CE";

const letterOf = (index: number): string =>
  (index >= 26 ? letterOf(Math.floor(index / 26) - 1) : "") + String.fromCharCode(65 + (index % 26));

/** One sheet to fill in, one that explains it, and a hidden one with what its lists offer. */
export async function writeTemplate(language: Language, columns: TemplateColumn[], rows: CellValue[][]) {
  const { writeXlsx } = await library();
  const texts = sheetTexts[language];
  const view = { rightToLeft: language === "ar" };
  const lastRow = importLimits.dataRows + 1;
  // An empty cell has its format too, so that a number typed into it keeps its first zero.
  const empty = Array.from({ length: importLimits.dataRows - rows.length }, () => columns.map(() => null));
  const offered = columns.map(({ choices }) => choices);
  const longest = Math.max(...offered.map(({ length }) => length));

  const employees: WriteSheet = {
    name: texts.employees,
    view,
    freezePane: { rows: 1 },
    columns: columns.map(({ isText, isDate }) => ({
      width: 18,
      numFmt: isText ? "@" : isDate ? "yyyy-mm-dd" : undefined,
    })),
    rows: [columns.map(({ header }) => header), ...rows, ...empty],
    cells: new Map(columns.map((_, index) => [`0,${index}`, { style: bold }])),
    dataValidations: columns.flatMap(({ choices, isClosed }, index) => {
      if (!choices.length) return [];
      const own = letterOf(index);
      return {
        type: "list" as const,
        range: `${own}2:${own}${lastRow}`,
        formula1: `Lists!$${own}$1:$${own}$${choices.length}`,
        allowBlank: true,
        showErrorMessage: isClosed,
        errorStyle: "warning" as const,
      };
    }),
  };
  const instructions: WriteSheet = {
    name: texts.instructions,
    view,
    columns: [{ width: 28 }, { width: 16 }, { width: 90 }],
    rows: [texts.heads, ...columns.map(({ header, need, help }) => [header, need, help])],
    cells: new Map(texts.heads.map((_, index) => [`0,${index}`, { style: bold }])),
  };
  const lists: WriteSheet = {
    name: "Lists",
    hidden: true,
    rows: Array.from({ length: longest }, (_, row) => offered.map((choices) => choices[row] ?? null)),
  };
  return writeXlsx({ sheets: [employees, instructions, lists] });
}

/** The sheet with the employees: their first row is the headers. */
export async function readSheet(bytes: Uint8Array, isHeader: (text: string) => boolean): Promise<CellValue[][]> {
  const { readXlsx } = await library();
  const { sheets } = await readXlsx(bytes, { sheets: ({ hidden }) => !hidden });
  return sheetIn(sheets, isHeader)?.rows ?? [];
}

const sheetIn = (sheets: Sheet[], isHeader: (text: string) => boolean) => {
  const known = ({ rows }: Sheet) => (rows[0] ?? []).filter((cell) => isHeader(String(cell ?? ""))).length;
  return [...sheets].sort((one, other) => known(other) - known(one))[0];
};

export type Mark = { row: number; column: number | null; text: string };

/** The same file with the wrong cells coloured, and what is wrong beside them. */
export async function markSheet(
  bytes: Uint8Array,
  language: Language,
  isHeader: (text: string) => boolean,
  marks: Mark[],
) {
  const { openXlsx, saveXlsx } = await library();
  const workbook = await openXlsx(bytes, { readStyles: true });
  const sheet = sheetIn(workbook.sheets, isHeader);
  if (!sheet) return bytes;
  const headers = sheet.rows[0] ?? [];
  const old = headers.findIndex((header) => isIssuesHeader(String(header)));
  const column = old < 0 ? headers.length : old;
  const cells = new Map(sheet.cells);
  const paint = (key: string, fill: CellStyle["fill"]) => {
    const [row = 0, at = 0] = key.split(",").map(Number);
    const cell = cells.get(key) ?? { value: sheet.rows[row]?.[at] ?? null, type: "string" as const };
    cells.set(key, { ...cell, style: { ...cell.style, fill } });
  };
  for (const [key, { style }] of cells)
    if (style?.fill?.type === "pattern" && style.fill.fgColor?.rgb === red) paint(key, undefined);

  const notes = new Map<number, string[]>();
  for (const { row, column: at, text } of marks) {
    notes.set(row, [...(notes.get(row) ?? []), text]);
    if (at !== null) paint(`${row - 1},${at}`, { type: "pattern", pattern: "solid", fgColor: { rgb: red } });
  }
  for (const [index, row] of sheet.rows.entries()) {
    while (row.length < column) row.push(null);
    row[column] = index ? (notes.get(index + 1)?.join("\n") ?? null) : sheetTexts[language].issues;
    cells.delete(`${index},${column}`);
  }
  sheet.cells = cells;
  sheet.columns = headers.map((_, index) => (index === column ? { width: 60 } : (sheet.columns?.[index] ?? {})));
  return saveXlsx(workbook);
}

/** Whether a package is one that may be unpacked: its directory says how much lies in it. */
export function isWithinLimits(bytes: Uint8Array) {
  const view = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength);
  let end = bytes.length - 22;
  while (end >= 0 && view.getUint32(end, true) !== 0x06054b50) end--;
  if (end < 0) return false;
  const entries = view.getUint16(end + 10, true);
  let at = view.getUint32(end + 16, true);
  let size = 0;
  for (let entry = 0; entry < entries; entry++) {
    if (at + 46 > end || view.getUint32(at, true) !== 0x02014b50) return false;
    size += view.getUint32(at + 24, true);
    at += 46 + view.getUint16(at + 28, true) + view.getUint16(at + 30, true) + view.getUint16(at + 32, true);
  }
  return entries <= importLimits.zipEntries && size <= importLimits.unzippedBytes;
}
