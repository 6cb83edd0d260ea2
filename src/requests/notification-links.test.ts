import { expect, test } from "vitest";
import { notificationLinkRoute } from "./notification-links";

test.each([
  ["/me/leave", "/leave"],
  ["/me/leave/7", "/leave"],
  ["/me/leavers", "/me/leavers"],
  ["/me/documents", "/me"],
  ["/payroll-runs/7", "/payroll/7"],
  ["/payroll-runs", "/payroll-runs"],
  ["/inbox?tab=todo", "/inbox"],
  ["/inbox/7", "/inbox/7"],
  ["/settings/internal-access", "/settings"],
  ["/settings/vessa", "/settings/vessa"],
])("%s opens %s", (link, route) => {
  expect(notificationLinkRoute(link)).toBe(route);
});
