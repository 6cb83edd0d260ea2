import { Stack } from "@mantine/core";
import { useQuery } from "@tanstack/react-query";
import { companySettingsQuery } from "../../admin/company-settings-data";
import { hasPermission } from "../../client/session/session-data";
import { editableSettings } from "../../contracts/company-settings";
import type { Employee } from "../../contracts/employees";
import type { Me } from "../../contracts/me";
import type { Permission } from "../../contracts/permissions";
import { EmploymentContractsSection } from "./contracts-section";
import { EmployeeDocumentsSection } from "./documents-section";
import { ProbationReviewsSection } from "./probation-section";

type DocumentsTabProps = { employee: Employee; me: Me };

/** An employee's papers: documents, contracts and what was decided at the end of a probation. */
export function DocumentsTab({ employee, me }: DocumentsTabProps) {
  const may = (permission: Permission) => hasPermission(me, permission);
  const { data: settings } = useQuery({ ...companySettingsQuery, enabled: may("setting.read") });
  const warningDays = (name: "documentExpiryWarningDays" | "contractExpiryWarningDays") =>
    settings?.[name] ?? editableSettings[name].default;

  // The file of somebody who has left is only read.
  const mayChange = (permission: Permission) => employee.status === "active" && may(permission);
  const canManageContracts = mayChange("employmentContract.manage");
  return (
    <Stack gap="xl">
      {may("employeeDocument.read") && (
        <EmployeeDocumentsSection
          employeeId={employee.id}
          companyDays={warningDays("documentExpiryWarningDays")}
          canManage={mayChange("employeeDocument.manage") && may("file.upload")}
        />
      )}
      {may("employmentContract.read") && (
        <EmploymentContractsSection
          employee={employee}
          warningDays={warningDays("contractExpiryWarningDays")}
          canManage={canManageContracts}
          canSign={canManageContracts && may("file.upload")}
        />
      )}
      {may("probationReview.read") && (
        <ProbationReviewsSection employeeId={employee.id} canDecide={mayChange("probationReview.decide")} />
      )}
    </Stack>
  );
}
