import { existsSync, readdirSync, readFileSync } from "node:fs";
import { dirname } from "node:path";
import { expect, test } from "vitest";

const kit = "node_modules/@mantine/core";
const components = `${kit}/esm/components`;
const filesIn = (folder: string, ending: string) =>
  readdirSync(folder, { recursive: true, encoding: "utf8" }).filter((file) => file.endsWith(ending));
const matches = (file: string, pattern: RegExp) =>
  Array.from(readFileSync(file, "utf8").matchAll(pattern), ([, found = ""]) => found);

/** Each component's folder, by the name under which it is imported. */
const folders = new Map(
  filesIn(components, ".mjs").map((file) => [/(\w+)\.mjs$/.exec(file)?.[1], dirname(file).split("/")[0] ?? ""]),
);

/** A component's folder with those of all that it is made of. */
function collect(folder: string, found: Set<string>) {
  if (found.has(folder)) return;
  found.add(folder);
  if (!existsSync(`${components}/${folder}`)) return;
  for (const file of filesIn(`${components}/${folder}`, ".mjs"))
    for (const part of matches(`${components}/${folder}/${file}`, /from "(?:\.\.\/)+(?:utils\/)?(\w+)\//g))
      collect(part, found);
}

test("the styles of the kit's components are there, and of no others than are used", () => {
  const found = new Set<string>();
  for (const folder of ["Input", "Popover"]) collect(folder, found); // what time fields are made of
  for (const file of filesIn("src", ".tsx"))
    for (const names of matches(`src/${file}`, /import \{([^}]*)\} from "@mantine\/core"/g))
      for (const name of names.split(",")) collect(folders.get(name.trim()) ?? "none", found);

  const brought = ["entry", "rest"].flatMap((part) => matches(`src/shell/styles-${part}.ts`, /styles\/(\w+)\.layer/g));
  const needed = filesIn(`${kit}/styles`, ".layer.css")
    .map((file) => file.replace(".layer.css", ""))
    .filter((name) => found.has(folders.get(name) ?? name));
  expect(brought.sort()).toEqual(["baseline", "global", ...needed].sort());
});
