const moves = ["wheel", "touchstart", "pointerdown", "keydown"];
const longestWaitMs = 10_000;

/**
 * Where somebody stands in a page. Rows out of sight have no height of their own yet, so a row in sight says more than
 * the distance from the top: the one that was pressed, or else the one in the middle.
 */
export type Place = { distance: number; row: number; text: string; rowTop: number; control: number };

const rowsOfPage = () => [...document.querySelectorAll("main li, main tr")];
const rowOf = (element: Element | null) => element?.closest("main li, main tr");
const controlsOf = (row: Element) => [...row.querySelectorAll<HTMLElement>("a, button, input, select")];

export function placeNow(): Place {
  const focused = document.activeElement;
  const pressed = rowOf(focused);
  const pressedTop = pressed?.getBoundingClientRect().top ?? -1;
  const isSeen = pressedTop >= 0 && pressedTop < innerHeight;
  const row = isSeen ? pressed : rowOf(document.elementFromPoint(innerWidth / 2, innerHeight / 2));
  return {
    distance: scrollY,
    row: row ? rowsOfPage().indexOf(row) : -1,
    text: row?.textContent ?? "",
    rowTop: row?.getBoundingClientRect().top ?? 0,
    control: row ? controlsOf(row).indexOf(focused as HTMLElement) : -1,
  };
}

/** The same row, though others may have come or gone before it; in the place of one that is gone, the next. */
function rowAt({ row, text }: Place) {
  const rows = rowsOfPage();
  const isSame = (index: number) => rows[index]?.textContent === text;
  for (let distance = 0; distance < 20; distance++)
    for (const index of [row - distance, row + distance]) if (isSame(index)) return rows[index];
  return rows[row];
}

/**
 * Whoever comes back stands where they left, with the focus on what they pressed. A long page begins with a screenful
 * and grows: so the place is held until the user moves.
 */
export function holdPlace(place: Place | undefined) {
  if (!place) return () => {};
  let isHeld = true;
  const letGo = () => {
    isHeld = false;
    growth.disconnect();
    clearTimeout(limit);
    for (const move of moves) removeEventListener(move, letGo);
  };
  const focus = (control: HTMLElement | undefined) => {
    if (!control || !isHeld || document.activeElement !== document.body) return;
    control.focus({ preventScroll: true });
    requestAnimationFrame(() => focus(control)); // a page that wakes takes it a little later
  };
  const growth = new ResizeObserver(() => {
    const row = rowAt(place);
    const top = row ? scrollY + row.getBoundingClientRect().top - place.rowTop : place.distance;
    if (place.distance) scrollTo({ top });
    focus(row && controlsOf(row)[place.control]);
  });
  const limit = setTimeout(letGo, longestWaitMs);
  for (const move of moves) addEventListener(move, letGo, { passive: true });
  growth.observe(document.body);
  return letGo;
}
