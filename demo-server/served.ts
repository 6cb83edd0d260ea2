import { library } from "./employees/import-workbook";
import { createDemoServer } from "./server";

// What serves it can load nothing later on.
await library();

export { createDemoServer };
