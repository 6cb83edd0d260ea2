import { Button } from "@mantine/core";
import IconPencil from "@tabler/icons-react/icons/IconPencil";
import type { ReactNode } from "react";
import { useT } from "../client/prefs/translate";

type PartButtonProps = { Icon: typeof IconPencil; onClick: () => void; children: ReactNode };

/** Changes or adds something in a part of an employee's file, beside whose title it stands. */
export const PartButton = ({ Icon, ...button }: PartButtonProps) => (
  <Button variant="light" size="compact-md" leftSection={<Icon size={16} />} {...button} />
);

export const EditButton = ({ onClick }: { onClick: () => void }) => (
  <PartButton Icon={IconPencil} onClick={onClick}>
    {useT()("employees.actions.edit")}
  </PartButton>
);
