import { useQuery } from "@tanstack/react-query";
import { usePrefs } from "../../client/prefs/prefs";
import { useT } from "../../client/prefs/translate";
import type { OutboxOp } from "../outbox/outbox";
import { correctedTime, type PunchClock } from "../outbox/punch-clock";

/** When it was done, by the server's clock as far as the device knows it. */
export const opTime = ({ payload, createdAt }: OutboxOp) =>
  payload?.clock ? correctedTime(payload.clock as PunchClock) : new Date(createdAt);

/** What a refusal's code says. The server's own texts are a large list, which only a refusal asks for. */
export function useErrorText(isRefused: boolean) {
  const t = useT();
  const { language } = usePrefs().prefs;
  const { data: calls } = useQuery({
    queryKey: ["error-catalogue"],
    queryFn: () => import("../../contracts/error-catalogue"),
    enabled: isRefused,
    staleTime: Number.POSITIVE_INFINITY,
  });
  return (code = "") =>
    calls?.isKnownErrorCode(code)
      ? calls.errorCatalogue[code][language]
      : t.or(`outbox.errors.${code}`, t("errors.unexpected"));
}
