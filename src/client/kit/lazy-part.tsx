import { type ComponentType, use } from "react";
import { readAtOnce } from "./at-once";

/**
 * A page, or a part of one, that is downloaded when it is met. One that cannot be had shows the route's error page, and
 * "Try again" asks for it anew; the router's own loader would reload the whole client, which without a network is lost.
 */
export function lazyPart<Name extends string, Module extends Record<Name, ComponentType<never>>>(
  load: () => Promise<Module>,
  name: Name,
) {
  type Props = PropsOf<Module[Name]>;
  let download: Promise<ComponentType<Props>> | undefined;
  const get = () => {
    download ??= readAtOnce(
      load()
        .then((module) => module[name] as ComponentType<Props>)
        .catch((error) => {
          setTimeout(() => {
            download = undefined; // at once, the failed screen would ask without end
          }, 1000);
          throw error;
        }),
    );
    return download;
  };
  const part = (props: Props) => {
    const Part = use(get());
    return <Part {...props} />;
  };
  return Object.assign(part, { preload: () => get().then(ignore, ignore) });
}
export type PropsOf<Part> = Part extends ComponentType<infer Props extends object> ? Props : never;
const ignore = () => {};
