import { Button, Group, Stack, Text } from "@mantine/core";
import { useState } from "react";
import { useFormat } from "../client/prefs/format";
import { useT } from "../client/prefs/translate";
import { Dialog } from "./lazy-dialogs";

type UnsentQuestionProps = { unsent: number; finish: (keep: boolean) => void; cancel: () => void };

/** Signing out leaves something on this device that has not arrived. */
export function UnsentQuestion({ unsent, finish, cancel }: UnsentQuestionProps) {
  const t = useT();
  const { number } = useFormat();
  const [isDeleting, setDeleting] = useState(false);
  const n = number(unsent);
  return (
    <Dialog title={t("outbox.signOut.title")} onClose={cancel}>
      <Stack>
        <Text size="sm">{t(isDeleting ? "outbox.signOut.confirmDelete" : "outbox.signOut.body", { n })}</Text>
        <Group justify="flex-end" gap="sm">
          {isDeleting ? (
            <>
              <Button variant="default" data-autofocus onClick={cancel}>
                {t("outbox.signOut.back")}
              </Button>
              <Button color="danger" onClick={() => finish(false)}>
                {t("outbox.signOut.delete")}
              </Button>
            </>
          ) : (
            <>
              <Button variant="default" onClick={() => setDeleting(true)}>
                {t("outbox.signOut.delete")}
              </Button>
              <Button data-autofocus onClick={() => finish(true)}>
                {t("outbox.signOut.keep")}
              </Button>
            </>
          )}
        </Group>
      </Stack>
    </Dialog>
  );
}
