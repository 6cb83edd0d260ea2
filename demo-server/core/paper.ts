import type { UploadPurpose } from "../../src/contracts/files";
import type { Asker } from "./access";
import type { Files } from "./files";

/** A scan as somebody would have uploaded it: one page with a line of Latin text. */
export function scan(
  files: Files,
  by: Pick<Asker, "user">,
  purpose: UploadPurpose,
  originalName: string,
  line: string,
) {
  const text = `BT /F 16 Tf 48 760 Td (${line.replace(/[^\w .,:-]/g, "")}) Tj ET`;
  const content = [
    "%PDF-1.4\n1 0 obj<</Type/Catalog/Pages 2 0 R>>endobj\n2 0 obj<</Type/Pages/Kids[3 0 R]/Count 1>>endobj\n",
    "3 0 obj<</Type/Page/Parent 2 0 R/MediaBox[0 0 595 842]/Resources<</Font<</F 4 0 R>>>>/Contents 5 0 R>>endobj\n",
    "4 0 obj<</Type/Font/Subtype/Type1/BaseFont/Helvetica>>endobj\n",
    `5 0 obj<</Length ${text.length}>>stream\n${text}\nendstream endobj\ntrailer<</Root 1 0 R/Size 6>>\n%%EOF`,
  ].join("");
  return files.all.add({
    purpose,
    originalName,
    contentType: "application/pdf",
    content,
    sizeBytes: content.length,
    uploadedBy: by.user.id,
    attachedTo: null,
  }).id;
}
