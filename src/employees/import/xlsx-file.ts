import { importLimits } from "../../contracts/employee-import";
import type { MessageKey } from "../../messages/keys";

/** By its name and the four bytes that every package begins with. */
export async function isXlsxFile(file: File) {
  const start = new Uint8Array(await file.slice(0, 4).arrayBuffer());
  return file.name.toLowerCase().endsWith(".xlsx") && String(start) === "80,75,3,4";
}

/** What keeps a file from being uploaded. */
export async function faultIn(file: File | null): Promise<MessageKey | null> {
  if (!file) return "import.upload.pickFile";
  if (file.size > importLimits.fileBytes) return "import.upload.tooLarge";
  try {
    return (await isXlsxFile(file)) ? null : "import.upload.notXlsx";
  } catch {
    return "import.upload.changed"; // saved again since it was chosen: the browser no longer reads it
  }
}
