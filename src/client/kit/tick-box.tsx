import classes from "./kit.module.css";

type TickBoxProps = {
  label: string;
  /** For a longer label beside it. */
  id?: string;
  checked: boolean;
  onChange: () => void;
};

/** The browser's own box, with room for a thumb: a long list has hundreds of them. */
export const TickBox = ({ label, ...box }: TickBoxProps) => (
  <label className={classes.tick}>
    <input type="checkbox" aria-label={label} {...box} />
  </label>
);
