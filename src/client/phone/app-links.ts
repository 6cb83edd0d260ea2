import { normalizeCompanyHost } from "./company-host";

/** A link such as `zarnel://open?path=/inbox`. Null for any other text. */
export function parseAppLink(link: string) {
  const [, rest] = /^zarnel:(\/\/.+)/i.exec(link) ?? [];
  return rest ? parseUrl(`https:${rest}`) : null; // older web views find no host in a scheme that they do not know
}

const valueIn = (link: string, action: string, name: string) => {
  const url = parseAppLink(link);
  return (url?.hostname === action && url.searchParams.get(name)) || "";
};

/** Where in the client a link leads. Anyone can send a link, so it leads nowhere else. */
export function openLinkPath(link: string) {
  const path = valueIn(link, "open", "path");
  const isOurs = /^\/(?!\/)/.test(path) && parseUrl(path, location.origin)?.origin === location.origin;
  return isOurs ? path : null;
}

export const setupLinkHost = (link: string) => normalizeCompanyHost(valueIn(link, "setup", "host"));

function parseUrl(text: string, base?: string) {
  try {
    return new URL(text, base);
  } catch {
    return null;
  }
}
