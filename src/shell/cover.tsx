import type { ReactNode } from "react";
import classes from "./cover.module.css";

// Here before any dialog is: one that lies under a cover would take the key for its own, and close with all it holds.
addEventListener(
  "keydown",
  (event) => {
    if (event.key !== "Escape" || !document.querySelector(`.${classes.cover}`)) return;
    event.stopImmediatePropagation();
    event.preventDefault();
  },
  { capture: true },
);

function open(dialog: HTMLDialogElement | null) {
  if (dialog?.isConnected && !dialog.open) dialog.showModal();
  return () => dialog?.close(); // the focus goes back to where it was
}

type CoverProps = { label?: string; labelledBy?: string; role?: "alertdialog"; children: ReactNode };

/** Takes the whole screen. What lies under it can be neither seen nor reached. */
export const Cover = ({ label, labelledBy, role, children }: CoverProps) => (
  <dialog
    ref={open}
    onClose={(event) => void open(event.currentTarget)} // a phone's way back closes any dialog
    role={role}
    aria-label={label}
    aria-labelledby={labelledBy}
    className={classes.cover}
  >
    {children}
  </dialog>
);
