/** A path of this very site, or its start: `//` and `/\` would lead to another. */
export const ownPath = (link: unknown) => (typeof link === "string" && /^\/(?![/\\])/.test(link) ? link : "/");
