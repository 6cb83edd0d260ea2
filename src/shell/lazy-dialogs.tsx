import { type ComponentProps, Suspense } from "react";
import { lazyPart } from "../client/kit/lazy-part";

// The frame opens none at first, and they weigh more than all of its own code.
const load = () => import("../client/kit/dialogs");
const LazyDialog = lazyPart(() => load().then(({ Dialog }) => ({ Dialog })), "Dialog");
const LazySheet = lazyPart(() => load().then(({ BottomSheet }) => ({ BottomSheet })), "BottomSheet");

export const preloadDialogs = LazyDialog.preload;

export const Dialog = (props: ComponentProps<typeof LazyDialog>) => (
  <Suspense>
    <LazyDialog {...props} />
  </Suspense>
);

export const BottomSheet = (props: ComponentProps<typeof LazySheet>) => (
  <Suspense>
    <LazySheet {...props} />
  </Suspense>
);
