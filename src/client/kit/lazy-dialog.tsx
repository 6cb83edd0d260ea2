import { type ComponentType, Suspense, useEffect } from "react";
import classes from "./kit.module.css";
import { lazyPart, type PropsOf } from "./lazy-part";
import { Loading } from "./query-view";

/** A dialog that is downloaded apart from its page, which without dialogs and their calendar weighs half as much. */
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

/** Who is likely to want a dialog gets it beforehand: `usePreload(EditDialog, canEdit)`. */
export const usePreload = ({ preload }: { preload: () => Promise<void> }, isLikely = true) =>
  useEffect(() => void (isLikely && preload()), [preload, isLikely]);
