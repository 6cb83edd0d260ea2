import { QueryClient, QueryClientProvider } from "@tanstack/react-query";
import { expect, test, vi } from "vitest";
import { renderHook } from "vitest-browser-react";
import { useCommand } from "./command";

async function renderCommand(refresh: () => Promise<void>) {
  const answers: { resolve: (answer: string) => void; reject: (error: Error) => void }[] = [];
  const send = vi.fn((_name: string) => new Promise<string>((resolve, reject) => answers.push({ resolve, reject })));
  const onDone = vi.fn();
  const hook = await renderHook(() => useCommand({ send, refresh, onDone: (answer) => onDone(answer) }), {
    wrapper: ({ children }) => <QueryClientProvider client={new QueryClient()}>{children}</QueryClientProvider>,
  });
  return { ...hook, answers, send, onDone };
}

test("a command pressed twice is sent once, and is done when the page is up to date", async () => {
  let arrive = () => {};
  const { result, answers, send, onDone } = await renderCommand(() => new Promise((resolve) => (arrive = resolve)));
  result.current.run("Rana");
  result.current.run("Rana");
  await expect.poll(() => result.current.pending).toBe(true);
  expect(send).toHaveBeenCalledTimes(1);
  answers[0]?.resolve("saved");
  await new Promise((resolve) => setTimeout(resolve));
  expect(onDone).not.toHaveBeenCalled();
  arrive();
  await expect.poll(() => onDone.mock.calls).toEqual([["saved"]]);
});

test("a failed command keeps its error until it is sent again; a failed refresh is no failed command", async () => {
  const { result, answers, onDone } = await renderCommand(() => Promise.reject(new Error("no network")));
  result.current.run("Rana");
  await expect.poll(() => answers.length).toBe(1);
  answers[0]?.reject(new Error("refused"));
  await expect.poll(() => result.current.error).toEqual(new Error("refused"));
  result.current.run("Rana");
  await expect.poll(() => answers.length).toBe(2);
  await expect.poll(() => result.current.error).toBe(null);
  answers[1]?.resolve("saved");
  await expect.poll(() => onDone.mock.calls).toEqual([["saved"]]);
  expect(result.current.error).toBe(null);
});

test("a dialog that was closed meanwhile is not told", async () => {
  const refresh = vi.fn(async () => {});
  const { result, answers, onDone, unmount } = await renderCommand(refresh);
  result.current.run("Rana");
  await expect.poll(() => answers.length).toBe(1);
  await unmount();
  answers[0]?.resolve("saved");
  await expect.poll(() => refresh.mock.calls.length).toBe(1);
  expect(onDone).not.toHaveBeenCalled();
});
