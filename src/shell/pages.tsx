import { createMemoryHistory, RouterProvider } from "@tanstack/react-router";
import { createAppRouter } from "./routes";

/** The page of the browser's address, and from there every other. */
export async function openPages(router = createAppRouter()) {
  // After the code, like the weight that the sign-in page makes do with.
  (globalThis.requestIdleCallback ?? setTimeout)(() => import("./fonts-strong.css"));
  await router.load();
  return () => <RouterProvider router={router} />;
}

/** Downloads the home page before anybody is there. */
export const preloadHome = () => createAppRouter(createMemoryHistory()).load();
