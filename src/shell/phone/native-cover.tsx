import type { ReactNode } from "react";
import { SignInFrame } from "../../client/brand/sign-in-frame";
import { Cover } from "../cover";
import classes from "./phone.module.css";

type NativeCoverProps = { labelledBy: string; role?: "alertdialog"; children: ReactNode };

export const NativeCover = ({ children, ...dialog }: NativeCoverProps) => (
  <Cover {...dialog}>
    <div className={classes.content}>
      <SignInFrame>{children}</SignInFrame>
    </div>
  </Cover>
);
