import { pdfLibrary } from "./core/pdf";
import { library } from "./employees/import-workbook";
import { createDemoServer } from "./server";

// What serves it can load nothing later on.
await Promise.all([library(), pdfLibrary()]);

export { createDemoServer };
