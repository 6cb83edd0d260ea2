/*
 * Shows the roles a user holds now and lets them be assigned, revoked, or given payroll access.
 * Assignments carry only a role id, so their names come from a second query for the roles. The
 * buttons merely record which dialog is open; the dialogs or the revoke command do the sending,
 * then refresh the admin data and close.
 */
import { Button } from "@mantine/core";
import IconPlus from "@tabler/icons-react/icons/IconPlus";
import IconTrash from "@tabler/icons-react/icons/IconTrash";
import { useQuery } from "@tanstack/react-query";
import { useState } from "react";
import { useCommand } from "../../client/api/command";
import { type RowAction, RowActions } from "../../client/kit/actions-menu";
import { ConfirmDialog } from "../../client/kit/dialogs";
import { ErrorAlert } from "../../client/kit/error-alert";
import { Section } from "../../client/kit/page";
import { EmptyState, QueryView } from "../../client/kit/query-view";
import { RowList, RowListItem } from "../../client/kit/row-list";
import { StatusBadge } from "../../client/kit/status-badge";
import { isolate } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { hasPermission, useMe } from "../../client/session/session-data";
import type { UserRole } from "../../contracts/accounts";
import { refreshAdmin } from "../admin-data";
import { AssignRoleDialog } from "./assign-role-dialog";
import { PayrollAccessDialog } from "./payroll-access-dialog";
import { useRoleName, useScopeLabel } from "./role-names";
import { revokeUserRole, rolesQuery, userRolesQuery } from "./users-data";

/**
 * One value for all dialogs means that at most one is open. The type also ties an assignment to
 * the two dialogs that need it, so neither can open without one.
 */
type Opened = { dialog: "payroll" | "revoke"; assignment: UserRole } | { dialog: "assign" };

/** The roles of one user: each with whom it acts on, and what of the payroll it shows. */
export function UserRolesSection({ userId }: { userId: string }) {
  const t = useT();
  const me = useMe();
  const roles = useQuery(rolesQuery);
  const assignments = useQuery(userRolesQuery(userId));
  const roleName = useRoleName();
  const scopeLabel = useScopeLabel();
  // Holds the assignment as it was when the button was clicked; a later refresh of the list does
  // not replace it.
  const [opened, setOpened] = useState<Opened | null>(null);
  const close = () => setOpened(null);
  // Runs from the confirmation below. A failure refreshes the list as well.
  const revoke = useCommand({ send: revokeUserRole, refresh: refreshAdmin, refreshOnFailure: true, onDone: close });

  // While the roles are loading, or if the id is not among them, nothing is found and the name is
  // `""`.
  const nameOf = ({ roleId }: UserRole) => roleName(roles.data?.find(({ id }) => id === roleId));
  const mayAssign = hasPermission(me, "userRole.assign");
  // Payroll access needs its permission and a user other than the viewer, so on one's own page
  // that action is missing. Revoking depends on `userRole.assign` alone, the same permission as
  // the button for adding.
  const actionsOf = (assignment: UserRole): RowAction[] => [
    ...(hasPermission(me, "payrollAccess.grant") && userId !== me?.user.id
      ? [
          {
            label: t("admin.payroll.manage"),
            buttonName: `${t("admin.payroll.manage")}: ${nameOf(assignment)}`,
            variant: "light" as const,
            onClick: () => setOpened({ dialog: "payroll", assignment }),
          },
        ]
      : []),
    ...(mayAssign
      ? [
          {
            label: t("admin.assign.revoke"),
            icon: <IconTrash size={18} />,
            danger: true,
            onClick: () => setOpened({ dialog: "revoke", assignment }),
          },
        ]
      : []),
  ];

  // The button for adding waits for the roles, because `AssignRoleDialog` gets them as a prop and
  // does not load them itself. If they fail to load, the error is shown while the assignments can
  // still appear below it. Each dialog is mounted only while open, so its form starts afresh every
  // time.
  return (
    <Section
      variant="card"
      title={t("admin.assign.heading")}
      action={
        mayAssign &&
        roles.data && (
          <Button
            variant="light"
            size="compact-sm"
            leftSection={<IconPlus size={16} />}
            onClick={() => setOpened({ dialog: "assign" })}
          >
            {t("admin.assign.add")}
          </Button>
        )
      }
    >
      {roles.isError && <ErrorAlert error={roles.error} />}
      <QueryView query={assignments}>
        {(all) => {
          // Revoked assignments come with the rest, so emptiness is judged after the filter: a
          // user with two assignments, both revoked, sees the empty state and not a blank list.
          const active = all.filter(({ revokedAt }) => !revokedAt);
          if (!active.length)
            return (
              <EmptyState compact title={t("admin.assign.emptyTitle")} description={t("admin.assign.emptyText")} />
            );
          return (
            <RowList label={t("admin.assign.heading")}>
              {active.map((assignment) => (
                <RowListItem
                  key={assignment.id}
                  title={nameOf(assignment)}
                  meta={scopeLabel(assignment)}
                  badges={assignment.payrollAccess && <PayrollBadge assignment={assignment} />}
                  actions={<RowActions actions={actionsOf(assignment)} />}
                />
              ))}
            </RowList>
          );
        }}
      </QueryView>
      {opened?.dialog === "assign" && <AssignRoleDialog userId={userId} roles={roles.data ?? []} onClose={close} />}
      {opened?.dialog === "payroll" && <PayrollAccessDialog assignment={opened.assignment} onClose={close} />}
      {opened?.dialog === "revoke" && (
        <ConfirmDialog
          title={t("admin.assign.revokeTitle")}
          danger
          confirmLabel={t("admin.assign.revoke")}
          command={revoke}
          onConfirm={() => revoke.run(opened.assignment)}
          onClose={() => {
            close();
            // `revoke` belongs to this section and not to the dialog. Without the reset, an error
            // from one assignment could still show when the dialog opens for another.
            revoke.reset();
          }}
        >
          {t("admin.assign.revokeText", { role: isolate(nameOf(opened.assignment)) })}
        </ConfirmDialog>
      )}
    </Section>
  );
}

function PayrollBadge({ assignment: { payrollVisibility } }: { assignment: UserRole }) {
  const t = useT();
  // An unset level reads as `totals`, the same default with which `PayrollAccessDialog` starts;
  // the two must agree, or the badge would name another level than the form.
  const level = t(`admin.payroll.visibility.${payrollVisibility ?? "totals"}`);
  return <StatusBadge tone="info">{t("admin.payroll.badge", { level })}</StatusBadge>;
}
