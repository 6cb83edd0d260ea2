import { useQuery } from "@tanstack/react-query";
import { createContext, useContext, useMemo } from "react";
import { isolate, isolateLtr, localizedName, useFormat } from "../client/prefs/format";
import { usePrefs } from "../client/prefs/prefs";
import { useT } from "../client/prefs/translate";
import { hasPermission, useMe } from "../client/session/session-data";
import { compareDecimals } from "../contracts/decimal";
import type { ExplanationNode } from "../contracts/explanation";
import type { Money } from "../contracts/values";
import { payComponentsQuery } from "../employees/pay/pay-components-data";

/** What the pay components of the employee shown are called, by code. */
export const PayComponentNamesContext = createContext<ReadonlyMap<string, string>>(new Map());

type Label = { code: string; nameAr: string | null; nameEn: string | null };

/** The company's own names, and before them those that the pay itself has kept. */
export function usePayComponentNames(labels?: Label[]) {
  const { language } = usePrefs().prefs;
  const mayRead = hasPermission(useMe(), "payProfile.read");
  const { data: components } = useQuery({ ...payComponentsQuery, enabled: mayRead });
  return useMemo(() => {
    const named: Label[] = [...(components ?? []), ...(labels ?? [])];
    return new Map(named.map((each) => [each.code, localizedName(each, language) || each.code]));
  }, [components, labels, language]);
}

/** The node itself, if it is one: what the server keeps as free values may be anything. */
export function asExplanationNode(value: unknown): ExplanationNode | null {
  const { code, params } = (value ?? {}) as Partial<ExplanationNode>;
  return typeof code === "string" && typeof params === "object" && params ? (value as ExplanationNode) : null;
}

export const explanationMoney = ({ value }: ExplanationNode) => (typeof value === "object" ? value : null);

type NodePair = { SYP: ExplanationNode; USD: ExplanationNode };

/** The change of the pounds always, that of the dollars only where there is one. */
export const explainedCurrenciesToShow = (pair: NodePair | null) =>
  (["SYP", "USD"] as const).flatMap((currency) => {
    const node = pair?.[currency];
    const isShown = currency === "SYP" || compareDecimals((node && explanationMoney(node)?.amount) ?? "0", "0") !== 0;
    return node && isShown ? [{ currency, node }] : [];
  });

/** A node in words, with each of its values formatted by what it is. */
export function useExplanationText() {
  const t = useT();
  const { decimal, month } = useFormat();
  const names = useContext(PayComponentNamesContext);

  const format = (name: string, value: unknown) => {
    if (value === null || value === undefined) return "";
    if (name === "componentCode" && typeof value === "string") return names.get(value) ?? value;
    if (typeof value === "object") {
      const { amount, currency } = value as Money;
      return isolateLtr(`${decimal(amount, 4)} ${isolate(t(`currency.${currency}`))}`);
    }
    if (name === "month" && typeof value === "string") return month(value);
    const isNumber = typeof value === "number" || /^-?\d+(\.\d+)?$/.test(String(value));
    return isNumber ? isolateLtr(decimal(value as number | string, 4)) : String(value);
  };
  return (explanation: unknown) => {
    const node = asExplanationNode(explanation);
    if (!node) return "";
    const values = Object.entries(node.params).map(([name, value]) => [name, format(name, value)]);
    return t.or(`payroll.explain.codes.${node.code.replaceAll(".", "_")}`, node.code, Object.fromEntries(values));
  };
}
