import { Component, type ComponentType, type ReactNode, use } from "react";
import { ApiRequestError } from "../api/errors";
import { readAtOnce } from "./at-once";
import { openNewBuild } from "./new-build";
import { ErrorRetry, type FailureProps } from "./query-view";

/**
 * A page that is downloaded when it is met. One that cannot be had shows the route's error page, and "Try again" asks for
 * it anew; the router's own loader would reload the whole client, which without a network is lost.
 */
export function lazyPage<Name extends string, Module extends Record<Name, ComponentType<never>>>(
  load: () => Promise<Module>,
  name: Name,
) {
  type Props = PropsOf<Module[Name]>;
  let download: Promise<ComponentType<Props>> | undefined;
  const forget = () => {
    download = undefined;
  };
  const get = () => {
    download ??= readAtOnce(
      load()
        .then((module) => module[name] as ComponentType<Props>)
        .catch(() => {
          setTimeout(forget, 1000); // at once, the failed screen would ask without end
          throw new ApiRequestError(0, "NETWORK_ERROR", "");
        }),
    );
    return download;
  };
  const part = (props: Props) => {
    const Part = use(get());
    return <Part {...props} />;
  };
  return Object.assign(part, { forget, preload: () => get().then(ignore, ignore) });
}
export type PropsOf<Part> = Part extends ComponentType<infer Props extends object> ? Props : never;
const ignore = () => {};

/** A part of a page that is downloaded when it is met. The page stays when it cannot be had: its place says so. */
export function lazyPart<Name extends string, Module extends Record<Name, ComponentType<never>>>(
  load: () => Promise<Module>,
  name: Name,
) {
  const Late = lazyPage(load, name);
  const part = (props: PropsOf<Module[Name]>) => (
    <Retried failed={(failure) => <ErrorRetry {...failure} />} onRetry={Late.forget}>
      <Late {...props} />
    </Retried>
  );
  return Object.assign(part, { preload: Late.preload });
}

type RetriedProps = { failed: (failure: FailureProps) => ReactNode; onRetry: () => void; children: ReactNode };

/** In place of what could not be downloaded, why not, and the way to try again. */
export class Retried extends Component<RetriedProps, { error: unknown }> {
  override state = { error: null };
  static getDerivedStateFromError = (error: unknown) => ({ error });
  retry = () => {
    void openNewBuild();
    this.props.onRetry();
    this.setState({ error: null });
  };
  override render() {
    const { error } = this.state;
    return error ? this.props.failed({ error, onRetry: this.retry }) : this.props.children;
  }
}
