import { createHash } from "node:crypto";
import { readFileSync } from "node:fs";

/** What the page runs before it is painted, without comments and indents. */
export const earlyScript = readFileSync(new URL("./before-paint.js", import.meta.url), "utf8").replace(
  /^\s*(\/\/.*\n)*\s*/gm,
  "",
);

/** How a Content-Security-Policy lets it run. */
export const earlyScriptHash = `'sha256-${createHash("sha256").update(earlyScript).digest("base64")}'`;
