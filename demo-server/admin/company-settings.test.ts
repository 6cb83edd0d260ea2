import { expect, test } from "vitest";
import { openCompany } from "../visit";

test("a setting holds everywhere, and without a value the usual one does", async () => {
  const company = openCompany();
  const [admin, hr] = [await company.as("admin"), await company.as("hr")];
  const { answer: before } = await admin("GET /tenant/settings");
  expect(before).toMatchObject({ nameEn: "Jasmine Trading", documentExpiryWarningDays: 30, version: 1 });
  const change = (version: number, body: object) =>
    admin("PATCH /tenant/settings", { body, headers: { "If-Match": `"${version}"` } });

  const { answer } = await change(1, { tone: "formal", documentExpiryWarningDays: 5, nameAr: null });
  expect(answer).toMatchObject({ tone: "formal", documentExpiryWarningDays: 5, nameAr: null, version: 2 });
  expect((await hr("GET /tenant")).answer).toMatchObject({ tone: "formal", nameAr: null });
  expect((await change(1, { tone: "warm" })).answer.code).toBe("VERSION_MISMATCH");
  expect((await change(2, { nameEn: null })).answer.details).toMatchObject([{ field: "nameAr" }]);
  expect((await change(2, { documentExpiryWarningDays: null })).answer.documentExpiryWarningDays).toBe(30);
  expect((await hr("GET /tenant/settings")).answer.code).toBe("FORBIDDEN");
});
