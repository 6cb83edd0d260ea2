/** Where the maker's staff came from: their console stands beside the companies' own hosts. Null on a host without a domain. */
export function staffPanelUrl({
  protocol,
  hostname,
  port,
}: Pick<Location, "protocol" | "hostname" | "port"> = location) {
  const domain = hostname.split(".").slice(1).join(".");
  return domain ? `${protocol}//internal.${domain}${port && `:${port}`}/` : null;
}
