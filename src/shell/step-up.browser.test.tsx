import { expect, test } from "vitest";
import { renderPage } from "../../tests/render";

test("a locked menu entry asks for the second factor and then opens", async () => {
  const { page, server, router } = await renderPage("/", { as: "codes" });
  await page.getByRole("button", { name: "Payroll" }).click();
  const dialog = page.getByRole("dialog", { name: "Two-step verification" });
  await dialog.getByRole("button", { name: "Send me the code" }).click();
  await expect.element(dialog.getByLabelText("Verification code")).toBeVisible();
  const { codes } = (await server.control({ codes: "codes@acme.example" })) as { codes: string[] };
  await dialog.getByLabelText("Verification code").fill(codes.at(-1) ?? "");
  await dialog.getByRole("button", { name: "Confirm" }).click();

  await expect.poll(() => router.state.location.pathname).toBe("/payroll");
  await expect.element(dialog).not.toBeInTheDocument();
  const menu = page.getByRole("navigation", { name: "Main menu" });
  await expect.element(menu.getByRole("link", { name: "Payroll" })).toHaveAttribute("aria-current", "page");
});
