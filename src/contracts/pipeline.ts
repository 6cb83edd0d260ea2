/** The way of an application through recruitment, in order. */
export const pipelineStages = [
  "new",
  "screening",
  "long_list",
  "short_list",
  "interview",
  "offer",
  "accepted",
  "hired",
] as const;
export type PipelineStage = (typeof pipelineStages)[number];
export const applicationStages = [...pipelineStages, "rejected", "withdrawn"] as const;

/** People move applications up to here; an offer takes them on. */
const last = pipelineStages.indexOf("interview");

/** One stage back, or any number forward. */
export function allowedStageMoves(from: string): PipelineStage[] {
  const place = pipelineStages.indexOf(from as PipelineStage);
  if (place < 0 || place > last) return [];
  return pipelineStages.filter((_, to) => to === place - 1 || (to > place && to <= last));
}

export function stageMoveDirection(from: string, to: string) {
  const stage = allowedStageMoves(from).find((move) => move === to);
  if (!stage) return null;
  return pipelineStages.indexOf(stage) > pipelineStages.indexOf(from as PipelineStage) ? "forward" : "back";
}
