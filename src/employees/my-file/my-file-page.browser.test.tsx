import { expect, test } from "vitest";
import { renderPage } from "../../../tests/render";

test("employees read their own file, and agree to their job description once", async () => {
  const { page, sent } = await renderPage("/me", { as: "employee" });
  await expect.element(page.getByRole("heading", { level: 2, name: "Samer Deeb" })).toBeVisible();
  await expect.element(page.getByRole("region", { name: "Identity" })).toHaveTextContent("National ID10802778063");
  await expect.element(page.getByRole("button", { name: "Edit" })).not.toBeInTheDocument();

  const job = page.getByRole("region", { name: "Job description" });
  await expect.element(job).toHaveTextContent("Version 3Visits the customers of their area");
  await job.getByRole("button", { name: "I read it and agree" }).click();
  await expect.element(job).toHaveTextContent("Read and agreed on");
  await expect.element(job.getByRole("button")).not.toBeInTheDocument();
  expect(sent("GET /me/job-description")).toHaveLength(1);

  expect(sent("GET /me/timeline")).toEqual([]);
  await page.getByRole("button", { name: "Show" }).click();
  await expect.element(page.getByRole("listitem").filter({ hasText: "Job description acknowledged" })).toBeVisible();
});

test("employees confirm what they were given, and that they gave it back", async () => {
  const { page, server } = await renderPage("/me", { as: "employee" });
  const line = (list: string) => page.getByRole("list", { name: list }).getByRole("listitem", { name: "Phone" });
  await expect.element(line("With me now")).toHaveTextContent("Awaiting confirmation");
  server.control({
    next: { method: "POST", path: "/me/custody/*/acknowledge", status: 412, code: "VERSION_MISMATCH" },
  });
  await line("With me now").getByRole("button", { name: "I received it" }).click();
  await expect.element(line("With me now").getByRole("alert")).toBeVisible();
  await line("With me now").getByRole("button", { name: "I received it" }).click();
  await expect.element(line("With me now")).toHaveTextContent("Held");
  await expect.element(line("With me now").getByRole("button")).not.toBeInTheDocument();

  await line("Past").getByRole("button", { name: "Yes, I returned it" }).click();
  await expect.element(line("Past").getByRole("button")).not.toBeInTheDocument();
  await expect.element(line("Past")).toHaveTextContent("Return confirmed");
});

test("an account without a file says whom to ask, and asks for nothing more", async () => {
  const { page, sent } = await renderPage("/me", { as: "admin" });
  await expect.element(page.getByText("Your account is not linked to an employee file. Talk to HR.")).toBeVisible();
  expect([...sent("GET /me/job-description"), ...sent("GET /me/custody")]).toEqual([]);
});
