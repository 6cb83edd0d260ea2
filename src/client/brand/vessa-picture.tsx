import { useQuery } from "@tanstack/react-query";
import { tenantQuery } from "../session/company-data";
import empty from "./vessa-empty.svg?no-inline";
import error from "./vessa-error.svg?no-inline";
import greeting from "./vessa-greeting.svg?no-inline";
import success from "./vessa-success.svg?no-inline";
import thinking from "./vessa-thinking.svg?no-inline";

const scenes = { empty, error, greeting, success, thinking };

/** Vessa, whom companies of a formal tone do without. Her place is kept until the tone is known: nothing moves. */
export function VessaPicture({ scene, height = 112 }: { scene: keyof typeof scenes; height?: number }) {
  const { data: company, isPending } = useQuery({ ...tenantQuery, staleTime: 300_000 }); // every empty list shows her
  if (isPending) return <div style={{ height }} />;
  return company && company.tone !== "formal" && <img src={scenes[scene]} height={height} alt="" />;
}
