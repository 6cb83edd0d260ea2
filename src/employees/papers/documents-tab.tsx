import { Stack } from "@mantine/core";
import { useQuery } from "@tanstack/react-query";
import { companySettingsQuery } from "../../admin/company/company-settings-data";
import { hasPermission } from "../../client/session/session-data";
import { editableSettings } from "../../contracts/company-settings";
import type { FileSectionProps } from "../file/sections";
import { EmploymentContractsSection } from "./contracts-section";
import { EmployeeDocumentsSection } from "./documents-section";
import { ProbationReviewsSection } from "./probation-section";

/** An employee's papers: documents, contracts and what was decided at the end of a probation. */
export function DocumentsTab({ employee, access: { me, reads, mayChange } }: FileSectionProps) {
  const { data: settings } = useQuery({ ...companySettingsQuery, enabled: hasPermission(me, "setting.read") });
  const warningDays = (name: "documentExpiryWarningDays" | "contractExpiryWarningDays") =>
    settings?.[name] ?? editableSettings[name].default;
  const canUpload = hasPermission(me, "file.upload");
  const canManageContracts = mayChange("employmentContract.manage");
  return (
    <Stack gap="xl">
      {reads("employeeDocument.read") && (
        <EmployeeDocumentsSection
          employeeId={employee.id}
          companyDays={warningDays("documentExpiryWarningDays")}
          canManage={mayChange("employeeDocument.manage") && canUpload}
        />
      )}
      {reads("employmentContract.read") && (
        <EmploymentContractsSection
          employee={employee}
          warningDays={warningDays("contractExpiryWarningDays")}
          canManage={canManageContracts}
          canSign={canManageContracts && canUpload}
        />
      )}
      {reads("probationReview.read") && (
        <ProbationReviewsSection employeeId={employee.id} canDecide={mayChange("probationReview.decide")} />
      )}
    </Stack>
  );
}
