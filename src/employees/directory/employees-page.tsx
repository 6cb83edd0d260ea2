import { Button, Text } from "@mantine/core";
import IconFileSpreadsheet from "@tabler/icons-react/icons/IconFileSpreadsheet";
import IconPlus from "@tabler/icons-react/icons/IconPlus";
import { useNavigate } from "@tanstack/react-router";
import { startTransition, useState } from "react";
import { lazyDialog } from "../../client/kit/lazy-dialog";
import { ButtonLink } from "../../client/kit/link";
import { PageShell } from "../../client/kit/page";
import { useT } from "../../client/prefs/translate";
import { hasPermission, useMe } from "../../client/session/session-data";
import { canImportEmployees } from "../access";
import { employeeLink } from "../employee-link";
import { type OrgNames, useOrgNames } from "../org-data";
import { EmployeeDirectory } from "./employee-directory";

const AddEmployeeDialog = lazyDialog(() => import("./add-employee-dialog"), "AddEmployeeDialog");

/** Everybody in the company, each with the way to their file. */
export function EmployeesPage() {
  const t = useT();
  const me = useMe();
  const names = useOrgNames(me);
  if (!me) return null;
  const mayRead = hasPermission(me, "employee.read");
  return (
    <PageShell
      title={t("employees.title")}
      description={t("employees.intro")}
      actions={
        mayRead &&
        canImportEmployees(me) && (
          <ButtonLink to="/employees/import" variant="light" leftSection={<IconFileSpreadsheet size={18} />}>
            {t("nav.import")}
          </ButtonLink>
        )
      }
      primaryAction={mayRead && hasPermission(me, "employee.create") && <AddEmployee names={names} />}
    >
      {mayRead ? <EmployeeDirectory names={names} /> : <Text c="dimmed">{t("employees.noAccess")}</Text>}
    </PageShell>
  );
}

/** The button and its dialog: the long list beside them is not drawn again when it opens. */
function AddEmployee({ names }: { names: OrgNames }) {
  const t = useT();
  const navigate = useNavigate();
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <Button
        leftSection={<IconPlus size={18} />}
        onPointerEnter={() => void AddEmployeeDialog.preload()}
        onClick={() => startTransition(() => setOpen(true))} // the button answers first: the form is a long one
      >
        {t("employees.add")}
      </Button>
      {isOpen && (
        <AddEmployeeDialog
          names={names}
          onClose={() => setOpen(false)}
          onCreated={({ id }) => void navigate(employeeLink(id))}
        />
      )}
    </>
  );
}
