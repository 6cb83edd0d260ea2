import { type ComponentType, Suspense } from "react";
import { useT } from "../prefs/translate";
import { Dialog } from "./dialogs";
import { lazyPart } from "./lazy-part";
import { Loading } from "./query-view";

/**
 * A dialog that is downloaded apart from its page, as those with a calendar should be: it weighs as much as a page.
 * A page gets the ones that are likely to be wanted with `preload`.
 */
export function lazyDialog<Name extends string, Props extends { onClose: () => void }>(
  load: () => Promise<Record<Name, ComponentType<Props>>>,
  name: Name,
) {
  const Part = lazyPart(load, name);
  const dialog = (props: Props) => (
    <Suspense fallback={<Waiting onClose={props.onClose} />}>
      <Part {...props} />
    </Suspense>
  );
  return Object.assign(dialog, { preload: Part.preload });
}

/** Leaves the focus where it is, for the dialog to find and to give back. */
const Waiting = ({ onClose }: { onClose: () => void }) => (
  <Dialog title={useT()("common.loading")} trapFocus={false} onClose={onClose}>
    <Loading variant="page" />
  </Dialog>
);
