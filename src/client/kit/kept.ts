import { type AnyRouter, useRouter } from "@tanstack/react-router";
import { useCallback, useEffect, useState } from "react";

/** What a visitor has chosen, under the page's path and a name. */
type Choices = Map<string, unknown>;

const choicesNow = new WeakMap<AnyRouter, Choices>();
const choicesOf = (router: AnyRouter) => choicesNow.get(router) ?? new Map();

/** Called once for a router: each entry of the browser's history has choices of its own. */
export function keepChoices(router: AnyRouter) {
  const entries = new Map<string | undefined, Choices>();
  router.subscribe("onBeforeLoad", ({ toLocation: { pathname, state } }) => {
    const choices = entries.get(state.__TSR_key) ?? choicesAbove(pathname, choicesOf(router));
    entries.set(state.__TSR_key, choices);
    choicesNow.set(router, choices);
  });
}

/** A list's choices hold on the pages beneath it, so that a link from there leads back to the list as it was. */
const choicesAbove = (pathname: string, choices: Choices): Choices =>
  new Map([...choices].filter(([key]) => `${pathname}/`.startsWith(`${key.split(" ")[0]}/`)));

/**
 * `useState` for what a visitor chooses on a page: search, filters, a tab. Whoever comes back finds it as they left it,
 * whoever opens the page anew finds it fresh.
 */
export function useKept<Value>(name: string, initial: Value) {
  const router = useRouter();
  const [key] = useState(() => `${router.latestLocation.pathname} ${name}`);
  const [first] = useState(initial);
  const read = useCallback((): Value => {
    const choices = choicesOf(router);
    return choices.has(key) ? choices.get(key) : first;
  }, [router, key, first]);
  const [value, setValue] = useState(read);
  useEffect(() => router.subscribe("onRendered", () => setValue(read)), [router, read]); // one visit may follow another
  const choose = useCallback(
    (next: Value) => {
      choicesOf(router).set(key, next);
      setValue(() => next);
    },
    [router, key],
  );
  return [value, choose] as const;
}
