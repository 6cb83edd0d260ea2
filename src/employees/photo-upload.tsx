import { Text } from "@mantine/core";
import { errorMessage } from "../client/api/errors";
import { uploadFile } from "../client/api/files";
import { useT } from "../client/prefs/translate";
import type { UploadPurpose } from "../contracts/files";
import { resizePhoto } from "./photo-resize";

class UnreadablePhoto extends Error {}

/** Makes a picked photo small and stores it; gives its id. */
export async function storePhoto(picked: File, purpose: UploadPurpose) {
  const photo = await resizePhoto(picked).catch(() => {
    throw new UnreadablePhoto();
  });
  return (await uploadFile(photo, "photo.jpg", purpose)).id;
}

export function PhotoError({ error }: { error: Error }) {
  const t = useT();
  return (
    <Text size="sm" c="danger" role="alert" mt="xs">
      {error instanceof UnreadablePhoto ? t("employees.photo.unreadable") : errorMessage(error, t)}
    </Text>
  );
}
