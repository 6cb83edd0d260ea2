import { Alert, Button, Group, Stack, Text } from "@mantine/core";
import { useState } from "react";
import { CommandError } from "../../client/kit/form";
import { lazyDialog } from "../../client/kit/lazy-dialog";
import { useT } from "../../client/prefs/translate";
import type { Request } from "../../contracts/requests";
import { type MoveEnd, resubmitMyRequest, useRequestMove } from "../requests-data";
import { useDecisionReason } from "./request-progress";

const WithdrawDialog = lazyDialog(() => import("./request-dialogs"), "WithdrawDialog");

type MoveProps = MoveEnd & { request: Request };

/** What requesters may do with their own request while it is open. */
export function RequesterMoves(props: MoveProps) {
  const { status } = props.request;
  if (status === "returned") return <ReturnedRequest {...props} />;
  return status === "pending" && <WithdrawRequestButton {...props} />;
}

function ReturnedRequest(props: MoveProps) {
  const { request } = props;
  const t = useT();
  const reasonOf = useDecisionReason();
  const resubmit = useRequestMove(() => resubmitMyRequest(request), props);
  const returned = request.decisions.filter(({ decision }) => decision === "returned").at(-1);
  const reason = returned && reasonOf(returned);
  return (
    <Alert color="warning" title={reason}>
      <Stack gap="sm">
        <Text size="sm">{t("requests.detail.returnedHint")}</Text>
        <Text size="sm" c="dimmed">
          {t("requests.actions.resubmitHint")}
        </Text>
        <Group gap="sm">
          <Button loading={resubmit.pending} onClick={() => resubmit.run()}>
            {t("requests.actions.resubmit")}
          </Button>
          <WithdrawRequestButton {...props} />
        </Group>
        <CommandError command={resubmit} />
      </Stack>
    </Alert>
  );
}

function WithdrawRequestButton(props: MoveProps) {
  const t = useT();
  const [asked, setAsked] = useState(false);
  return (
    <>
      <Button
        variant="default"
        c="var(--zarnel-danger)"
        style={{ alignSelf: "flex-start" }}
        onClick={() => setAsked(true)}
      >
        {t("requests.actions.withdraw")}
      </Button>
      {asked && <WithdrawDialog {...props} onClose={() => setAsked(false)} />}
    </>
  );
}
