import * as v from "valibot";
import { getNativeBridge } from "../../client/phone/bridge";
import { PunchBody } from "../../contracts/punch-body";
import type { DeviceDb } from "../outbox/device-db";
import { enqueueOp, mirrorOp, newOpId, type OutboxOp, saveOps } from "../outbox/outbox";
import { readPunchClock } from "../outbox/punch-clock";
import { locatePunch, noLocation } from "./punch-location";

type Punching = {
  direction: "in" | "out";
  /** The user lets the punch say where it was made. */
  consent: boolean;
  /** A station's code, which places the punch instead. */
  qr?: PunchBody["qr"];
  /** A small picture of the person, as JPEG. */
  selfie?: Uint8Array;
  /** From here on nothing loses the punch any more. */
  onStored: (op: OutboxOp) => void;
};

const longestLocating = 15_000;

/** Keeps a punch on the device, from where it is sent. It does not wait for the location: the phone may go off before. */
export async function recordPunch(db: DeviceDb, { direction, consent, qr = null, selfie, onStored }: Punching) {
  const bridge = getNativeBridge();
  const isLocated = consent && !qr;
  const punch = v.parse(PunchBody, {
    id: newOpId(),
    direction,
    clock: await readPunchClock(db),
    ...(isLocated ? { ...noLocation, geoUnavailable: "timeout" } : qr ? noLocation : await locatePunch(false)),
    qr,
    selfiePending: selfie !== undefined,
    client: bridge ? { platform: "apk", appVersion: bridge.versionName } : { platform: "pwa", appVersion: "web" },
  } satisfies PunchBody);
  const nextAttemptAt = isLocated ? new Date(Date.now() + longestLocating).toISOString() : null;
  const op = await enqueueOp(db, "punch", punch, { nextAttemptAt });
  onStored(op);
  if (selfie)
    await enqueueOp(db, "punchSelfie", { punchId: punch.id }, { dependsOn: op.id, blob: selfie }).catch(
      () => {}, // the punch counts without its picture
    );
  if (!isLocated) return;
  const located = { ...op, payload: { ...punch, ...(await locatePunch(true)) }, nextAttemptAt: null };
  mirrorOp(located);
  await saveOps(db, [located]).catch(() => {}); // a full device: it goes without its location
}
