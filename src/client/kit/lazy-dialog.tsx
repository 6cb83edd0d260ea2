import { type ComponentType, Suspense } from "react";
import classes from "./kit.module.css";
import { lazyPart } from "./lazy-part";
import { Loading } from "./query-view";

/**
 * A dialog that is downloaded apart from its page, which without dialogs and their calendar weighs half as much.
 * Who is likely to want it gets it beforehand, by `preload`.
 */
export function lazyDialog<Name extends string, Props extends object>(
  load: () => Promise<Record<Name, ComponentType<Props>>>,
  name: Name,
) {
  const Part = lazyPart(load, name);
  const waiting = (
    <div className={classes.dialogWait}>
      <Loading variant="page" />
    </div>
  );
  const dialog = (props: Props) => (
    <Suspense fallback={waiting}>
      <Part {...props} />
    </Suspense>
  );
  return Object.assign(dialog, { preload: Part.preload });
}
