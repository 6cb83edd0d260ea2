import { Suspense } from "react";
import { Dialog } from "../client/kit/dialogs";
import { lazyPart } from "../client/kit/lazy-part";
import { Loading } from "../client/kit/query-view";
import { useT } from "../client/prefs/translate";
import type { LeaveRequestFormProps } from "./leave-request-form";

// The form's calendar is heavy. It comes on the heels of this dialog, which opens without waiting for it.
const Form = lazyPart(() => import("./leave-request-form"), "LeaveRequestForm");
void Form.preload();

/** Asks for leave: for oneself, or for an employee. Pages load it once they stand. */
export const LeaveRequestDialog = (props: LeaveRequestFormProps) => (
  <Dialog size="lg" title={useT()("leave.request.title")} onClose={props.onClose} closeOnClickOutside={false}>
    <Suspense fallback={<Loading variant="page" />}>
      <Form {...props} />
    </Suspense>
  </Dialog>
);
