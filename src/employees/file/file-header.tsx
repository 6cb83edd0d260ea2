import { Button } from "@mantine/core";
import IconArchiveOff from "@tabler/icons-react/icons/IconArchiveOff";
import { useState } from "react";
import { lazyDialog } from "../../client/kit/lazy-dialog";
import { factLine, useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { hasPermission } from "../../client/session/session-data";
import type { Employee } from "../../contracts/employees";
import { EmploymentStateBadge, ProfileHeaderCard } from "../employee-parts";
import type { OrgNames } from "../org-data";
import { TidyNotes } from "../overview/tidy-notes";
import { PhotoError } from "../photo-upload";
import { EmployeePhotoAvatar, useEmployeePhoto } from "./employee-photo";
import type { FileAccess } from "./file-access";
import { FileActions } from "./file-actions";

const ArchiveDialog = lazyDialog(() => import("./file-dialogs"), "ArchiveDialog");
const RestoreDialog = lazyDialog(() => import("./file-dialogs"), "RestoreDialog");
const RemovePhotoDialog = lazyDialog(() => import("./file-dialogs"), "RemovePhotoDialog");

type FileHeaderProps = {
  employee: Employee;
  names: OrgNames;
  access: FileAccess;
  /** Opens a section with its change begun. */
  onChange: (section: "assignments" | "pay") => void;
};

/** Who it is, and what can be done with them. */
export function FileHeader({ employee, names, access, onChange }: FileHeaderProps) {
  const t = useT();
  const name = useLocalizedName()(employee) || employee.employeeCode;
  const photo = useEmployeePhoto(employee);
  const [dialog, setDialog] = useState<"archive" | "restore" | "photo" | null>(null);
  const { me, mayChange } = access;
  const canChangePhoto = mayChange("employee.update") && hasPermission(me, "file.upload");
  const canRestore = employee.status !== "active" && hasPermission(me, "employee.archive");

  return (
    <>
      <ProfileHeaderCard
        avatar={<EmployeePhotoAvatar employee={employee} label={name} photo={canChangePhoto && photo} />}
        name={name}
        code={employee.employeeCode}
        facts={factLine(names.jobTitle(employee.jobTitleId), names.department(employee.departmentId))}
        badges={
          <>
            <EmploymentStateBadge state={employee.employmentState} />
            <TidyNotes employeeId={employee.id} canDismiss={mayChange("employee.update")} />
          </>
        }
        actions={
          canRestore ? (
            <Button variant="default" leftSection={<IconArchiveOff size={18} />} onClick={() => setDialog("restore")}>
              {t("employees.restore.button")}
            </Button>
          ) : (
            <FileActions
              access={access}
              onChange={onChange}
              onRemovePhoto={canChangePhoto && employee.photoFileId !== null && (() => setDialog("photo"))}
              onArchive={() => setDialog("archive")}
            />
          )
        }
      >
        {photo.error && <PhotoError error={photo.error} />}
      </ProfileHeaderCard>
      {dialog === "archive" && <ArchiveDialog employee={employee} onClose={() => setDialog(null)} />}
      {dialog === "restore" && <RestoreDialog employee={employee} onClose={() => setDialog(null)} />}
      {dialog === "photo" && <RemovePhotoDialog employee={employee} onClose={() => setDialog(null)} />}
    </>
  );
}
