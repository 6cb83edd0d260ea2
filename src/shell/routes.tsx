import {
  type AnyRoute,
  createRootRoute,
  createRoute,
  createRouter,
  lazyRouteComponent,
  type RouteComponent,
  type RouterHistory,
} from "@tanstack/react-router";
import { loadPrefs } from "../client/prefs/prefs";
import { loadTexts } from "../client/prefs/translate";
import { LoginPage } from "./login-page";

const root = createRootRoute();

const signIn = createRoute({ getParentRoute: () => root, path: "/login", component: LoginPage });

const frame = createRoute({
  getParentRoute: () => root,
  id: "frame",
  loader: () => void loadTexts(loadPrefs().language), // beside the frame's code, not after it
  component: lazyRouteComponent(() => import("./frame"), "Frame"),
});

// A createRoute written straight into the tree would silently leave every link unchecked: pages are made by this alone.
const pagesIn =
  <Parent extends AnyRoute>(parent: Parent) =>
  <const Path extends string, Name extends string>(
    path: Path,
    load: () => Promise<Record<Name, RouteComponent>>,
    name: Name,
  ) =>
    createRoute({ getParentRoute: () => parent, path, component: lazyRouteComponent(load, name) });

const page = pagesIn(frame);

const routeTree = root.addChildren([signIn, frame.addChildren([page("/", () => import("./home-page"), "HomePage")])]);

export const createAppRouter = (history?: RouterHistory) =>
  createRouter({ routeTree, history, defaultPreload: "intent" });

declare module "@tanstack/react-router" {
  interface Register {
    router: ReturnType<typeof createAppRouter>;
  }
}
