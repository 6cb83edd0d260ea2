import { expect, test } from "vitest";
import { staffPanelUrl } from "./staff-panel-url";

test.each([
  ["https://acme.example.com/login", "https://internal.example.com/"],
  ["http://acme.example.com:8443/", "http://internal.example.com:8443/"],
  ["http://localhost:4000/", null],
])("from %s the console is at %s", (address, panel) => {
  expect(staffPanelUrl(new URL(address))).toBe(panel);
});
