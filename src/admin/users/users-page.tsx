import { Button } from "@mantine/core";
import IconUserPlus from "@tabler/icons-react/icons/IconUserPlus";
import { useInfiniteQuery } from "@tanstack/react-query";
import { useNavigate } from "@tanstack/react-router";
import { useState } from "react";
import { GrowingView } from "../../client/kit/growing-view";
import { useKept } from "../../client/kit/kept";
import { lazyDialog } from "../../client/kit/lazy-dialog";
import { EmptyState } from "../../client/kit/query-view";
import { type Column, DataTable } from "../../client/kit/table";
import { Toolbar, ToolbarFilter } from "../../client/kit/toolbar";
import { useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { hasPermission, useMe } from "../../client/session/session-data";
import { type User, userStatuses } from "../../contracts/accounts";
import { AdminSectionPage } from "../admin-frame";
import { Contacts, UserBadges, useUserActions } from "./user-parts";
import { usersQuery } from "./users-data";

const CreateUserDialog = lazyDialog(() => import("./create-user-dialog"), "CreateUserDialog");

const columns: Column<User>[] = [
  { key: "name", header: "admin.users.name", cell: (user, { nameOf }) => nameOf(user), phone: "title" },
  { key: "status", header: "admin.users.statusFilter", cell: (user) => <UserBadges user={user} />, phone: "badge" },
  { key: "contacts", header: "admin.users.contacts", cell: (user) => <Contacts user={user} />, phone: "meta" },
  {
    key: "employee",
    header: "admin.users.employee",
    cell: ({ employeeId }, { t }) => (employeeId ? t("admin.users.isEmployee") : "—"),
    phone: "meta",
  },
];

/** Who signs in, and the state of each account. */
export function UsersPage() {
  const t = useT();
  const me = useMe();
  const [isCreating, setCreating] = useState(false);
  return (
    <AdminSectionPage
      section="users"
      description={t("admin.users.intro")}
      primaryAction={
        hasPermission(me, "user.create") && (
          <Button leftSection={<IconUserPlus size={18} />} onClick={() => setCreating(true)}>
            {t("admin.users.add")}
          </Button>
        )
      }
    >
      <UserList />
      {isCreating && <CreateUserDialog onClose={() => setCreating(false)} />}
    </AdminSectionPage>
  );
}

function UserList() {
  const t = useT();
  const nameOf = useLocalizedName();
  const navigate = useNavigate();
  const [search, setSearch] = useKept("search", "");
  const [status, setStatus] = useKept<User["status"] | "">("status", "");
  const users = useInfiniteQuery(usersQuery(search, status));
  const { actionsOf, results } = useUserActions();
  return (
    <>
      <Toolbar
        search={{ value: search, onChange: setSearch, placeholder: t("admin.users.searchHint") }}
        filters={
          <ToolbarFilter
            label={t("admin.users.statusFilter")}
            value={status}
            onChange={setStatus}
            options={userStatuses.map((value) => ({ value, label: t(`admin.users.status.${value}`) }))}
          />
        }
        count={users.data?.length}
      />
      {results}
      <GrowingView
        query={users}
        moreLabel={t("admin.more")}
        isEmpty={(rows) => rows.length === 0}
        empty={<EmptyState card compact title={t("admin.users.emptyTitle")} description={t("admin.users.emptyText")} />}
      >
        {(rows) => (
          <DataTable
            label={t("admin.users.title")}
            rows={rows}
            columns={columns}
            rowKey={({ id }) => id}
            rowLabel={nameOf}
            onRowClick={({ id }) => void navigate({ to: "/admin/users/$userId", params: { userId: id } })}
            actions={actionsOf}
          />
        )}
      </GrowingView>
    </>
  );
}
