import { ActionIcon } from "@mantine/core";
import IconCameraPlus from "@tabler/icons-react/icons/IconCameraPlus";
import IconX from "@tabler/icons-react/icons/IconX";
import { useCommand } from "../../client/api/command";
import { FilePicker } from "../../client/kit/file-picker";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { CustodyItem } from "../../contracts/custody";
import { useSeenPicture } from "../employee-parts";
import { photoTypes } from "../photo-resize";
import { PhotoError, storePhoto } from "../photo-upload";
import classes from "./custody.module.css";
import { refreshCustodyItems, updateCustodyItem } from "./custody-data";

const mostPhotos = 5;

/** The photos of an item. With `canEdit`, some are added and taken away here. */
export function CustodyItemPhotos({ item, canEdit }: { item: CustodyItem; canEdit: boolean }) {
  const t = useT();
  const { number } = useFormat();
  const { photoFileIds } = item;
  const change = useCommand({
    send: async ({ add, remove }: { add?: File; remove?: string }) => {
      const kept = photoFileIds.filter((id) => id !== remove);
      const added = add ? [await storePhoto(add, "custody_photo")] : [];
      return updateCustodyItem(item, { photoFileIds: [...kept, ...added] });
    },
    refresh: refreshCustodyItems,
    refreshOnFailure: true,
  });
  const canAdd = canEdit && photoFileIds.length < mostPhotos;
  if (photoFileIds.length === 0 && !canAdd) return null;
  return (
    <>
      <div className={classes.photos}>
        {photoFileIds.map((id, index) => (
          <div key={id} className={classes.photo}>
            <FileThumbnail fileId={id} alt={t("custody.items.photo", { n: number(index + 1) })} />
            {canEdit && (
              <ActionIcon
                className={`${classes.small} ${classes.remove}`}
                variant="default"
                radius="xl"
                size={24}
                aria-label={t("custody.items.removePhoto", { n: number(index + 1) })}
                disabled={change.pending}
                onClick={() => change.run({ remove: id })}
              >
                <IconX size={14} />
              </ActionIcon>
            )}
          </div>
        ))}
        {canAdd && (
          <FilePicker accept={photoTypes} onPick={(add) => change.run({ add })}>
            {(open) => (
              <ActionIcon
                className={classes.small}
                variant="light"
                size={28}
                title={t("custody.items.addPhoto")}
                aria-label={t("custody.items.addPhoto")}
                loading={change.pending}
                onClick={open}
              >
                <IconCameraPlus size={16} />
              </ActionIcon>
            )}
          </FilePicker>
        )}
      </div>
      {change.error && <PhotoError error={change.error} />}
    </>
  );
}

const FileThumbnail = ({ fileId, alt }: { fileId: string; alt: string }) => (
  <img {...useSeenPicture(fileId)} alt={alt} />
);
