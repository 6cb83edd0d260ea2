import { UnstyledButton } from "@mantine/core";
import IconChevronDown from "@tabler/icons-react/icons/IconChevronDown";
import type { ReactNode } from "react";
import classes from "./file.module.css";

type CollapsibleSectionProps = {
  id: string;
  title: string;
  open: boolean;
  onToggle: () => void;
  children: ReactNode;
};

export const CollapsibleSection = ({ id, title, open, onToggle, children }: CollapsibleSectionProps) => (
  <div className={classes.section}>
    <h2>
      <UnstyledButton id={`${id}-head`} aria-expanded={open} aria-controls={`${id}-body`} onClick={onToggle}>
        {title}
        <IconChevronDown size={20} aria-hidden />
      </UnstyledButton>
    </h2>
    {open && <div id={`${id}-body`}>{children}</div>}
  </div>
);
