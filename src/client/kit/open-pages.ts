import { useRouter } from "@tanstack/react-router";
import { useMemo } from "react";
import type { To } from "./link";

/** Whether this client has the page already: menus and links leave the others out. */
export function useIsOpen() {
  const { routesByPath } = useRouter();
  return useMemo(
    () => (to: To) => {
      const route = (routesByPath as Record<string, { options: { staticData?: { isPlace?: boolean } } }>)[to];
      return route !== undefined && !route.options.staticData?.isPlace;
    },
    [routesByPath],
  );
}
export type IsOpen = ReturnType<typeof useIsOpen>;
