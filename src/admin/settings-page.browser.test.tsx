import { expect, test } from "vitest";
import { renderPage } from "../../tests/render";

test("a choice holds at once, and the company's own comes back", async () => {
  const { page, sent } = await renderPage("/settings", { as: "employee", hash: "me" });
  const scheme = () => document.documentElement.dataset.mantineColorScheme;
  await page.getByRole("group", { name: "Theme" }).getByText("Dark").click();
  await expect.poll(scheme).toBe("dark");
  await expect.poll(() => sent("PATCH /me/preferences")).toEqual([{ theme: "dark" }]);

  await page.getByRole("button", { name: "Use company defaults" }).click();
  await expect.poll(scheme).toBe("light");
});

test("a choice that the server refuses is taken back", async () => {
  const { page, hold } = await renderPage("/settings", { as: "employee", hash: "me" });
  const scheme = () => document.documentElement.dataset.mantineColorScheme;
  const answer = hold("PATCH /me/preferences", { code: "INTERNAL_ERROR" });
  await page.getByRole("group", { name: "Theme" }).getByText("Dark").click();
  await expect.poll(scheme).toBe("dark");
  answer();
  await expect.poll(scheme).toBe("light");
});

test.each([
  ["employee", "Start setup"],
  ["codes", "Confirm your sign-in with the code you already have first"],
  ["authenticator", "The authenticator app is on"],
])("%s reads about the second factor: %s", async (who, text) => {
  const { page } = await renderPage("/settings", { as: who, hash: "me" });
  await expect.element(page.getByRole("region", { name: "Security" }).getByText(text)).toBeVisible();
});
