import { Button, Stack } from "@mantine/core";
import IconArrowBackUp from "@tabler/icons-react/icons/IconArrowBackUp";
import IconCheck from "@tabler/icons-react/icons/IconCheck";
import IconX from "@tabler/icons-react/icons/IconX";
import { useState } from "react";
import { isApiError } from "../../client/api/errors";
import { CommandError } from "../../client/kit/form";
import { lazyDialog, usePreload } from "../../client/kit/lazy-dialog";
import { useT } from "../../client/prefs/translate";
import type { Request, WorkItemContext } from "../../contracts/requests";
import { activeStepOf } from "../request-parts";
import { decideRequest, type MoveEnd, useRequestMove } from "../requests-data";
import classes from "./request.module.css";
import { useDecisionFields } from "./use-decision-fields";

const RefuseDialog = lazyDialog(() => import("./request-dialogs"), "RefuseDialog");
const ResolveDialog = lazyDialog(() => import("./request-dialogs"), "ResolveDialog");
const SoleApproverDialog = lazyDialog(() => import("./request-dialogs"), "SoleApproverDialog");

type MoveProps = MoveEnd & { request: Request };
type DeciderProps = MoveProps & {
  context: WorkItemContext;
  /** The request is about the user, and nobody else can decide it. */
  self: boolean;
};

/** The moves of whoever has the active step. */
export function RequestDecidePanel(props: DeciderProps) {
  usePreload(RefuseDialog); // the other two come along
  const action = activeStepOf(props.request)?.action;
  if (action === "decide") return <DecideButtons {...props} />;
  if (action === "fulfil") return <ResolveButton {...props} />;
  return action && <ConfirmButton {...props} move={action} />;
}

function DecideButtons({ context, self, ...props }: DeciderProps) {
  const { request } = props;
  const t = useT();
  const { node, fields, missing } = useDecisionFields(request, context);
  const [asked, setAsked] = useState<"return" | "reject" | null>(null);
  const approve = useRequestMove(() => decideRequest(request, "approve", { fields }), props);
  const isAlone = isApiError(approve.error, "REASON_REQUIRED");
  const [closedFor, setClosedFor] = useState<unknown>(null);
  return (
    <Stack>
      {node}
      <div className={classes.moves}>
        <Button
          leftSection={<IconCheck size={18} />}
          disabled={missing}
          loading={approve.pending}
          onClick={() => approve.run()}
        >
          {t("requests.actions.approve")}
        </Button>
        <Button
          variant="default"
          leftSection={<IconArrowBackUp size={18} />}
          disabled={approve.pending}
          onClick={() => setAsked("return")}
        >
          {t("requests.actions.return")}
        </Button>
        <Button
          variant="light"
          color="danger"
          leftSection={<IconX size={18} />}
          disabled={approve.pending}
          onClick={() => setAsked("reject")}
        >
          {t("requests.actions.reject")}
        </Button>
      </div>
      {!isAlone && <CommandError command={approve} />}
      {asked && <RefuseDialog {...props} move={asked} onClose={() => setAsked(null)} />}
      {isAlone && closedFor !== approve.error && (
        <SoleApproverDialog {...props} fields={fields} self={self} onClose={() => setClosedFor(approve.error)} />
      )}
    </Stack>
  );
}

function ResolveButton(props: MoveProps) {
  const t = useT();
  const [asked, setAsked] = useState(false);
  return (
    <div>
      <Button onClick={() => setAsked(true)}>{t("requests.actions.resolve")}</Button>
      {asked && <ResolveDialog {...props} onClose={() => setAsked(false)} />}
    </div>
  );
}

function ConfirmButton({ request, move, ...end }: MoveProps & { move: "acknowledge" | "confirm" }) {
  const t = useT();
  const confirm = useRequestMove(() => decideRequest(request, move), end);
  return (
    <Stack align="flex-start">
      <Button loading={confirm.pending} onClick={() => confirm.run()}>
        {t(`requests.actions.${move}`)}
      </Button>
      <CommandError command={confirm} />
    </Stack>
  );
}
