/** What a station's screen shows. Whether it is genuine and new enough is the server's to say. */
export function parseStationQr(text: string) {
  const found = /^zqr1\.([0-9a-f-]{36})\.(\d{1,15})\.([\w-]{10,64})$/i.exec(text.trim());
  const [, stationId = "", slot = "", mac = ""] = found ?? [];
  return found && text.trim().startsWith("zqr1") ? { stationId, slot, mac } : null;
}
