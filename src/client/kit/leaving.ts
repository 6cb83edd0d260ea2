import { useCallbackRef } from "@mantine/hooks";
import { useRouter } from "@tanstack/react-router";
import { type RefObject, useEffect } from "react";

/** What Back closes, the latest last. */
const open: (() => void)[] = [];

/** Back closes what is open over a page, and leaves the page alone. `hasTyped`: a reload is asked about first, too. */
export function useBackCloses(close: () => void, hasTyped?: RefObject<boolean>) {
  const router = useRouter({ warn: false });
  const closeNow = useCallbackRef(close);
  useEffect(() => {
    const history = router?.history;
    if (!history) return;
    open.push(closeNow);
    const letGo = history.block({
      enableBeforeUnload: () => Boolean(hasTyped?.current),
      blockerFn: ({ action }) => {
        if (action === "PUSH" || action === "REPLACE") return false; // a link or an answer leads on
        open.at(-1)?.();
        return true;
      },
    });
    // Whoever came here first has nothing to go back to: Back would leave the client, or close the app.
    const ground = setTimeout(() => {
      const state = { isOverFirst: true } as const;
      if (!history.canGoBack())
        void router.navigate({ to: ".", search: true, hash: true, state, resetScroll: false } as never);
    }, 300);
    return () => {
      letGo();
      clearTimeout(ground);
      open.splice(open.indexOf(closeNow), 1);
    };
  }, [router, closeNow, hasTyped]);
}

declare module "@tanstack/react-router" {
  interface HistoryState {
    /** The same page once more, so that Back has somewhere to go. */
    isOverFirst?: true;
  }
}
