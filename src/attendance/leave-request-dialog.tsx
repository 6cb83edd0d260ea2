import { Suspense } from "react";
import { Dialog } from "../client/kit/dialogs";
import { lazyPart } from "../client/kit/lazy-part";
import { Loading } from "../client/kit/query-view";
import { useT } from "../client/prefs/translate";
import type { LeaveRequestFormProps } from "./leave-request-form";

// The calendar that it brings along is heavy: the dialog opens at once, and a page asks for the form while it is read.
const Form = lazyPart(() => import("./leave-request-form"), "LeaveRequestForm");
export const preloadLeaveRequest = Form.preload;

/** Asks for leave: for oneself, or for an employee. */
export const LeaveRequestDialog = (props: LeaveRequestFormProps) => (
  <Dialog size="lg" title={useT()("leave.request.title")} onClose={props.onClose} closeOnClickOutside={false}>
    <Suspense fallback={<Loading variant="page" />}>
      <Form {...props} />
    </Suspense>
  </Dialog>
);
