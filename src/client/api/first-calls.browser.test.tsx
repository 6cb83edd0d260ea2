import { expect, onTestFinished, test, vi } from "vitest";
import { renderPage } from "../../../tests/render";
import { dropEarlyAnswers, takeEarlyAnswer } from "./first-calls";

test("after the sign-in everything the home page needs is asked for at once, and only once", async () => {
  const { page, sent } = await renderPage("/login", { as: null });
  const names = ["/me", "/me/leave-balances", "/leave-types", "/me/requests", "/me/work-items/counts"];
  const asked = () => names.map((name) => sent(`GET ${name}`).length);
  await page.getByLabelText("Email").fill("employee@acme.example");
  await page.getByRole("textbox", { name: "Password" }).fill("secret");
  const fetch = vi.spyOn(globalThis, "fetch");
  onTestFinished(() => fetch.mockRestore());
  await page.getByRole("button", { name: "Sign in" }).click();
  await expect.element(page.getByText("Annual leave")).toBeVisible();
  const [, ...next] = fetch.mock.calls.map(([url]) => String(url).replace(/\/api\/v1|\?.*/g, ""));
  expect(next.slice(0, names.length)).toEqual(names);
  expect(asked()).toEqual(names.map(() => 1));
});

test("an early answer is taken once, never after a failure or a change", async () => {
  const come = (answer: Response | null) => {
    globalThis.earlyAnswers = new Map([["/a", Promise.resolve(answer)]]);
  };
  onTestFinished(dropEarlyAnswers);
  come(new Response("a"));
  expect(await (await takeEarlyAnswer("/a"))?.text()).toBe("a");
  expect(await takeEarlyAnswer("/a")).toBe(undefined);
  for (const failure of [null, new Response("", { status: 401 })]) {
    come(failure);
    expect(await takeEarlyAnswer("/a")).toBe(null);
  }
  come(new Response("a"));
  dropEarlyAnswers();
  expect(takeEarlyAnswer("/a")).toBe(undefined);
});
