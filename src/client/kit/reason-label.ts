import { useT } from "../prefs/translate";

/** Words a reason: as the first of the areas that knows the code, else as everybody does. */
export function useReasonLabel(...areas: string[]) {
  const t = useT();
  return (code: string) =>
    [...areas, "employees"].reduceRight((label, area) => t.or(`${area}.reasons.${code}`, label), code);
}
