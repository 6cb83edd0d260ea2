import { deleteDB } from "idb";

/** The next test has the same browser, and finds a new device. */
export async function forgetDevice() {
  for (const { name } of await indexedDB.databases()) if (name) await deleteDB(name);
}
