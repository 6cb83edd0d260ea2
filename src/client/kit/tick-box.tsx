import classes from "./kit.module.css";

type TickBoxProps = { label: string; checked: boolean; onChange: () => void };

/** The browser's own box, with room for a thumb: a long list has hundreds of them. */
export const TickBox = ({ label, checked, onChange }: TickBoxProps) => (
  <label className={classes.tick}>
    <input type="checkbox" aria-label={label} checked={checked} onChange={onChange} />
  </label>
);
