import { type ComponentType, Suspense } from "react";
import classes from "./kit.module.css";
import { lazyPart, type PropsOf } from "./lazy-part";
import { Loading } from "./query-view";

/**
 * A dialog that is downloaded apart from its page, which without dialogs and their calendar weighs half as much.
 * Who is likely to want it gets it beforehand, by `preload`.
 */
export function lazyDialog<Name extends string, Module extends Record<Name, ComponentType<never>>>(
  load: () => Promise<Module>,
  name: Name,
) {
  const Part = lazyPart(load, name);
  const waiting = (
    <div className={classes.dialogWait}>
      <Loading variant="page" />
    </div>
  );
  const dialog = (props: PropsOf<Module[Name]>) => (
    <Suspense fallback={waiting}>
      <Part {...props} />
    </Suspense>
  );
  return Object.assign(dialog, { preload: Part.preload });
}
