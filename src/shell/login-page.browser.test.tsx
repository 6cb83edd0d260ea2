import { expect, onTestFinished, test, vi } from "vitest";
import { renderPage } from "../../tests/render";

const toArabicDigits = (code: string) => [...code].map((digit) => String.fromCharCode(0x660 + Number(digit))).join(" ");

test("a wrong password is refused, the right one leads in", async () => {
  const { page, router } = await renderPage("/login", { as: null });
  const submit = page.getByRole("button", { name: "Sign in" });
  const password = page.getByRole("textbox", { name: "Password" });
  await page.getByLabelText("Email").fill(" hr@acme.example ");
  await expect.element(submit).toBeDisabled();
  await password.fill("wrong");
  await submit.click();
  await expect.element(page.getByRole("alert")).toHaveTextContent("incorrect");
  await expect.element(password).toHaveValue("");

  await password.fill("secret");
  await submit.click();
  await expect.element(page.getByRole("navigation", { name: "Main" })).toBeVisible();
  expect(router.state.location.pathname).toBe("/");
});

test("a code signs in, however its digits are written", async () => {
  const { page, server, sent } = await renderPage("/login", { as: null });
  const identifier = page.getByLabelText("Email");
  const code = page.getByLabelText("Sign-in code");
  const askForCode = page.getByRole("button", { name: "Send me the code" });
  await page.getByText("With a one-time code").click();
  await identifier.fill("employee@acme.example");
  await askForCode.click();
  await expect.element(identifier).toBeDisabled();
  await code.fill("1234567");
  await expect.element(page.getByRole("button", { name: "Sign in" })).toBeDisabled();

  await page.getByRole("button", { name: "Change the email or number" }).click();
  await expect.element(identifier).toBeEnabled();
  await expect.element(identifier).toHaveValue("employee@acme.example");
  await askForCode.click();
  await expect.element(identifier).toBeDisabled(); // the new code has been sent

  const { codes } = (await server.control({ codes: "employee@acme.example" })) as { codes: string[] };
  await code.fill(toArabicDigits(codes.at(-1) ?? ""));
  await page.getByRole("button", { name: "Sign in" }).click();
  await expect.element(page.getByRole("navigation", { name: "Main" })).toBeVisible();
  expect(sent("POST /auth/login/code/verify")).toEqual([
    { login: "employee@acme.example", code: codes.at(-1), transport: "cookie" },
  ]);
});

test("a sign-out that the server did not get is made up for", async () => {
  const { page, server, sent } = await renderPage("/", { as: "hr" });
  server.control({ next: { method: "POST", path: "/auth/logout", code: "INTERNAL_ERROR" } });
  await page.getByRole("button", { name: "Sign out" }).click();
  await expect.element(page.getByRole("alert")).toHaveTextContent("did not reach the server");
  await page.getByRole("button", { name: "Try again" }).click();
  await expect.element(page.getByRole("alert")).not.toBeInTheDocument();
  expect(sent("POST /auth/logout")).toHaveLength(2);
  expect((await fetch("/api/v1/auth/session")).status).toBe(401);
});

test("a company that is known stays so when the line breaks", async () => {
  const { page, server, sent } = await renderPage("/login", { as: null });
  await expect.element(page.getByText("Jasmine Trading")).toBeVisible();
  server.control({ next: { method: "GET", path: "/tenant", code: "INTERNAL_ERROR" } });
  const later = Date.now.bind(Date);
  const clock = vi.spyOn(Date, "now").mockImplementation(() => later() + 600_000); // long enough for the company to be asked for anew
  onTestFinished(() => void clock.mockRestore());
  window.dispatchEvent(new Event("visibilitychange"));
  await expect.poll(() => sent("GET /tenant").length).toBe(2);
  await new Promise((resolve) => setTimeout(resolve, 100));
  await expect.element(page.getByLabelText("Email")).toBeEnabled();
});
