import { VisuallyHidden } from "@mantine/core";
import { useQueryClient } from "@tanstack/react-query";
import { useEffect, useState } from "react";
import { useT } from "../prefs/translate";

/** Says to who cannot see it that a change is saved. Stands once, in the frame. */
export function SavedRegion() {
  const t = useT();
  const cache = useQueryClient();
  const [isSaid, say] = useState(false);
  useEffect(
    () =>
      cache.getMutationCache().subscribe(({ type, mutation }) => {
        if (type === "updated") say(mutation.state.status === "success"); // emptied by the next one, to be heard again
      }),
    [cache],
  );
  return <VisuallyHidden aria-live="polite">{isSaid && t("ui.saved")}</VisuallyHidden>;
}
