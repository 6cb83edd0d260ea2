import { Avatar, type AvatarProps, Badge, Card } from "@mantine/core";
import { useInViewport } from "@mantine/hooks";
import { type ReactNode, useEffect, useState } from "react";
import { useFileUrl } from "../client/api/file-links";
import { initials } from "../client/kit/initials";
import { StatusBadge, type Tone } from "../client/kit/status-badge";
import { LtrText } from "../client/kit/values";
import { useT } from "../client/prefs/translate";
import type { Employee } from "../contracts/employees";
import classes from "./employee-parts.module.css";

type EmployeeAvatarProps = AvatarProps & {
  photoFileId: string | null;
  /** The name, whose initials show while there is no photo. */
  label: string;
};

export function EmployeeAvatar({ photoFileId, label, ...props }: EmployeeAvatarProps) {
  return (
    <Avatar {...useSeenPicture(photoFileId)} alt="" color="mauve" {...props}>
      {initials(label)}
    </Avatar>
  );
}

/** A picture is downloaded once it comes into view: a list may have hundreds, on a line that is paid by the byte. */
export function useSeenPicture(fileId: string | null) {
  const { ref, inViewport } = useInViewport();
  const [wasSeen, setSeen] = useState(false);
  useEffect(() => {
    if (inViewport) setSeen(true);
  }, [inViewport]);
  return { ref: fileId && !wasSeen ? ref : undefined, src: useFileUrl(wasSeen ? fileId : null) };
}

const tones: Record<Employee["employmentState"], Tone> = {
  active: "success",
  upcoming: "info",
  archived: "neutral",
  leaving: "warning",
  ended: "danger",
};

export const EmploymentStateBadge = ({ state }: { state: Employee["employmentState"] }) => (
  <StatusBadge tone={tones[state]}>{useT()(`employees.states.${state}`)}</StatusBadge>
);

type ProfileHeaderCardProps = {
  avatar: ReactNode;
  name: string;
  code?: string;
  /** What they do, in a line. */
  facts?: string;
  badges?: ReactNode;
  actions?: ReactNode;
  /** The level of the name among the page's headings. */
  order?: 1 | 2;
  children?: ReactNode;
};

/** Who a page is about. */
export function ProfileHeaderCard({ order = 1, children, ...shown }: ProfileHeaderCardProps) {
  const { avatar, name, code, facts, badges, actions } = shown;
  const Name = `h${order}` as const;
  return (
    <Card component="header">
      <div className={classes.profile}>
        {avatar}
        <div className={classes.profileText}>
          <div className={classes.profileName}>
            <Name>{name}</Name>
            {code && (
              <Badge color="neutral">
                <LtrText>{code}</LtrText>
              </Badge>
            )}
          </div>
          {facts !== undefined && <p>{facts}</p>}
          {badges && <div className={classes.profileBadges}>{badges}</div>}
        </div>
        {actions && <div className={classes.profileActions}>{actions}</div>}
      </div>
      {children}
    </Card>
  );
}
