import { expect, test } from "vitest";
import { userEvent } from "vitest/browser";
import { employeeIdOf, renderFile } from "../../../tests/employee-file";
import { renderPage } from "../../../tests/render";

const openSections = () => Array.from(document.querySelectorAll("h2 [aria-expanded=true]"), (head) => head.textContent);

test("an address opens a tab or one of its sections, and a closed tab stays closed", async () => {
  const { page, router } = await renderFile("employee", { tab: "custody" });
  const tab = (name: string) => page.getByRole("tab", { name });
  await expect.element(tab("Work and documents")).toHaveAttribute("aria-selected", "true");
  expect(openSections()).toEqual(["Custody"]);

  await tab("Person").click();
  await expect.element(page.getByRole("button", { name: "Dependents" })).toBeVisible();
  expect(openSections()).toEqual(["Details"]);
  await page.getByRole("button", { name: "Details" }).click();

  router.history.back();
  await expect.element(page.getByRole("button", { name: "Custody" })).toBeVisible();
  router.history.forward();
  await expect.element(page.getByRole("button", { name: "Dependents" })).toBeVisible();
  expect(openSections()).toEqual([]);

  await router.navigate({ to: ".", search: { tab: "custom" } } as never);
  await expect.poll(openSections).toEqual(["More fields"]);
  await router.navigate({ to: ".", search: { tab: "timeline" } } as never);
  await expect.element(tab("Overview")).toHaveAttribute("aria-selected", "true");
});

test("a manager finds the papers of their team that they may read, and no empty place for the others", async () => {
  const { page } = await renderFile("employee", { as: "manager", tab: "documents" });
  await expect.element(page.getByRole("region", { name: "Probation" })).toBeVisible();
  await expect.element(page.getByRole("region", { name: "Documents" })).not.toBeInTheDocument();
  await expect.element(page.getByRole("region", { name: "Employment contracts" })).not.toBeInTheDocument();
});

test("an address that names nobody asks nothing", async () => {
  const { page, sent } = await renderPage("/employees/$employeeId", { params: { employeeId: "former" } });
  await expect.element(page.getByText("Employee not found.")).toBeVisible();
  expect(sent("GET /employees/former")).toEqual([]);
});

test.each([
  ["hr", ["Overview", "Person", "Work and documents", "Pay and payment", "Attendance and leave"]],
  ["manager", ["Overview", "Work and documents", "Attendance and leave"]],
  ["employee", ["Overview", "Person", "Work and documents", "Pay and payment", "Attendance and leave"]],
])("the file of an employee as %s sees it", async (as, expected) => {
  const { page } = await renderFile("employee", { as });
  await expect.element(page.getByRole("heading", { level: 1, name: "Samer Deeb" })).toBeVisible();
  expect(
    page
      .getByRole("tab")
      .elements()
      .map(({ textContent }) => textContent),
  ).toEqual(expected);
});

test("nobody reads a colleague's file with rights over their own alone", async () => {
  const { page } = await renderFile("manager", { as: "employee" });
  await expect.element(page.getByText("Employee not found.")).toBeVisible();
});

test("pay is locked until the second step of signing in", async () => {
  const { page, server } = await renderFile("employee", { as: "codes", tab: "pay" });
  await page.getByRole("button", { name: "Send me the code" }).click();
  await expect.element(page.getByLabelText("Verification code")).toBeVisible();
  const { codes } = (await server.control({ codes: "codes@acme.example" })) as { codes: string[] };
  await page.getByLabelText("Verification code").fill(codes.at(-1) ?? "");
  await page.getByRole("button", { name: "Confirm", exact: true }).click();
  await expect.element(page.getByRole("button", { name: "Payment" })).toBeVisible();
});

test("an employee is archived with their last day, and comes back", async () => {
  const { page } = await renderFile("employee");
  await page.getByRole("button", { name: "Action" }).click();
  await page.getByRole("menuitem", { name: "Archive" }).click();
  const dialog = page.getByRole("dialog", { name: "Archive employee" });
  await dialog.getByRole("button", { name: "Yes, archive" }).click();
  await expect.element(dialog).toHaveTextContent("Choose a reason from the list.");
  await dialog.getByRole("combobox", { name: "Reason" }).selectOptions("Duplicate");
  await dialog.getByRole("button", { name: "Yes, archive" }).click();

  await expect.element(page.getByText("This employee is archived.")).toBeVisible();
  await expect.element(page.getByRole("button", { name: "Action" })).not.toBeInTheDocument();
  await page.getByRole("button", { name: "Restore" }).click();
  await page.getByRole("combobox", { name: "Reason" }).selectOptions("Archived by mistake");
  await page.getByRole("button", { name: "Yes, restore" }).click();
  await expect.element(page.getByRole("button", { name: "Action" })).toBeVisible();
});

const pickPhoto = (file: File) => userEvent.upload(document.querySelector("input[type=file]") as HTMLElement, file);

test("a picked photo is made small, stored and shown; it can be taken away again", async () => {
  const { page, sent } = await renderFile("employee");
  const canvas = new OffscreenCanvas(4000, 3000);
  canvas.getContext("2d"); // transparent all over
  await expect.element(page.getByRole("button", { name: "Add a photo" })).toBeVisible();
  await pickPhoto(new File([await canvas.convertToBlob()], "me.png", { type: "image/png" }));
  await expect.element(page.getByRole("button", { name: "Change photo" })).toBeVisible();
  const [{ photoFileId }] = sent(`PATCH /employees/${employeeIdOf("employee")}`) as [{ photoFileId: string }];
  const stored = await (await fetch(`/api/v1/files/${photoFileId}/content`)).blob();
  const picture = await createImageBitmap(stored);
  expect([stored.type, picture.width, picture.height]).toEqual(["image/jpeg", 512, 384]);
  const small = new OffscreenCanvas(1, 1).getContext("2d");
  small?.drawImage(picture, 0, 0);
  expect(Array.from(small?.getImageData(0, 0, 1, 1).data ?? [])).toEqual([255, 255, 255, 255]);

  await page.getByRole("button", { name: "Action" }).click();
  await page.getByRole("menuitem", { name: "Remove photo" }).click();
  await page.getByRole("button", { name: "Yes, remove" }).click();
  await expect.element(page.getByRole("button", { name: "Add a photo" })).toBeVisible();
});

test("what is no picture is said so, and nothing is sent", async () => {
  const { page, sent } = await renderFile("employee");
  await expect.element(page.getByRole("button", { name: "Add a photo" })).toBeVisible();
  await pickPhoto(new File(["text"], "me.png", { type: "image/png" }));
  await expect.element(page.getByRole("alert")).toHaveTextContent("We couldn't open the photo. Try a jpg or png.");
  expect(sent("POST /files")).toEqual([]);
});
