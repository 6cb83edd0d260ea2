import type { AnyRouter } from "@tanstack/react-router";

const moves = ["wheel", "touchstart", "pointerdown", "keydown"];
const longestWaitMs = 10_000;

/** Rows out of sight have no height of their own yet, so the row in the middle says more than the distance from the top. */
type Place = { distance: number; row: number; rowTop: number };

const rowsOfPage = () => [...document.querySelectorAll("main li, main tr")];

function currentPlace(): Place {
  const row = document.elementFromPoint(innerWidth / 2, innerHeight / 2)?.closest("li, tr");
  return {
    distance: scrollY,
    row: row ? rowsOfPage().indexOf(row) : -1,
    rowTop: row?.getBoundingClientRect().top ?? 0,
  };
}

function standAt({ distance, row, rowTop }: Place) {
  const there = rowsOfPage()[row];
  scrollTo({ top: there ? scrollY + there.getBoundingClientRect().top - rowTop : distance });
}

/**
 * Whoever goes back stands where they left. The router looks for that place once, but a long page begins with a
 * screenful and grows: so it is held while the page grows, until the user moves.
 */
export function keepScrollPlace(router: AnyRouter) {
  const places = new Map<string | undefined, Place>();
  let stop = () => {};
  router.subscribe("onBeforeLoad", ({ fromLocation }) => {
    stop();
    if (fromLocation) places.set(fromLocation.state.__TSR_key, currentPlace());
  });
  router.subscribe("onRendered", ({ toLocation }) => {
    stop();
    const place = places.get(toLocation.state.__TSR_key);
    if (!place?.distance) return;
    const growth = new ResizeObserver(() => standAt(place));
    const limit = setTimeout(() => stop(), longestWaitMs);
    stop = () => {
      growth.disconnect();
      clearTimeout(limit);
      for (const move of moves) removeEventListener(move, stop);
    };
    for (const move of moves) addEventListener(move, stop, { passive: true });
    growth.observe(document.body);
  });
}
