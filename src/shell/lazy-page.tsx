import type { RouteComponent } from "@tanstack/react-router";
import { use } from "react";

/**
 * A page that is downloaded when its route is met. One that cannot be had shows the route's error page, and "Try again"
 * asks for it anew; the router's own loader would reload the whole client, which without a network is then lost.
 */
export function lazyPage<Name extends string>(
  load: () => Promise<Record<Name, RouteComponent>>,
  name: Name,
): RouteComponent {
  let download: Promise<RouteComponent> | undefined;
  const get = () => {
    download ??= load()
      .then((module) => module[name])
      .catch((error) => {
        setTimeout(() => {
          download = undefined; // at once, the failed screen would ask without end
        }, 1000);
        throw error;
      });
    return download;
  };
  const page = () => <Lazy get={get} />;
  return Object.assign(page, { preload: () => get().then(ignore, ignore) });
}
const ignore = () => {};

function Lazy({ get }: { get: () => Promise<RouteComponent> }) {
  const Page = use(get());
  return <Page />;
}
