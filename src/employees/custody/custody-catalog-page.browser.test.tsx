import { expect, test } from "vitest";
import { userEvent } from "vitest/browser";
import { renderPage } from "../../../tests/render";

async function openCatalogue(options: Parameters<typeof renderPage>[1] = {}) {
  const opened = await renderPage("/custody", options);
  const { page } = opened;
  const dialog = page.getByRole("dialog");
  const row = (name: string) => page.getByRole("row").filter({ hasText: name });
  const press = (name: string) => dialog.getByRole("button", { name }).click();
  const act = async (at: ReturnType<typeof row>, action: string) => {
    await at.getByRole("button", { name: "More actions" }).click();
    await page.getByRole("menuitem", { name: action }).click();
  };
  const addItem = async () => {
    await page.getByRole("button", { name: "More", exact: true }).click();
    await page.getByRole("menuitem", { name: "Add item" }).click();
  };
  return { ...opened, dialog, row, press, act, addItem };
}

test("an item is added, found, given out from its row and cannot be archived until it is back", async () => {
  const { page, sent, dialog, row, press, act, addItem } = await openCatalogue();
  await addItem();
  const field = (name: string) => dialog.getByRole("textbox", { name });
  const select = (name: string) => dialog.getByRole("combobox", { name });
  await press("Save");
  await expect.poll(() => dialog.getByText("This field is required.").all()).toHaveLength(3);
  await select("Category").selectOptions("Devices");
  await field("Name in Arabic").fill("شاشة");
  await field("Name in English").fill("Monitor");
  await field("Serial or plate number").fill("LT-0105");
  await field("Estimated value").fill("0");
  await select("Current condition").selectOptions("New");
  await press("Save");
  await expect.element(dialog.getByText("Enter an amount above zero, with at most four decimals.")).toBeVisible();
  await field("Estimated value").fill("180");
  await press("Save");
  await expect.element(dialog.getByText("This serial number is already used by another item.")).toBeVisible();
  await field("Serial or plate number").fill("mn-77");
  await press("Save");
  await expect.element(dialog).not.toBeInTheDocument();

  await page.getByRole("textbox", { name: "Search by name or number" }).fill("MN-7");
  await expect.element(page.getByText("Results: 1")).toBeVisible();
  await row("Monitor").getByRole("button", { name: "Issue item" }).click();
  await expect.element(dialog).toHaveTextContent("Monitormn-77Devices");
  await expect.element(select("Condition at issue")).toHaveValue("new");
  await select("To").fill("samer");
  await page.getByRole("option", { name: "Samer Deeb" }).click();
  await press("Issue");
  await expect.element(row("Monitor").getByRole("link", { name: "Samer Deeb" })).toBeVisible();
  await expect.element(row("Monitor")).toHaveTextContent("Awaiting confirmation");
  expect(row("Monitor").getByRole("button", { name: "Issue item" }).all()).toHaveLength(0);

  await act(row("Monitor"), "Archive");
  await press("Archive");
  await expect.element(dialog.getByText("This item is with an employee right now.")).toBeVisible();
  expect(sent("POST /custody/items")).toHaveLength(2);
});

test("an item has five photos at most", async () => {
  const { page, row, sent } = await openCatalogue();
  const first = row("LT-0105");
  const canvas = new OffscreenCanvas(2000, 1000);
  canvas.getContext("2d");
  const picture = new File([await canvas.convertToBlob()], "laptop.png", { type: "image/png" });
  await expect.element(first).toBeVisible();
  const attach = (file: File) =>
    userEvent.upload(first.element().querySelector("input[type=file]") as HTMLElement, file);
  await attach(new File(["text"], "laptop.png", { type: "image/png" }));
  await expect.element(first.getByRole("alert")).toHaveTextContent("We couldn't open the photo.");
  for (let count = 1; count <= 5; count++) {
    await attach(new File([picture], `${count}.png`, { type: "image/png" }));
    await expect.element(first.getByRole("img", { name: `Photo ${count}` })).toBeVisible();
  }
  await expect.element(first.getByRole("button", { name: "Add photo" })).not.toBeInTheDocument();
  await first.getByRole("button", { name: "Remove photo 2" }).click();
  await expect.element(first.getByRole("button", { name: "Add photo" })).toBeVisible();
  expect(sent("PATCH /custody/items/*").at(-1)).toEqual({ photoFileIds: expect.any(Array) });
  expect(page.getByRole("img", { name: "Photo 5" }).all()).toHaveLength(0);
});

