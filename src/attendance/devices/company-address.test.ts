/*
 * Pins down which names are derived from a hostname and how the docker command is laid out.
 */
import { expect, test } from "vitest";
import { agentCommand, deviceServerHost, tenantSlug } from "./company-address";

// The columns are the hostname, the host for devices and the slug. "server" has no further labels,
// so adms goes before it instead of replacing it.
test.each([
  ["acme.zarnel.example", "adms.zarnel.example", "acme"],
  ["zarnel.example", "adms.example", "<slug>"],
  ["server", "adms.server", "<slug>"],
  ["192.168.1.20", "192.168.1.20", "192"],
  ["[::1]", "[::1]", "<slug>"],
])("%s", (hostname, pushHost, slug) => {
  expect(deviceServerHost(hostname)).toBe(pushHost);
  expect(tenantSlug(hostname)).toBe(slug);
});

test("the command that starts an agent has five lines", () => {
  const command = agentCommand(new URL("https://acme.zarnel.example"), "secret");
  expect(command.split(" \\\n")).toHaveLength(5);
  expect(command).toContain("\n  -e ZARNEL_SERVER_URL=https://acme.zarnel.example \\\n  -e ZARNEL_TENANT=acme \\\n");
});
