import type { MorningSummaryLine, NotificationKind } from "./notification-kinds";
import { notificationTexts, statusTexts, summaryLineTexts } from "./notification-texts";
import { phraseTexts } from "./phrase-texts";
import { requestTypeNames } from "./request-type-names";

type Locale = "ar" | "en";
type Texts = Partial<Record<string, Record<Locale, string>>>;

const codeTexts: Partial<Record<string, Texts>> = {
  status: statusTexts,
  requestTypeCode: requestTypeNames,
  phraseCode: phraseTexts,
};

/** A newer server may send kinds that have no text here yet. */
export const isNotificationKind = (kind: string): kind is NotificationKind => Object.hasOwn(notificationTexts, kind);

export function renderNotification(
  kind: NotificationKind,
  params: Record<string, unknown>,
  { locale, numerals }: { locale: Locale; numerals?: "latn" | "arab" },
) {
  const fill = (template: string) => {
    const text = template.replace(/\{([a-zA-Z]+)\}/g, (_, name: string) => paramText(name, params[name], locale));
    return numerals === "arab" ? text.replace(/\d/g, (digit) => String.fromCharCode(0x660 + Number(digit))) : text;
  };
  const { title, body, short = title } = notificationTexts[kind][locale];
  return { title: fill(title), body: fill(body), short: fill(short) };
}

function paramText(name: string, value: unknown, locale: Locale): string {
  if (value == null) return "";
  if (name === "summaryLines" && Array.isArray(value)) return summary(value, locale);
  if (typeof value === "object" && !Array.isArray(value)) {
    const names = value as Record<string, unknown>;
    return [names[locale], names.ar, names.en].filter((text) => typeof text === "string").find(Boolean) ?? "";
  }
  const code = String(value);
  return ownText(codeTexts[name], code, locale) ?? code;
}

/** One line for each thing that the reader's app can word. */
const summary = (lines: MorningSummaryLine[], locale: Locale) =>
  lines
    .map(({ code, count }) => ownText(summaryLineTexts, code, locale)?.replace("{count}", () => String(count)))
    .filter((line) => line !== undefined)
    .join("\n");

const ownText = (texts: Texts = {}, code: string, locale: Locale) =>
  Object.hasOwn(texts, code) ? texts[code]?.[locale] : undefined;
