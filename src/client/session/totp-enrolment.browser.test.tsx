import { expect, test } from "vitest";
import { render } from "vitest-browser-react";
import { startServer } from "../../../tests/render";
import { AppProviders } from "../../shell/providers";
import { useSession } from "./session-data";
import { TotpEnrolment } from "./totp-enrolment";

const SignedIn = () => useSession().status === "authenticated" && <TotpEnrolment />;

test("an authenticator app is put on the account with its first code", async () => {
  const { server } = startServer({ as: "hr" });
  server.control({ company: { defaultLocale: "en" } });
  const page = await render(
    <AppProviders>
      <SignedIn />
    </AppProviders>,
  );
  await page.getByRole("button", { name: "Start setup" }).click();
  await expect.element(page.getByRole("img", { name: "QR code" })).toBeInTheDocument();

  const told = (await server.control({ codes: "hr@acme.example" })) as never;
  const { secret, code } = (told as { authenticator: { secret: string; code: string } }).authenticator;
  await expect.element(page.getByText(secret)).toBeVisible();
  const field = page.getByLabelText("First code from the app");
  await field.fill("000000");
  await page.getByRole("button", { name: "Confirm and turn on" }).click();
  await expect.element(page.getByRole("alert")).toBeVisible();
  await expect.element(field).toHaveValue("000000");
  await field.fill(code);
  await page.getByRole("button", { name: "Confirm and turn on" }).click();
  await expect.element(page.getByRole("status")).toHaveTextContent("The authenticator app is on.");
});
