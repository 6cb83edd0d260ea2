/*
 * Encrypts values with AES-GCM under a key kept in the device's own database, and keeps small
 * named entries in the `meta` store, sealed or plain. A label is authenticated along with each
 * value, so a sealed entry opens only under the name it was written for. Both kinds share the
 * store and its names: one fills `sealed`, the other `value`, so an entry has to be read by the
 * reader of its own kind.
 */
import type { DeviceDb } from "./device-db";

/** Opens with the key and under the label that it was sealed with, nowhere else. */
export type SealedValue = { iv: Uint8Array<ArrayBuffer>; ct: ArrayBuffer };

const utf8 = new TextEncoder();
const algorithm = "AES-GCM";

/** It never leaves the device, and is gone with its database. */
export async function getDatabaseKey(db: DeviceDb): Promise<CryptoKey> {
  const stored = await (await db.open()).get("keys", "main");
  if (stored) return stored.key;
  // Made before the write begins, because an IndexedDB transaction ends once it waits for anything
  // but its own requests. `false` makes the key non-extractable: scripts can use it but not export
  // it.
  const key = await crypto.subtle.generateKey({ name: algorithm, length: 256 }, false, ["encrypt", "decrypt"]);
  return db.write(["keys"], async (tx) => {
    const first = await tx.objectStore("keys").get("main"); // another page may have been faster
    if (!first) await tx.objectStore("keys").put({ name: "main", key });
    // The slower page drops its own key for the stored one, or what it sealed could not be opened
    // later.
    return first?.key ?? key;
  });
}

export async function sealValue(key: CryptoKey, label: string, value: unknown): Promise<SealedValue> {
  const iv = crypto.getRandomValues(new Uint8Array(12));
  // Bytes go in as they are and come back through `openSealedBytes`. `undefined` is sealed as
  // `null`, since JSON has no text for it.
  const plain = value instanceof Uint8Array ? value : utf8.encode(JSON.stringify(value ?? null));
  return { iv, ct: await crypto.subtle.encrypt(parameters(iv, label), key, plain as BufferSource) };
}

export async function openSealedBytes(key: CryptoKey, label: string, { iv, ct }: SealedValue) {
  return new Uint8Array(await crypto.subtle.decrypt(parameters(iv, label), key, ct));
}

/** Whoever reads it knows what was sealed. */
export async function openSealed<Value>(key: CryptoKey, label: string, sealed: SealedValue): Promise<Value> {
  return JSON.parse(new TextDecoder().decode(await openSealedBytes(key, label, sealed)));
}

const parameters = (iv: BufferSource, label: string) => ({ name: algorithm, iv, additionalData: utf8.encode(label) });

export async function readSealedMeta<Value>(db: DeviceDb, name: string): Promise<Value | null> {
  const { sealed } = (await (await db.open()).get("meta", name)) ?? {};
  return sealed ? openSealed<Value>(await getDatabaseKey(db), `meta|${name}`, sealed) : null;
}

export async function writeSealedMeta(db: DeviceDb, name: string, value: unknown) {
  const sealed = await sealValue(await getDatabaseKey(db), `meta|${name}`, value);
  await db.write(["meta"], (tx) => tx.objectStore("meta").put({ key: name, sealed }));
}

export const readMeta = async (db: DeviceDb, name: string) => (await (await db.open()).get("meta", name))?.value;
export const writeMeta = (db: DeviceDb, name: string, value: unknown) =>
  db.write(["meta"], (tx) => tx.objectStore("meta").put({ key: name, value }));
export const deleteMeta = (db: DeviceDb, name: string) =>
  db.write(["meta"], (tx) => tx.objectStore("meta").delete(name));
