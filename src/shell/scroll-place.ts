import type { AnyRouter } from "@tanstack/react-router";

const moves = ["wheel", "touchstart", "pointerdown", "keydown"];
const longestWaitMs = 10_000;

/**
 * Whoever goes back stands where they left. The router looks for that place once, but a long page begins with a
 * screenful and grows: so it is looked for again, until it is there or the user moves.
 */
export function keepScrollPlace(router: AnyRouter) {
  const places = new Map<string | undefined, number>();
  let stop = () => {};
  router.subscribe("onBeforeLoad", ({ fromLocation }) => {
    stop();
    if (fromLocation) places.set(fromLocation.state.__TSR_key, scrollY);
  });
  router.subscribe("onRendered", ({ toLocation }) => {
    stop();
    const left = places.get(toLocation.state.__TSR_key) ?? 0;
    if (scrollY >= left - 1) return;
    const growth = new ResizeObserver(() => {
      scrollTo({ top: left });
      if (scrollY >= left - 1) stop();
    });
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
