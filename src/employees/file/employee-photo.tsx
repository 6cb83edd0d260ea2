import { ActionIcon } from "@mantine/core";
import IconCamera from "@tabler/icons-react/icons/IconCamera";
import { useCommand } from "../../client/api/command";
import { FilePicker } from "../../client/kit/file-picker";
import { useT } from "../../client/prefs/translate";
import type { Employee } from "../../contracts/employees";
import { EmployeeAvatar } from "../employee-parts";
import { refreshEmployee, updateEmployee } from "../employees-data";
import { photoTypes } from "../photo-resize";
import { storePhoto } from "../photo-upload";
import classes from "./file.module.css";

/** Puts a picked photo into the file, or takes the photo away with null. */
export const useEmployeePhoto = ({ id, version }: Employee, onDone?: () => void) =>
  useCommand({
    send: async (picked: File | null) =>
      updateEmployee(id, { photoFileId: picked && (await storePhoto(picked, "employee_photo")) }, version),
    refresh: refreshEmployee(id),
    refreshOnFailure: true,
    onDone,
  });
type PhotoCommand = ReturnType<typeof useEmployeePhoto>;

type EmployeePhotoAvatarProps = { employee: Employee; label: string; photo: false | PhotoCommand };

/** With `photo`, a press on the camera changes it at once. */
export function EmployeePhotoAvatar({ employee: { photoFileId }, label, photo }: EmployeePhotoAvatarProps) {
  const t = useT();
  const avatar = <EmployeeAvatar photoFileId={photoFileId} label={label} size={72} />;
  if (!photo) return avatar;
  return (
    <div className={classes.photo}>
      {avatar}
      <FilePicker accept={photoTypes} onPick={photo.run}>
        {(open) => (
          <ActionIcon
            className={classes.camera}
            variant="default"
            radius="xl"
            size={30}
            aria-label={t(photoFileId ? "employees.photo.change" : "employees.photo.add")}
            loading={photo.pending}
            onClick={open}
          >
            <IconCamera size={16} />
          </ActionIcon>
        )}
      </FilePicker>
    </div>
  );
}
