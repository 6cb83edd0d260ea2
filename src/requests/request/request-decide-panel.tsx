import { Button, Stack, Text, Textarea } from "@mantine/core";
import IconArrowBackUp from "@tabler/icons-react/icons/IconArrowBackUp";
import IconCheck from "@tabler/icons-react/icons/IconCheck";
import IconX from "@tabler/icons-react/icons/IconX";
import { useState } from "react";
import { isApiError } from "../../client/api/errors";
import { FormDialog } from "../../client/kit/dialogs";
import { CommandError } from "../../client/kit/form";
import { ReasonDialog } from "../../client/kit/reason-fields";
import { useT } from "../../client/prefs/translate";
import type { ReasonInput } from "../../contracts/body";
import { type Request, requestCommentMaxLength, type WorkItemContext } from "../../contracts/requests";
import type { DecideRequest } from "../../contracts/requests-bodies";
import { activeStepOf, reasonAreas } from "../request-parts";
import { decideRequest, type MoveEnd, resolveRequest, useRequestMove } from "../requests-data";
import classes from "./request.module.css";
import { useDecisionFields } from "./use-decision-fields";

type MoveProps = MoveEnd & { request: Request };
type DeciderProps = MoveProps & {
  context: WorkItemContext;
  /** The request is about the user, and nobody else can decide it. */
  self: boolean;
};
type DialogProps = MoveProps & { onClose: () => void };

/** The moves of whoever has the active step. */
export function RequestDecidePanel(props: DeciderProps) {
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

/** Rejects a request, or gives it back. */
function RefuseDialog({ request, move, onClose, ...end }: DialogProps & { move: "return" | "reject" }) {
  const t = useT();
  const refuse = useRequestMove((reason: ReasonInput) => decideRequest(request, move, reason), end);
  const isReturn = move === "return";
  const rejected = request.type === "leave" ? "leave.leaveRequest.rejected" : "requests.request.rejected";
  return (
    <ReasonDialog
      action={isReturn ? "requests.request.returned" : rejected}
      title={t(`requests.actions.${move}Title`)}
      intro={isReturn ? t("requests.actions.returnIntro") : undefined}
      labels={reasonAreas}
      submitLabel={t(`requests.actions.${move}`)}
      danger={!isReturn}
      command={refuse}
      onSubmit={refuse.run}
      onClose={onClose}
    />
  );
}

type SoleApproverDialogProps = DialogProps & Pick<DecideRequest, "fields"> & { self: boolean };

/** The flow wants somebody else to decide, and there is nobody: whoever decides alone writes down why. */
function SoleApproverDialog({ request, fields, self, onClose, ...end }: SoleApproverDialogProps) {
  const t = useT();
  const [text, setText] = useState("");
  const reason = text.trim();
  const approve = useRequestMove(() => decideRequest(request, "approve", { reason, fields }), end);
  return (
    <FormDialog
      title={t("soleApprover.title")}
      submitLabel={t("requests.actions.approve")}
      disabled={!reason}
      command={approve}
      onSubmit={approve.run}
      onClose={onClose}
    >
      <Text size="sm">{t(self ? "soleApprover.introSelf" : "soleApprover.intro")}</Text>
      <Textarea
        label={t("soleApprover.reason")}
        withAsterisk
        rows={3}
        maxLength={1000}
        value={text}
        onChange={(event) => setText(event.currentTarget.value)}
      />
    </FormDialog>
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

function ResolveDialog({ request, onClose, ...end }: DialogProps) {
  const t = useT();
  const [text, setText] = useState("");
  const answer = text.trim();
  const resolve = useRequestMove(() => resolveRequest(request, answer), end);
  return (
    <FormDialog
      title={t("requests.actions.resolveTitle")}
      submitLabel={t("requests.actions.resolve")}
      disabled={!answer}
      command={resolve}
      onSubmit={resolve.run}
      onClose={onClose}
    >
      <Textarea
        label={t("requests.actions.answer")}
        withAsterisk
        rows={4}
        maxLength={requestCommentMaxLength}
        value={text}
        onChange={(event) => setText(event.currentTarget.value)}
      />
    </FormDialog>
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
