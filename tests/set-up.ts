// Page tests share one page, which each of them leaves as it was.
import React from "react";
import { flushSync } from "react-dom";
import { afterEach, beforeEach, expect, vi } from "vitest";
import { page } from "vitest/browser";
import { cleanup } from "vitest-browser-react";
import { setCsrfToken } from "../src/client/api/request";
import { setApiBase, setNativeBridge } from "../src/client/phone/bridge";
import { dropHandoffToken } from "../src/shell/handoff-token";
import { current } from "./current-server";

// React's own `act` holds back every later test when one runs out of time inside it.
React.act = (async (work: () => unknown) => flushSync(() => void work())) as typeof React.act;

// Each frame of a spinner costs as much as a step of a test.
const still = new CSSStyleSheet();
still.replaceSync("*, ::before, ::after { animation: none !important; transition: none !important }");
document.adoptedStyleSheets = [still];

const root = document.documentElement;
const attributes = [...root.attributes].map(({ name, value }) => [name, value] as const);
const { EventSource } = globalThis;

let logged = vi.spyOn(console, "error");
beforeEach(() => {
  logged = vi.spyOn(console, "error");
});

afterEach(async ({ task }) => {
  current.server = null;
  globalThis.fetch = () => new Promise(() => {}); // what a page still asks for is not the next test's
  for (const error of task.result?.errors ?? []) error.message += `\n\nThe page showed:\n${shownText()}`;
  const errors = [...logged.mock.calls];
  await cleanup();
  vi.useRealTimers();
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
  globalThis.EventSource = EventSource;
  localStorage.clear();
  sessionStorage.clear();
  setCsrfToken(null);
  setNativeBridge(null);
  setApiBase("/api/v1");
  dropHandoffToken();
  document.body.replaceChildren();
  for (const { name } of [...root.attributes]) root.removeAttribute(name);
  for (const [name, value] of attributes) root.setAttribute(name, value);
  if (innerWidth !== 1280 || innerHeight !== 800) await page.viewport(1280, 800);
  expect(errors, "errors in the console").toEqual([]);
});

function shownText() {
  const parts = document.querySelectorAll<HTMLElement>("body, main, [role=dialog]");
  // biome-ignore lint/performance/useDomNodeTextContent: line by line, without what is hidden
  return [...parts].at(-1)?.innerText.slice(0, 1500);
}
