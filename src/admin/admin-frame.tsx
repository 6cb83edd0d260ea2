import { useQuery } from "@tanstack/react-query";
import type { ReactNode } from "react";
import type { MenuItems } from "../client/kit/actions-menu";
import { PageShell } from "../client/kit/page";
import { EmptyState } from "../client/kit/query-view";
import { LinkTabs } from "../client/kit/tabs";
import { useLocalizedName } from "../client/prefs/format";
import { type Translate, useT } from "../client/prefs/translate";
import { hasPermission, useMe } from "../client/session/session-data";
import type { User } from "../contracts/accounts";
import { type AdminSection, adminSections } from "./access";
import { allUsersQuery } from "./admin-data";

type AdminSectionPageProps = {
  section: AdminSection;
  description: string;
  primaryAction?: ReactNode;
  moreActions?: MenuItems;
  children?: ReactNode;
};

/** The frame of users, roles, approval flows and the audit log: the tabs between them, and a kind no to everybody else. */
export function AdminSectionPage({ section, children, description, ...actions }: AdminSectionPageProps) {
  const t = useT();
  const me = useMe();
  if (!me) return null;
  const open = adminSections.filter(({ permission }) => hasPermission(me, permission));
  const isAllowed = open.some(({ key }) => key === section);
  return (
    <PageShell title={t("nav.items.users")} description={description} {...(isAllowed && actions)}>
      {open.length > 1 && (
        <LinkTabs
          tabs={open.map(({ key, to }) => ({ to, label: t(`admin.nav.${key}`) }))}
          label={t("admin.sections")}
        />
      )}
      {isAllowed ? (
        children
      ) : (
        <EmptyState card compact title={t("admin.noAccessTitle")} description={t("admin.noAccess")} />
      )}
    </PageShell>
  );
}

/** Names a user by the id, as far as the reader may know them. */
export function userLabel(users: User[] | undefined, id: string | null, t: Translate, nameOf: (user: User) => string) {
  if (!id) return t("admin.audit.system");
  const user = users?.find((each) => each.id === id);
  return user ? nameOf(user) : t("admin.someone");
}

export function useUserLabel() {
  const t = useT();
  const nameOf = useLocalizedName();
  const { data: users } = useQuery({ ...allUsersQuery, enabled: hasPermission(useMe(), "user.read") });
  return (id: string | null) => userLabel(users, id, t, nameOf);
}