test("a custodian keeps one category, and never empties a value that they may not see", async () => {
  const { page, sent, dialog, row, press, act, addItem } = await openCatalogue({ as: "it" });
  await expect.element(row("Delivery van").first()).toBeVisible();
  expect(page.getByRole("tab").all()).toHaveLength(0);
  expect(row("Delivery van").getByRole("button").all()).toHaveLength(0);
  await addItem();
  await expect.element(dialog.getByRole("combobox", { name: "Category" })).toHaveTextContent(/^ChooseDevices$/);
  await press("Cancel");

  await act(row("LT-0105"), "Edit");
  await dialog.getByRole("combobox", { name: "Current condition" }).selectOptions("Needs repair");
  await press("Save");
  await expect.element(row("LT-0105")).toHaveTextContent("Needs repair");
  const [change] = sent("PATCH /custody/items/*");
  expect(change).toMatchObject({ serialNumber: "LT-0105", condition: "needs_repair" });
  for (const unsent of ["estimatedValue", "tracking", "quantityTotal"]) expect(change).not.toHaveProperty(unsent);
});

test("a category gets a custodian, keeps them through an edit, and loses them when asked to", async () => {
  const { page, sent, dialog, press } = await openCatalogue();
  await page.getByRole("tab", { name: "Categories" }).click();
  const category = page.getByRole("listitem").filter({ hasText: "Keys" });
  await page.getByRole("button", { name: "Add category" }).click();
  await press("Save");
  await expect.element(dialog.getByText("This field is required.")).toBeVisible();
  await dialog.getByRole("textbox", { name: "Name in Arabic" }).fill("مفاتيح");
  await dialog.getByRole("textbox", { name: "Name in English" }).fill("Keys");
  await dialog.getByRole("combobox", { name: "Custodian" }).fill("rana halabi");
  await page.getByRole("option", { name: "Rana Halabi" }).click();
  await press("Save");
  await expect.element(category).toHaveTextContent("You are the custodian · Items: 0");

  const edit = () => category.getByRole("button", { name: "Edit" }).click();
  await edit();
  await press("Save");
  await expect.element(dialog).not.toBeInTheDocument();
  await edit();
  await press("Change or remove the custodian");
  await press("Save");
  await expect.element(category).toHaveTextContent("No custodian");
  expect(sent("PATCH /custody/categories/*")).toEqual([
    { nameAr: "مفاتيح", nameEn: "Keys" },
    { nameAr: "مفاتيح", nameEn: "Keys", custodianUserId: null },
  ]);

  await category.getByRole("button", { name: "More actions" }).click();
  await page.getByRole("menuitem", { name: "Archive" }).click();
  await press("Archive");
  await expect.element(category).not.toBeInTheDocument();
});

test("who may not read the catalogue asks for none of it", async () => {
  const { page, sent } = await openCatalogue({ as: "employee" });
  await expect.element(page.getByText("You do not have access to the custody catalog.")).toBeVisible();
  expect(sent("GET /custody/categories")).toEqual([]);
});

test("a new company begins with its categories, and stays there for the next one", async () => {
  const { page } = await renderPage("/custody", { company: "empty" });
  await page.getByRole("button", { name: "Add category" }).click();
  const dialog = page.getByRole("dialog");
  await dialog.getByRole("textbox", { name: "Name in Arabic" }).fill("أجهزة");
  await dialog.getByRole("button", { name: "Save" }).click();
  await expect.element(page.getByRole("list", { name: "Categories" })).toHaveTextContent("أجهزة");
  await expect.element(page.getByRole("button", { name: "Add category" })).toBeVisible();
});
