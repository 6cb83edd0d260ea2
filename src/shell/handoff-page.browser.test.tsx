import { afterEach, beforeEach, expect, test } from "vitest";
import { configure } from "vitest-browser-react/pure";
import { renderPage } from "../../tests/render";

const address = location.pathname + location.search;
beforeEach(() => configure({ reactStrictMode: true })); // it runs effects twice, and a token serves once
afterEach(() => {
  configure({ reactStrictMode: false });
  history.replaceState(null, "", address);
});

/** Comes from the maker's console, with a token of its own unless another is given. */
async function arrive(wish: Record<string, unknown> = { clock: null }, token?: string, company?: "empty") {
  const opened = await renderPage("/login", { as: null, company });
  const made = opened.server.control({ handoff: { minutes: 30 } }) as { token: string };
  opened.server.control(wish);
  history.replaceState(null, "", `${address}#${token ?? made.token}`);
  await opened.router.navigate({ to: "/internal-handoff" });
  return { ...opened, tokens: opened.sent.bind(null, "POST /auth/internal/handoff"), made };
}

test("the maker's staff enter with their token, which leaves the address bar and is used once", async () => {
  const { page, tokens, made, router } = await arrive();
  await expect.element(page.getByRole("button", { name: "Leave" })).toBeVisible();
  expect(tokens()).toEqual([made]);
  expect(location.hash).toBe("");
  expect(router.state.location.pathname).toBe("/");
});

test.each([
  ["a used token", { clock: null }, "used", "HANDOFF_INVALID", "has expired or was already used", 1],
  ["no token", { clock: null }, "", "HANDOFF_INVALID", "has expired or was already used", 0],
  ["a grant that has ended", refusal("FORBIDDEN"), undefined, "FORBIDDEN", "no active grant", 1],
  ["a server in trouble", refusal("INTERNAL_ERROR"), undefined, "INTERNAL_ERROR", "Something unexpected", 1],
])("%s is refused in words", async (_, wish, token, code, words, calls) => {
  const { page, tokens } = await arrive(wish, token);
  await expect.element(page.getByRole("alert")).toHaveTextContent(words);
  await expect.element(page.getByRole("alert")).toHaveTextContent(code);
  expect(tokens()).toHaveLength(calls);
});

test("a company that runs the service itself takes no token", async () => {
  const { page, tokens } = await arrive({ clock: null }, undefined, "empty");
  await expect.element(page.getByRole("alert")).toHaveTextContent("HANDOFF_INVALID");
  expect(tokens()).toEqual([]);
});

function refusal(code: string) {
  return { next: { method: "POST", path: "/auth/internal/handoff", code } };
}
