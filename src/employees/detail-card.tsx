import { Card, Group, Stack } from "@mantine/core";
import type { ReactNode } from "react";
import { SectionHeader } from "../client/kit/page";

type DetailCardProps = {
  title: string;
  /** The heading above the card says the same. */
  hideTitle?: boolean;
  action?: ReactNode;
  children: ReactNode;
};

/** A group of facts in an employee's file, with the button to change them. */
export const DetailCard = ({ title, hideTitle, action, children }: DetailCardProps) => (
  <Card component="section" aria-label={title}>
    <Stack gap="xs">
      {hideTitle ? <Group justify="flex-end">{action}</Group> : <SectionHeader title={title}>{action}</SectionHeader>}
      {children}
    </Stack>
  </Card>
);
