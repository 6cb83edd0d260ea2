import type { ReactNode } from "react";
import { SignInFrame } from "../../client/brand/sign-in-frame";
import classes from "./phone.module.css";

const open = (dialog: HTMLDialogElement | null) => {
  if (!dialog?.open) dialog?.showModal();
};

type NativeCoverProps = { labelledBy: string; role?: "alertdialog"; children: ReactNode };

/** Takes the whole screen. What lies under it can be neither seen nor reached. */
export const NativeCover = ({ labelledBy, role, children }: NativeCoverProps) => (
  <dialog
    ref={open}
    onClose={(event) => open(event.currentTarget)} // a second Escape closes any dialog
    role={role}
    aria-labelledby={labelledBy}
    className={classes.cover}
  >
    <SignInFrame>{children}</SignInFrame>
  </dialog>
);
