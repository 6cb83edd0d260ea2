import type { NativePlugins } from "./bridge";
import { sessionTokenKey } from "./session-token";

/** Each company in the cloud has a name under this domain. */
const serviceDomain: string = import.meta.env.VITE_SERVICE_DOMAIN ?? "zarnel.example";
/** The client's own host there, which is no company. */
const clientHost: string = import.meta.env.VITE_CLIENT_HOST ?? `app.${serviceDomain}`;

const label = "[a-z0-9](?:[a-z0-9-]*[a-z0-9])?";
const companyName = new RegExp(`^${label}$`);
const host = new RegExp(`^${label}(?:\\.${label})+(?::\\d{1,5})?$`);

/** Reads what a person types, such as "Acme" or "https://hr.acme.example/". Null when it names no company's host. */
export function normalizeCompanyHost(typed: string) {
  const text = typed
    .trim()
    .toLowerCase()
    .replace(/^https:\/\//, "")
    .replace(/\/+$/, "");
  const full = companyName.test(text) ? `${text}.${serviceDomain}` : text;
  return host.test(full) && full !== clientHost ? full : null;
}

/** Without TLS only on this very machine, where developers have a company. */
export const companyOrigin = (companyHost: string) =>
  `${/\.localhost(:|$)/.test(companyHost) ? "http" : "https"}://${companyHost}`;
export const companyApiBase = (companyHost: string) => `${companyOrigin(companyHost)}/api/v1`;

/** Whether a company's server answers there. */
export async function checkCompanyHost(companyHost: string) {
  try {
    const { ok, status } = await fetch(`${companyApiBase(companyHost)}/tenant`, {
      credentials: "omit",
      headers: { Accept: "application/json" },
      signal: AbortSignal.timeout(15_000),
    });
    if (ok) return "ok";
    return status === 404 ? "missing" : "unreachable";
  } catch {
    return navigator.onLine ? "unreachable" : "offline";
  }
}

/** The stored token goes first: it belongs to the company before and must never reach the new one. */
export async function storeCompanyHost({ preferences, secureStore }: NativePlugins, companyHost: string) {
  await secureStore.remove({ key: sessionTokenKey });
  await preferences.set({ key: "companyHost", value: companyHost });
}
