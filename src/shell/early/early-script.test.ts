import { readFileSync } from "node:fs";
import { expect, test } from "vitest";
import { earlyScript, earlyScriptHash } from "./early-script";

test("hosts that follow the README let the early script run", () => {
  expect(earlyScript).not.toContain("//");
  expect(readFileSync("README.md", "utf8")).toContain(`script-src 'self' ${earlyScriptHash};`);
});
