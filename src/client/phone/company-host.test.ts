import { expect, test, vi } from "vitest";
import { companyApiBase, normalizeCompanyHost, storeCompanyHost } from "./company-host";

test.each([
  ["  ACME ", "acme.zarnel.example"],
  ["https://hr.acme.example//", "hr.acme.example"],
  ["hr.acme.example:8443", "hr.acme.example:8443"],
  ["hr.acme.example:99999", "hr.acme.example:99999"],
  ["hr.acme.example:123456", null],
  ["http://hr.acme.example", null],
  ["hr.acme.example/login", null],
  ["hr.acme.example?x=1", null],
  ["someone@hr.acme.example", null],
  ["-acme", null],
  ["hr.acme-.example", null],
  ["hr..example", null],
  ["https://App.Zarnel.example/", null],
  ["", null],
])("%s is the company %s", (typed, host) => {
  expect(normalizeCompanyHost(typed)).toBe(host);
});

test.each([
  ["hr.acme.example:8443", "https://hr.acme.example:8443/api/v1"],
  ["acme.localhost.example", "https://acme.localhost.example/api/v1"],
  ["acme.localhost:4000", "http://acme.localhost:4000/api/v1"],
])("%s is asked at %s", (host, base) => {
  expect(companyApiBase(host)).toBe(base);
});

test("a new company is stored only after the token of the one before is gone", async () => {
  const set = vi.fn();
  const remove = vi.fn().mockRejectedValueOnce(new Error("locked"));
  const plugins = { preferences: { set }, secureStore: { remove } } as never;
  await expect(storeCompanyHost(plugins, "hr.acme.example")).rejects.toThrow("locked");
  expect(set).not.toHaveBeenCalled();
  await storeCompanyHost(plugins, "hr.acme.example");
  expect(set).toHaveBeenCalledWith({ key: "companyHost", value: "hr.acme.example" });
});
