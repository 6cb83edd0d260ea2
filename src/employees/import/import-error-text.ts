import { useQuery } from "@tanstack/react-query";
import { usePrefs } from "../../client/prefs/prefs";
import { useT } from "../../client/prefs/translate";

/** What an import's error code says; nothing until that is known. */
export function useImportErrorText(code: string | null) {
  const t = useT();
  const { language } = usePrefs().prefs;
  const own = code && t.or(`import.errorCodes.${code}`, "");
  // The codes of all calls make a large list, which only such a failure asks for.
  const { data: calls, isPending } = useQuery({
    queryKey: ["error-catalogue"],
    queryFn: () => import("../../contracts/error-catalogue"),
    enabled: code !== null && !own,
    staleTime: Number.POSITIVE_INFINITY,
  });
  if (!code || own) return own ?? "";
  if (isPending) return "";
  return calls?.isKnownErrorCode(code) ? calls.errorCatalogue[code][language] : t("import.errorCodes.other");
}
