/*
 * Lists the roles with their number of permissions and their present holders. Roles and
 * assignments are two separate queries, joined here by role id, so the list can appear before the
 * assignments do. Long lists of holders start short and open on request.
 */
import { Button, Text } from "@mantine/core";
import { useQuery } from "@tanstack/react-query";
import { useState } from "react";
import { ErrorAlert } from "../../client/kit/error-alert";
import { AnchorLink } from "../../client/kit/link";
import { QueryView } from "../../client/kit/query-view";
import { RowList, RowListItem } from "../../client/kit/row-list";
import { StatusBadge } from "../../client/kit/status-badge";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { hasPermission, useMe } from "../../client/session/session-data";
import type { Role, UserRole } from "../../contracts/accounts";
import { AdminSectionPage, useUserLabel } from "../admin-frame";
import { useRoleName, useScopeLabel } from "./role-names";
import { rolesQuery, userRolesQuery } from "./users-data";

/** Each role, who holds it and on whom it acts. */
export const RolesPage = () => (
  <AdminSectionPage section="roles" description={useT()("admin.roles.intro")}>
    <RolesList />
  </AdminSectionPage>
);

function RolesList() {
  const t = useT();
  const { number } = useFormat();
  const roleName = useRoleName();
  const roles = useQuery(rolesQuery);
  // Asked for without a user id, as the page needs the assignments of everybody. If this query
  // fails, its error stands above the roles, which are still shown.
  const assignments = useQuery(userRolesQuery());
  // Revoked assignments are in the data too and must be left out: of three for a role, one of them
  // revoked, two count. Until the data is there the result is empty, so the count reads 0 and no
  // names appear.
  const holdersOf = ({ id }: Role) =>
    assignments.data?.filter(({ roleId, revokedAt }) => roleId === id && !revokedAt) ?? [];
  return (
    <>
      {assignments.isError && <ErrorAlert error={assignments.error} />}
      <QueryView query={roles}>
        {(all) => (
          <RowList label={t("admin.roles.title")}>
            {all.map((role) => {
              const holders = holdersOf(role);
              // The second number counts assignments rather than people: a user holding the role
              // on two branches counts twice, and is listed once with each scope.
              const counts = [
                `${t("admin.roles.permissions")}: ${number(role.permissions.length)}`,
                `${t("admin.roles.holders")}: ${number(holders.length)}`,
              ];
              return (
                <RowListItem
                  key={role.id}
                  title={roleName(role)}
                  badges={
                    <>
                      <StatusBadge tone="neutral">
                        {t(role.key ? "admin.roles.builtIn" : "admin.roles.custom")}
                      </StatusBadge>
                      {role.archivedAt && <StatusBadge tone="neutral">{t("admin.roles.archived")}</StatusBadge>}
                    </>
                  }
                  meta={counts.join(" · ")}
                >
                  {holders.length > 0 && <Holders holders={holders} />}
                </RowListItem>
              );
            })}
          </RowList>
        )}
      </QueryView>
    </>
  );
}

/**
 * With exactly ten holders all are shown and there is no button; with eleven, ten and the button.
 */
const atFirst = 10;

/** Everybody holds some roles: who looks for the next one does not scroll past five hundred names. */
function Holders({ holders }: { holders: UserRole[] }) {
  const t = useT();
  // Names become links only with `user.read`, because the user's page shows no account without it.
  // The label itself is shown either way.
  const canOpen = hasPermission(useMe(), "user.read");
  const userLabel = useUserLabel();
  const scopeLabel = useScopeLabel();
  // Each role has its own `Holders`, so opening one list leaves the others short. Once opened, a
  // list stays so until it is unmounted.
  const [isWhole, setWhole] = useState(false);
  return (
    <>
      {(isWhole ? holders : holders.slice(0, atFirst)).map((holder) => (
        <Text key={holder.id} size="sm">
          {canOpen ? (
            <AnchorLink to="/admin/users/$userId" params={{ userId: holder.userId }} underline="always">
              {userLabel(holder.userId)}
            </AnchorLink>
          ) : (
            userLabel(holder.userId)
          )}{" "}
          <Text span c="dimmed">
            ({scopeLabel(holder)})
          </Text>
        </Text>
      ))}
      {!isWhole && holders.length > atFirst && (
        <Button variant="subtle" size="compact-sm" onClick={() => setWhole(true)}>
          {t("admin.more")}
        </Button>
      )}
    </>
  );
}
