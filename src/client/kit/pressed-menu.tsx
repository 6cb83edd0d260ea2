import { Menu } from "@mantine/core";
import { Link } from "@tanstack/react-router";
import { Fragment, type ReactNode, type Ref, useEffect, useRef, useState } from "react";
import type { MenuAction } from "./actions-menu";

type PressedMenuProps = { groups: MenuAction[][]; trigger: (ref: Ref<HTMLButtonElement>) => ReactNode };

/** A menu that has just been asked for: it opens by itself. */
export function PressedMenu({ groups, trigger }: PressedMenuProps) {
  const [opened, setOpened] = useState(false);
  const button = useRef<HTMLButtonElement>(null);
  useEffect(() => {
    button.current?.focus(); // as the pressed one had it, whose place this button took: the menu gives it back
    setOpened(true);
  }, []);
  return (
    <Menu opened={opened} onChange={setOpened}>
      <Menu.Target>{trigger(button)}</Menu.Target>
      <Menu.Dropdown>
        {groups.map((group, index) => (
          <Fragment key={group[0]?.label}>
            {index > 0 && <Menu.Divider />}
            {group.map((item) => (
              <MenuEntry key={item.label} {...item} />
            ))}
          </Fragment>
        ))}
      </Menu.Dropdown>
    </Menu>
  );
}

function MenuEntry({ label, icon, danger, disabled, onClick, ...target }: MenuAction) {
  return (
    <Menu.Item
      leftSection={icon}
      color={danger ? "danger" : undefined}
      c={danger ? "var(--zarnel-danger)" : undefined} // the kit's own red cannot be read in the dark
      disabled={disabled}
      onClick={onClick}
      renderRoot={target.to ? (props) => <Link {...target} {...props} /> : undefined}
    >
      {label}
    </Menu.Item>
  );
}
