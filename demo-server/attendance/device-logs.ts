import type { PunchImport } from "../../src/contracts/devices";

export type LogLine = { pin: string /** By the device's own clock. */; at: string };
type Log = { format: PunchImport["format"]; lines: LogLine[]; invalid: number };

const moment = /(\d{4})[-/](\d\d)[-/](\d\d)\s+(\d\d:\d\d:\d\d)/;

function readMoment(text: string) {
  const [, year, month, day, time] = moment.exec(text) ?? [];
  const at = `${year}-${month}-${day}T${time}`;
  return Number.isNaN(Date.parse(`${at}Z`)) ? null : at;
}

/** Reads what a device writes on a stick, in either form; null when it is neither. */
export function readLog(text: string): Log | null {
  const rows = text.split(/\r?\n/).filter((row) => row.trim());
  const header = rows[0]?.split("\t").map((name) => name.trim()) ?? [];
  const [pinColumn, timeColumn] = [header.indexOf("EnNo"), header.indexOf("DateTime")];
  const isTable = pinColumn >= 0 && timeColumn >= 0;
  const read = (row: string): LogLine | null => {
    const cells = row.trim().split(isTable ? "\t" : /\s+/);
    // The table pads its numbers with zeros; the plain log has them as they are typed on the device.
    const pin = isTable ? cells[pinColumn]?.trim().replace(/^0+(?=.)/, "") : cells[0];
    const at = readMoment(isTable ? (cells[timeColumn] ?? "") : cells.slice(1, 3).join(" "));
    return pin && at && /^[\dA-Za-z]{1,24}$/.test(pin) ? { pin, at } : null;
  };
  const found = (isTable ? rows.slice(1) : rows).map(read);
  const lines = found.filter((line) => line !== null);
  if (lines.length === 0) return null;
  return { format: isTable ? "glog_txt" : "attlog_dat", lines, invalid: found.length - lines.length };
}
