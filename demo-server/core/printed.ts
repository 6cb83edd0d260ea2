import { html, raw } from "hono/html";
import type { Money } from "../../src/contracts/values";
import type { Ground } from "../company";
import type { Language } from "./server";

// Making a formatter takes a hundred times as long as using it, so each is made once.
const formats = (locale: string) => {
  const money = (currency: Money["currency"]) =>
    new Intl.NumberFormat(locale, { style: "currency", currency, minimumFractionDigits: 0 });
  const day = new Intl.DateTimeFormat(locale, { dateStyle: "long", timeZone: "Asia/Damascus" });
  return { day, SYP: money("SYP"), USD: money("USD") };
};
const printed = { ar: formats("ar-SY-u-nu-latn"), en: formats("en-GB") };

export const printedDay = (language: Language, day: string) =>
  printed[language].day.format(new Date(day.length === 10 ? `${day}T12:00:00Z` : day));

export const printedMoney = (language: Language, { amount, currency }: Money) =>
  printed[language][currency].format(Number(amount));

/** A page to print: complete in itself, since its frame loads nothing. */
export const printedText = ({ setting }: Ground, language: Language, title: string, body: unknown) =>
  String(html`<!doctype html>
<html lang="${language}" dir="${language === "ar" ? "rtl" : "ltr"}">
<meta charset="utf-8">
<title>${title}</title>
<style>${raw(style)}</style>
<body>${body}${setting("documentFooterZarnel") ? html`<footer>${language === "ar" ? "عبر زرنال" : "Via Zarnel"}</footer>` : ""}</body>
</html>`);

export const printedPage = (company: Ground, language: Language, title: string, body: unknown, headers = {}) =>
  new Response(printedText(company, language, title, body), {
    headers: { "Content-Type": "text/html; charset=utf-8", ...headers },
  });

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
