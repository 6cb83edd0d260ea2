import { expect, test } from "vitest";
import { renderPage } from "../../../tests/render";

test("a traveller says when they were back, and the confirmation ends the mission", async () => {
  const { page, sent, colleague } = await renderPage("/my-missions", { as: "employee" });
  const trip = page.getByRole("row", { name: /Tartus/ });
  await trip.getByRole("button", { name: "I am back" }).click();
  const dialog = page.getByRole("dialog");
  await dialog.getByRole("textbox", { name: "Short report" }).fill(" All delivered ");
  await dialog.getByRole("button", { name: "Send" }).click();
  await expect.element(trip).toHaveTextContent("Return reported");
  expect(sent("POST /me/missions/*/return")).toEqual([
    { actualToDate: expect.stringMatching(/^\d{4}-/), report: "All delivered" },
  ]);

  const manager = await colleague("manager");
  const { data } = await manager("GET /requests?type=mission&awaitingMe=true");
  const back = data.find(({ steps }: { steps: { action: string; status: string }[] }) =>
    steps.some(({ action, status }) => action === "confirm" && status === "active"),
  );
  expect(await manager(`POST /requests/${back.id}/confirm`, { version: back.version })).toMatchObject({
    status: "completed",
  });
  await expect.element(trip).toHaveTextContent("Confirmed");
});

test("HR sends an employee away, and takes it back with the request behind it", async () => {
  const { page, sent } = await renderPage("/missions", { as: "hr" });
  await page.getByRole("button", { name: "Assign a mission" }).click();
  const dialog = page.getByRole("dialog");
  await dialog.getByRole("combobox", { name: "Employee" }).fill("Samer Deeb");
  await page.getByRole("option", { name: /Samer Deeb/ }).click();
  await dialog.getByRole("combobox", { name: "Where" }).selectOptions("Abroad");
  await dialog.getByRole("textbox", { name: "Country" }).fill("lb");
  await dialog.getByRole("textbox", { name: "Purpose" }).fill("Fair");
  await dialog.getByRole("textbox", { name: "From" }).fill("2031-03-02");
  await dialog.getByRole("textbox", { name: "To" }).fill("2031-03-01");
  await dialog.getByRole("button", { name: "Assign" }).click();
  await expect.element(dialog.getByText("The last day must be after the first")).toBeVisible();
  await dialog.getByRole("textbox", { name: "To" }).fill("2031-03-04");
  await dialog.getByRole("button", { name: "Assign" }).click();
  await expect.element(dialog).not.toBeInTheDocument();
  expect(sent("POST /requests")).toMatchObject([{ data: { scope: "abroad", country: "LB" } }]);

  const trip = page.getByRole("row", { name: "Samer Deeb · LB" });
  await trip.getByRole("button", { name: "More actions" }).click();
  await page.getByRole("menuitem", { name: "Cancel mission" }).click();
  await dialog.getByRole("combobox", { name: "Reason" }).selectOptions("Business need");
  await dialog.getByRole("button", { name: "Cancel mission" }).click();
  await expect.element(trip).toHaveTextContent("Cancelled");
});
