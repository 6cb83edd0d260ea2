import { getNativeBridge } from "../../client/phone/bridge";
import { companyOrigin } from "../../client/phone/company-host";

/** Where the company's server is: the phone app's page lies elsewhere. */
export function companyAddress() {
  const host = getNativeBridge()?.host;
  return new URL(host ? companyOrigin(host) : location.origin);
}

/** Where devices push their punches to. */
export function deviceServerHost(hostname: string) {
  if (/^[\d.]+$|:/.test(hostname)) return hostname; // an address has no names before it
  const [first, ...others] = hostname.split(".");
  return `adms.${others.length ? others.join(".") : first}`;
}

/** The company's own name in its address; without one the administrator fills it in. */
export function tenantSlug(hostname: string) {
  const labels = hostname.split(".");
  return labels.length > 2 ? (labels[0] ?? "") : "<slug>";
}

/** What starts an agent on a machine of the company. */
export const agentCommand = ({ origin, hostname }: URL, token: string) =>
  [
    "docker run -d --name zarnel-agent --restart unless-stopped --network host",
    `-e ZARNEL_SERVER_URL=${origin}`,
    `-e ZARNEL_TENANT=${tenantSlug(hostname)}`,
    `-e ZARNEL_AGENT_TOKEN=${token}`,
    "-v zarnel-agent-data:/data zarnel-agent",
  ].join(" \\\n  ");
