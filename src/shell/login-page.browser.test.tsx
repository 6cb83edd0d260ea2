import { expect, test } from "vitest";
import { renderPage } from "../../tests/render";

test("a wrong password is refused, the right one leads in", async () => {
  const { page } = await renderPage("/login", { as: null });
  await page.getByLabelText("Email").fill("hr@acme.example");
  await page.getByRole("textbox", { name: "Password" }).fill("wrong");
  await page.getByRole("button", { name: "Sign in" }).click();
  await expect.element(page.getByRole("alert")).toHaveTextContent("incorrect");

  await page.getByRole("textbox", { name: "Password" }).fill("secret");
  await page.getByRole("button", { name: "Sign in" }).click();
  await expect.element(page.getByRole("heading", { level: 1 })).toHaveTextContent("Rana");
});
