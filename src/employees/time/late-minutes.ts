import type { ExplanationNode } from "../../contracts/explanation";

/** How late somebody was in a month: the explanation alone says it in minutes. */
export function lateMinutesFromExplanation(nodes: ExplanationNode[]): number {
  return findLate(nodes) ?? 0;
}

function findLate(nodes: ExplanationNode[]): number | undefined {
  for (const { code, params, children = [] } of nodes) {
    const found = code === "attendance.lateDays" ? Number(params.minutes ?? 0) : findLate(children);
    if (found !== undefined) return found;
  }
}
