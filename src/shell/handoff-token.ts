// Kept outside the page: mounted anew, it no longer finds the token in the address bar.
let kept = "";

/** The one-time token of the address, from which it disappears at once. */
export function takeHandoffToken() {
  const { hash, pathname, search } = location;
  const token = hash.slice(1).trim();
  if (token) {
    kept = token;
    history.replaceState(history.state, "", pathname + search);
  }
  return kept;
}

export const dropHandoffToken = () => {
  kept = "";
};
