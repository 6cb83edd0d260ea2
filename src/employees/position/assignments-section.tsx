import { Stack } from "@mantine/core";
import IconArrowsExchange from "@tabler/icons-react/icons/IconArrowsExchange";
import { useQuery } from "@tanstack/react-query";
import { useState } from "react";
import { DetailGrid } from "../../client/kit/details";
import { lazyDialog, usePreload } from "../../client/kit/lazy-dialog";
import { EmptyState, QueryView } from "../../client/kit/query-view";
import { RowList } from "../../client/kit/row-list";
import { localIsoDate } from "../../client/prefs/days";
import { factLine, useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { Assignment } from "../../contracts/assignments";
import { DatedRowItem, VoidRowDialog } from "../dated-rows";
import { DetailCard } from "../detail-card";
import type { FileSectionProps } from "../file/sections";
import { FilePart } from "../list-section";
import { type OrgNames, useOrgNames } from "../org-data";
import { PartButton } from "../part-button";
import { assignmentsQuery, voidAssignment } from "./assignments-data";
import { currentAssignment } from "./current-assignment";

const AssignmentChangeDialog = lazyDialog(() => import("./assignment-change-dialog"), "AssignmentChangeDialog");

/** Where and as what an employee works, and has worked. */
export function AssignmentsSection({ employee, access, canEdit, startChanging }: FileSectionProps) {
  const t = useT();
  const names = useOrgNames(access.me);
  const assignments = useQuery(assignmentsQuery(employee.id));
  const current = currentAssignment(assignments.data ?? [], localIsoDate());
  const [isChanging, setChanging] = useState(startChanging && canEdit);
  const [voided, setVoided] = useState<Assignment | null>(null);
  usePreload(AssignmentChangeDialog, canEdit);
  return (
    <>
      <QueryView query={assignments}>
        {(rows) => (
          <Stack gap="lg">
            <DetailCard
              title={t("employees.assignments.current")}
              action={
                canEdit && (
                  <PartButton Icon={IconArrowsExchange} onClick={() => setChanging(true)}>
                    {t("employees.assignments.change")}
                  </PartButton>
                )
              }
            >
              {current ? (
                <CurrentAssignment assignment={current} names={names} />
              ) : (
                <EmptyState compact title={t("employees.assignments.none")} />
              )}
            </DetailCard>
            {rows.length > 0 && <AssignmentHistory rows={rows} names={names} onVoid={canEdit && setVoided} />}
          </Stack>
        )}
      </QueryView>
      {isChanging && assignments.data && (
        <AssignmentChangeDialog
          employee={employee}
          current={current}
          names={names}
          onClose={() => setChanging(false)}
        />
      )}
      {voided && (
        <VoidRowDialog
          employeeId={employee.id}
          action="employees.assignment.voided"
          send={(reason) => voidAssignment(voided.id, reason)}
          onClose={() => setVoided(null)}
        />
      )}
    </>
  );
}

function CurrentAssignment({ assignment, names }: { assignment: Assignment; names: OrgNames }) {
  const t = useT();
  const { date } = useFormat();
  const { jobTitleId, departmentId, branchId, managerEmployeeId, validFrom } = assignment;
  return (
    <DetailGrid
      rows={[
        { label: t("employees.fields.jobTitleId"), value: names.jobTitle(jobTitleId) },
        { label: t("employees.fields.departmentId"), value: names.department(departmentId) },
        { label: t("employees.fields.branchId"), value: names.branch(branchId) },
        {
          label: t("employees.fields.managerEmployeeId"),
          value: managerEmployeeId ? names.person(managerEmployeeId) : t("employees.form.noManager"),
        },
        { label: t("employees.fields.effectiveFrom"), value: date(validFrom) },
      ]}
    />
  );
}

type AssignmentHistoryProps = { rows: Assignment[]; names: OrgNames; onVoid: false | ((row: Assignment) => void) };

function AssignmentHistory({ rows, names, onVoid }: AssignmentHistoryProps) {
  const title = useT()("employees.assignments.history");
  const isOnlyOne = rows.filter(({ voidedAt }) => !voidedAt).length < 2; // everybody works somewhere
  return (
    <FilePart title={title}>
      <RowList label={title}>
        {rows.map((row) => (
          <DatedRowItem
            key={row.id}
            row={row}
            title={factLine(names.jobTitle(row.jobTitleId), names.department(row.departmentId))}
            meta={names.branch(row.branchId)}
            onVoid={onVoid && !isOnlyOne && (() => onVoid(row))}
          />
        ))}
      </RowList>
    </FilePart>
  );
}
