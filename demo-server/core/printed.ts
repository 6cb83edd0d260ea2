import { html, raw } from "hono/html";
import type { Money } from "../../src/contracts/values";
import type { Ground } from "../company";
import type { Language } from "./server";

const localeOf = (language: Language) => (language === "ar" ? "ar-SY-u-nu-latn" : "en-GB");

export const printedDay = (language: Language, day: string) =>
  new Intl.DateTimeFormat(localeOf(language), { dateStyle: "long", timeZone: "Asia/Damascus" }).format(
    new Date(day.length === 10 ? `${day}T12:00:00Z` : day),
  );

export const printedMoney = (language: Language, { amount, currency }: Money) =>
  new Intl.NumberFormat(localeOf(language), { style: "currency", currency, minimumFractionDigits: 0 }).format(
    Number(amount),
  );

/** A page to print: complete in itself, since its frame loads nothing. */
export async function printedPage({ setting }: Ground, language: Language, title: string, body: unknown, headers = {}) {
  const page = await html`<!doctype html>
<html lang="${language}" dir="${language === "ar" ? "rtl" : "ltr"}">
<meta charset="utf-8">
<title>${title}</title>
<style>${raw(style)}</style>
<body>${body}${setting("documentFooterZarnel") ? html`<footer>${language === "ar" ? "عبر زرنال" : "Via Zarnel"}</footer>` : ""}</body>
</html>`;
  return new Response(String(page), { headers: { "Content-Type": "text/html; charset=utf-8", ...headers } });
}

const style = `
@page { size: A4; margin: 20mm }
body { font: 15px/1.7 "IBM Plex Sans Arabic", "Noto Sans Arabic", system-ui, sans-serif; color: #111; background: #fff; max-width: 170mm; margin: 24px auto; padding: 0 16px }
h1 { font-size: 22px; margin: 0 0 24px }
p { white-space: pre-wrap; margin: 0 0 16px }
table { width: 100%; border-collapse: collapse; margin: 0 0 24px }
th, td { text-align: start; padding: 6px 8px; border-bottom: 1px solid #ccc; vertical-align: top }
th { font-weight: 500; width: 35% }
.signatures { display: flex; gap: 48px; margin-top: 64px }
.signatures div { flex: 1; border-top: 1px solid #111; padding-top: 8px }
footer { margin-top: 48px; font-size: 12px; color: #555 }
`;
