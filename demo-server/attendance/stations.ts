/*
 * Keeps the stations, issues their pairing codes and checks the QR codes that displays show. A
 * display and the server share the station's qrSecret: the display signs its id and the current
 * time slot, a phone passes that on with its punch, and checkQr computes the signature again. Time
 * is judged by the moment of the punch, not by its arrival. In a company with a second branch,
 * some stations are there from the start.
 */
import { hmac } from "@noble/hashes/hmac.js";
import { sha256 } from "@noble/hashes/sha2.js";
import type { PunchBody } from "../../src/contracts/punch-body";
import type { Station } from "../../src/contracts/stations";
import { Refusal } from "../core/refusal";
import type { MakeTable, Stored } from "../core/table";
import type { Office } from "../requests/area";

export type StationRow = Stored &
  Station & { token: string | null; qrSecret: string; pairing: { code: string; expiresAt: string } | null };

type NewStation = Pick<Station, "kind" | "nameAr" | "nameEn" | "branchId"> & Partial<Station>;

const pairingTime = 10 * 60_000;
const letters = "ABCDEFGHJKLMNPQRSTUVWXYZ23456789"; // none that is taken for another

/**
 * Base64 with the two signs that are special in addresses replaced and the padding cut off: 32
 * bytes give 43 characters.
 */
export const base64Url = (bytes: Uint8Array) =>
  btoa(String.fromCharCode(...bytes))
    .replaceAll("+", "-")
    .replaceAll("/", "_")
    .replace(/=+$/, "");
const randomBytes = (count: number) => crypto.getRandomValues(new Uint8Array(count));
const utf8 = new TextEncoder();

/** The shared screens where people punch. */
export function setUpStations(table: MakeTable, { branches, clock, employees, setting }: Office) {
  const stations = table<StationRow>("stations", "NOT_FOUND");
  const add = (station: NewStation) =>
    stations.add({
      locationId: null,
      allowAllBranches: false,
      paired: false,
      pairedAt: null,
      lastSeenAt: null,
      clockOffsetMs: null,
      appVersion: null,
      revokedAt: null,
      token: null,
      qrSecret: base64Url(randomBytes(32)),
      pairing: null,
      ...station,
    });
  // idAt counts from 1, so these are the first two branches.
  const [damascus, aleppo] = [branches.idAt(1), branches.idAt(2)];
  const hoursAgo = (hours: number) => clock.after(-hours * 3_600_000);
  // The token is new at every setup, so one from an earlier run no longer works.
  const inUse = { paired: true, pairedAt: hoursAgo(2000), lastSeenAt: hoursAgo(0.1), token: crypto.randomUUID() };
  if (branches.peek(aleppo)) {
    add({ kind: "kiosk", nameAr: "المدخل الرئيسي", nameEn: "Main entrance", branchId: damascus });
    add({ kind: "qr_display", nameAr: "شاشة الاستقبال", nameEn: "Reception screen", branchId: damascus });
    add({
      kind: "kiosk",
      nameAr: "بوابة المعمل",
      nameEn: "Plant gate",
      branchId: aleppo,
      allowAllBranches: true,
      ...inUse,
    });
    const revokedAt = hoursAgo(700);
    add({ kind: "kiosk", nameAr: "المستودع القديم", nameEn: "Old warehouse", branchId: damascus, revokedAt });
  }

  /** The code on a station's screen, which anybody's phone may show to the server. */
  function isSigned({ qrSecret }: StationRow, { stationId, slot, mac }: NonNullable<PunchBody["qr"]>) {
    // Turns the two replaced signs back. The missing padding needs no repair, as atob accepts text
    // without it.
    const secret = Uint8Array.from(atob(qrSecret.replaceAll("-", "+").replaceAll("_", "/")), (one) =>
      one.charCodeAt(0),
    );
    // The display has to sign exactly this text: the same parts in the same order, joined by a
    // bar.
    const signature = hmac(sha256, secret, utf8.encode(["zarnel-qr-1", stationId, slot].join("|")));
    // Half of the 32 bytes are compared, which keeps the code short: 16 bytes are 22 characters.
    return base64Url(signature.slice(0, 16)) === mac;
  }

  return {
    stations,
    addStation: add,
    /** Works once, and not for long. */
    issuePairing(id: string) {
      // There are 32 letters and 256 values of a byte, so each letter stands for 8 of them and all
      // are equally likely.
      const code = Array.from(randomBytes(8), (byte) => letters[byte % letters.length]).join("");
      // Replaces a code issued before, which stops working even if its time is not over.
      return stations.set(id, { pairing: { code, expiresAt: clock.after(pairingTime) } });
    },
    /** Whether somebody was at a station at that moment: a phone may send its punch days later. */
    checkQr(qr: NonNullable<PunchBody["qr"]>, employeeId: string, punchedAt: string) {
      const station = stations.peek(qr.stationId);
      const { branchId } = employees.get(employeeId);
      if (station?.kind !== "qr_display" || !isSigned(station, qr)) throw new Refusal("PUNCH_QR_INVALID");
      // A punch made before the revocation still counts, even if it arrives after it.
      if (station.revokedAt && station.revokedAt <= punchedAt) throw new Refusal("PUNCH_QR_INVALID");
      if (!station.allowAllBranches && station.branchId !== branchId) throw new Refusal("PUNCH_QR_INVALID");
      // Slots are 15 seconds long and counted from the epoch, so this is the time since the slot
      // began.
      const age = Date.parse(punchedAt) - Number(qr.slot) * 15_000;
      const longest = setting("qrMaxAgeSeconds") * 1000;
      // The extra 15 seconds are the slot itself, as its code may be read until its end. With a
      // setting of 30, slot 100 begins at 1,500,000 ms and is good for punches from 1,470,000 to
      // 1,545,000. The lower bound allows for a phone whose clock is behind.
      if (age < -longest || age > longest + 15_000) throw new Refusal("PUNCH_QR_EXPIRED");
      return station.id;
    },
  };
}
export type Stations = ReturnType<typeof setUpStations>;
