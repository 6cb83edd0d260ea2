import { Text, Textarea } from "@mantine/core";
import { useState } from "react";
import { ConfirmDialog, FormDialog } from "../../client/kit/dialogs";
import { ReasonDialog } from "../../client/kit/reason-fields";
import { useT } from "../../client/prefs/translate";
import type { ReasonInput } from "../../contracts/body";
import { type Request, requestCommentMaxLength } from "../../contracts/requests";
import type { DecideRequest } from "../../contracts/requests-bodies";
import { reasonAreas } from "../request-parts";
import { decideRequest, type MoveEnd, resolveRequest, useRequestMove, withdrawMyRequest } from "../requests-data";

type DialogProps = MoveEnd & { request: Request; onClose: () => void };

/** Rejects a request, or gives it back. */
export function RefuseDialog({ request, move, onClose, ...end }: DialogProps & { move: "return" | "reject" }) {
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
export function SoleApproverDialog({ request, fields, self, onClose, ...end }: SoleApproverDialogProps) {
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

/** Answers a request and closes it. */
export function ResolveDialog({ request, onClose, ...end }: DialogProps) {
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

export function WithdrawDialog({ request, onClose, ...end }: DialogProps) {
  const t = useT();
  const withdraw = useRequestMove(() => withdrawMyRequest(request), end);
  return (
    <ConfirmDialog
      title={t("requests.actions.withdrawTitle")}
      confirmLabel={t("requests.actions.withdraw")}
      danger
      command={withdraw}
      onConfirm={() => withdraw.run()}
      onClose={onClose}
    >
      {t("requests.actions.withdrawBody")}
    </ConfirmDialog>
  );
}
