import { expect, test } from "vitest";
import { faultIn } from "./xlsx-file";

const zip = [80, 75, 3, 4];
const file = (name: string, bytes: number[], size = bytes.length) =>
  new File([new Uint8Array(bytes), new Uint8Array(size - bytes.length)], name);

test.each([
  ["a workbook", file("people.xlsx", zip), null],
  ["a name in capitals", file("PEOPLE.XLSX", zip), null],
  ["the largest one", file("people.xlsx", zip, 5_242_880), null],
  ["a byte more", file("people.xlsx", zip, 5_242_881), "import.upload.tooLarge"],
  ["another package", file("people.zip", zip), "import.upload.notXlsx"],
  ["an old workbook with a new name", file("people.xlsx", [208, 207, 17, 224]), "import.upload.notXlsx"],
  ["three bytes", file("people.xlsx", [80, 75, 3]), "import.upload.notXlsx"],
  ["none", null, "import.upload.pickFile"],
])("%s", async (_, chosen, fault) => {
  expect(await faultIn(chosen)).toBe(fault);
});
