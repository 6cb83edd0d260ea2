import { lazyDialog } from "../client/kit/lazy-dialog";

// The frame opens none at first, and they weigh more than all of its own code.
const load = () => import("../client/kit/dialogs");
export const Dialog = lazyDialog(() => load().then(({ Dialog }) => ({ Dialog })), "Dialog");
export const BottomSheet = lazyDialog(() => load().then(({ BottomSheet }) => ({ BottomSheet })), "BottomSheet");

export const preloadDialogs = Dialog.preload;
