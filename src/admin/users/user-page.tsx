/*
 * Shows the page of one user, taken from the route. The permission is checked first, then the
 * account is loaded, and only then do its details and its roles appear. The roles need a
 * permission of their own, so a viewer may see the account without them.
 */
import { useQuery } from "@tanstack/react-query";
import { useParams } from "@tanstack/react-router";
import { RowActions } from "../../client/kit/actions-menu";
import { KeyValueList } from "../../client/kit/details";
import { AnchorLink } from "../../client/kit/link";
import { PageShell, Section } from "../../client/kit/page";
import { QueryView } from "../../client/kit/query-view";
import { useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { hasPermission, useMe } from "../../client/session/session-data";
import type { User } from "../../contracts/accounts";
import { employeeLink } from "../../employees/employee-link";
import { AdminSectionPage } from "../admin-frame";
import { Contacts, UserBadges, useUserActions } from "./user-parts";
import { UserRolesSection } from "./user-roles-section";
import { userQuery } from "./users-data";

export function UserPage() {
  const me = useMe();
  // With `strict: false` the parameters are not tied to one route, so the id may be undefined by
  // its type and falls back to `""`.
  const { userId = "" } = useParams({ strict: false });
  // This return comes before `Account` is mounted, so its query does not start without the
  // permission. That is also why the query sits in a component of its own: a hook may not follow
  // an early return.
  if (!hasPermission(me, "user.read")) return <AdminSectionPage section="users" description="" />;
  // The key mounts a fresh `Account` for another user, so an open dialog or an error does not
  // carry over.
  return <Account key={userId} userId={userId} />;
}

/** One account, and the roles that it holds. */
function Account({ userId }: { userId: string }) {
  const t = useT();
  const me = useMe();
  const nameOf = useLocalizedName();
  const user = useQuery(userQuery(userId));
  // Until the account has been read, the general title stands in, both as heading and as last
  // breadcrumb.
  const title = user.data ? nameOf(user.data) : t("admin.users.title");
  // Null for an account without an employee, which leaves the entry in `moreActions` empty.
  const openEmployee = user.data?.employeeId
    ? {
        ...employeeLink(user.data.employeeId),
        label: t("admin.users.openEmployee"),
      }
    : null;
  return (
    <PageShell
      kind="detail"
      title={title}
      breadcrumbs={[{ label: t("nav.items.users"), to: "/admin/users" }, { label: title }]}
      moreActions={[openEmployee]}
    >
      <QueryView query={user} loading="page">
        {(account) => (
          <>
            <AccountSection user={account} />
            {hasPermission(me, "role.read") && <UserRolesSection userId={userId} />}
          </>
        )}
      </QueryView>
    </PageShell>
  );
}

function AccountSection({ user }: { user: User }) {
  const t = useT();
  // `results` must be rendered along with the actions, since it holds the dialog that disabling
  // waits for.
  const { actionsOf, results } = useUserActions();
  return (
    <Section variant="card" title={t("admin.users.account")} action={<RowActions actions={actionsOf(user)} />}>
      {results}
      <KeyValueList
        columns={2}
        items={[
          { label: t("admin.users.statusFilter"), value: <UserBadges user={user} /> },
          { label: t("admin.users.contacts"), value: <Contacts user={user} /> },
          {
            label: t("admin.users.employee"),
            value: user.employeeId && (
              <AnchorLink {...employeeLink(user.employeeId)}>{t("admin.users.openEmployee")}</AnchorLink>
            ),
          },
        ]}
      />
    </Section>
  );
}
