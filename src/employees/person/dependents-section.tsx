import IconPencil from "@tabler/icons-react/icons/IconPencil";
import IconPlus from "@tabler/icons-react/icons/IconPlus";
import IconTrash from "@tabler/icons-react/icons/IconTrash";
import { useQuery } from "@tanstack/react-query";
import { useState } from "react";
import { RowActionsMenu } from "../../client/kit/actions-menu";
import { lazyDialog, usePreload } from "../../client/kit/lazy-dialog";
import { RowListItem } from "../../client/kit/row-list";
import { factLine, useFormat, useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { Dependant } from "../../contracts/dependants";
import type { Employee } from "../../contracts/employees";
import { refreshEmployeeFile } from "../employees-data";
import { ListSection } from "../list-section";
import { PartButton } from "../part-button";
import { dependentsQuery, removeDependent } from "./dependents-data";

const DependentDialog = lazyDialog(() => import("./dependent-dialog"), "DependentDialog");
const RemovalDialog = lazyDialog(() => import("../removal-dialog"), "RemovalDialog");

type DependentsSectionProps = { employee: Employee; canEdit: boolean };

/** Who depends on an employee. */
export function DependentsSection({ employee: { id: employeeId }, canEdit }: DependentsSectionProps) {
  const t = useT();
  const nameOf = useLocalizedName();
  const dependents = useQuery(dependentsQuery(employeeId));
  const [edited, setEdited] = useState<Dependant | "new" | null>(null);
  const [removed, setRemoved] = useState<Dependant | null>(null);
  usePreload(DependentDialog, canEdit);
  return (
    <>
      <ListSection
        title={t("employees.tabs.dependents")}
        hideTitle
        hint={t("employees.dependents.hint")}
        query={dependents}
        empty={{ title: t("employees.dependents.none"), description: t("employees.dependents.noneHint") }}
        action={
          canEdit && (
            <PartButton Icon={IconPlus} onClick={() => setEdited("new")}>
              {t("employees.dependents.add")}
            </PartButton>
          )
        }
      >
        {(list) =>
          list.map((dependent) => (
            <DependentRow
              key={dependent.id}
              dependent={dependent}
              onEdit={canEdit && (() => setEdited(dependent))}
              onRemove={() => setRemoved(dependent)}
            />
          ))
        }
      </ListSection>
      {edited && (
        <DependentDialog
          employeeId={employeeId}
          dependent={edited === "new" ? null : edited}
          onClose={() => setEdited(null)}
        />
      )}
      {removed && (
        <RemovalDialog
          title={t("employees.dependents.remove")}
          confirmLabel={t("employees.dependents.removeYes")}
          question={t("employees.dependents.removeConfirm", { name: nameOf(removed) })}
          send={() => removeDependent(removed)}
          refresh={refreshEmployeeFile(employeeId)}
          onClose={() => setRemoved(null)}
        />
      )}
    </>
  );
}

type DependentRowProps = { dependent: Dependant; onEdit: false | (() => void); onRemove: () => void };

function DependentRow({ dependent, onEdit, onRemove }: DependentRowProps) {
  const t = useT();
  const { date } = useFormat();
  const { relation, birthDate, isWorking } = dependent;
  const facts = [
    t(`employees.relations.${relation}`),
    date(birthDate),
    relation === "spouse" &&
      isWorking !== null &&
      t(isWorking ? "employees.dependents.working" : "employees.dependents.notWorking"),
  ];
  return (
    <RowListItem
      title={useLocalizedName()(dependent)}
      meta={factLine(...facts)}
      actions={
        onEdit && (
          <RowActionsMenu
            items={[
              { label: t("employees.actions.edit"), icon: <IconPencil size={18} />, onClick: onEdit },
              {
                label: t("employees.dependents.remove"),
                icon: <IconTrash size={18} />,
                danger: true,
                onClick: onRemove,
              },
            ]}
          />
        )
      }
    />
  );
}
