import { useFormat } from "../client/prefs/format";
import classes from "./frame.module.css";

/** How much waits in the inbox; without any, a dot says that something is unread. */
export function InboxMark({ count, dot }: { count: number; dot?: boolean }) {
  const { number } = useFormat();
  if (count > 0)
    return (
      <span className={classes.count} data-round={count < 10 || undefined}>
        {number(Math.min(count, 99))}
      </span>
    );
  return dot ? <span className={classes.unread} /> : null;
}
