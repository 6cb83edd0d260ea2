import { type AnyRouter, type ParsedLocation, useLocation, useRouter } from "@tanstack/react-router";
import { type SetStateAction, useCallback, useEffect, useState } from "react";
import { holdPlace, type Place, placeNow } from "./place";

/** One entry of the browser's history. */
const visitOf = ({ state }: ParsedLocation) => state.__TSR_key;
export const useVisit = () => useLocation({ select: visitOf });

/** What a visitor has chosen, under the page's path and a name. */
type Choices = Map<string, unknown>;

const choicesNow = new WeakMap<AnyRouter, Choices>();
const choicesOf = (router: AnyRouter) => choicesNow.get(router) ?? new Map();

/** Called once for a router: each visit has choices of its own, and a place in the page. */
export function keepChoices(router: AnyRouter) {
  const visits = new Map<string | undefined, Choices>();
  let letGo = () => {};
  router.subscribe("onBeforeLoad", ({ fromLocation, toLocation }) => {
    if (fromLocation && visitOf(fromLocation) === visitOf(toLocation)) return; // only read again
    letGo();
    const last = choicesOf(router);
    if (fromLocation) last.set(`${fromLocation.pathname} place`, placeNow());
    const { pathname } = toLocation;
    const visit = visitOf(toLocation);
    const choices = visits.get(visit) ?? choicesAbove(pathname, last);
    if (!visits.has(visit) && fromLocation?.pathname === pathname) choices.delete(`${pathname} place`);
    visits.set(visit, choices);
    choicesNow.set(router, choices);
  });
  router.subscribe("onRendered", ({ fromLocation, toLocation }) => {
    if (fromLocation && visitOf(fromLocation) === visitOf(toLocation)) return;
    letGo();
    letGo = holdPlace(choicesOf(router).get(`${toLocation.pathname} place`) as Place | undefined);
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
    (next: SetStateAction<Value>) => {
      choicesOf(router).set(key, next instanceof Function ? next(read()) : next);
      setValue(read);
    },
    [router, key, read],
  );
  return [value, choose] as const;
}
