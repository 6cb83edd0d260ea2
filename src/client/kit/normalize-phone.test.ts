import { expect, test } from "vitest";
import { normalizePhone } from "./normalize-phone";

test.each([
  ["٠٩٤٤ ١٢٣ ٤٥٦", "+963944123456"],
  ["0944-123-456", "+963944123456"],
  ["00963 944 123 456", "+963944123456"],
  ["+963 944 123 456", "+963944123456"],
  ["(011) 221 34 56", "0112213456"],
  ["0944 123 45", "094412345"],
  ["۰۹۴۴۱۲۳۴۵۶", "۰۹۴۴۱۲۳۴۵۶"],
])("%s is sent as %s", (typed, sent) => {
  expect(normalizePhone(typed)).toBe(sent);
});
