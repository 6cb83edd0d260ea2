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

test("a form that waits for the second step keeps what was typed, and is sent after it", async () => {
  const { page, server, sent } = await renderPage("/leave", { as: "codes" });
  await page.getByRole("button", { name: "Request leave" }).click();
  const form = page.getByRole("dialog", { name: "Leave request" });
  await form.getByRole("combobox", { name: "Leave type" }).selectOptions("Unpaid leave");
  const day = `${new Date().getFullYear() + 1}-03-01`;
  await form.getByRole("textbox", { name: "From" }).fill(day);
  await form.getByRole("textbox", { name: "To (last" }).fill(day);
  await form.getByRole("textbox", { name: "Note" }).fill("Wedding");
  server.control({ next: { method: "POST", path: "/me/leave-requests", code: "FORBIDDEN" } });
  await form.getByRole("button", { name: "Send request" }).click();

  await form.getByRole("button", { name: "Confirm sign-in" }).click();
  const step = page.getByRole("dialog", { name: "Two-step verification" });
  await step.getByRole("button", { name: "Send me the code" }).click();
  await expect.element(step.getByLabelText("Verification code")).toBeVisible();
  const { codes } = (await server.control({ codes: "codes@acme.example" })) as { codes: string[] };
  await step.getByLabelText("Verification code").fill(codes.at(-1) ?? "");
  await step.getByRole("button", { name: "Confirm" }).click();
  await expect.element(step).not.toBeInTheDocument();
  await expect.element(form.getByRole("alert")).not.toBeInTheDocument();
  await form.getByRole("button", { name: "Send request" }).click();
  await expect.element(form).not.toBeInTheDocument();
  expect(sent("POST /me/leave-requests").at(-1)).toMatchObject({ note: "Wedding" });
});
