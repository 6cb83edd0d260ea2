import type { ReactNode } from "react";
import classes from "./home.module.css";

/** Side by side on a wide screen; an empty side leaves its place to the other. */
export const TwoColumns = ({ main, side }: { main: ReactNode; side: ReactNode }) => (
  <div className={classes.columns}>
    <div className={classes.column}>{main}</div>
    <div className={classes.column}>{side}</div>
  </div>
);
