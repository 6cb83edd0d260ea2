import { expect, test } from "vitest";
import { renderPage } from "../../tests/render";

const toEastern = (code: string) => code.replace(/\d/g, (digit) => String.fromCharCode(0x6f0 + Number(digit)));

test("a code by e-mail or WhatsApp opens what was hidden", async () => {
  const { page, server, sent } = await renderPage("/", { as: "codes" });
  await page.getByRole("button", { name: "Confirm sign-in" }).click();
  const form = page.getByRole("form", { name: "Two-step verification" });
  const code = form.getByLabelText("Verification code");

  await form.getByRole("button", { name: "Send me the code" }).click();
  await expect.element(form.getByRole("status")).toHaveTextContent("We sent the code to your email");
  await code.fill("000000");
  await form.getByRole("button", { name: "Confirm" }).click();
  await expect.element(form.getByRole("alert")).toBeVisible();
  await expect.element(code).toHaveValue("");

  await form.getByText("WhatsApp", { exact: true }).click();
  await expect.element(form.getByRole("alert")).not.toBeInTheDocument();
  await expect.element(code).not.toBeInTheDocument();
  await form.getByText("Email", { exact: true }).click();
  await expect.element(code).toBeVisible();

  await form.getByText("WhatsApp", { exact: true }).click();
  await form.getByRole("button", { name: "Send me the code" }).click();
  await expect.element(code).toBeVisible();
  const { codes } = (await server.control({ codes: "codes@acme.example" })) as { codes: string[] };
  await code.fill(` ${toEastern(codes.at(-1) ?? "")}`);
  await form.getByRole("button", { name: "Confirm" }).click();
  await expect.element(page.getByRole("button", { name: "Confirm sign-in" })).not.toBeInTheDocument();
  await expect.element(form).not.toBeInTheDocument();
  expect(sent("POST /auth/mfa/verify").at(-1)).toEqual({ method: "whatsapp", code: codes.at(-1) });
  expect(sent("GET /me").length).toBe(2); // read again, with what is open now
});
