import { Badge, Button, Group, Stack, Text } from "@mantine/core";
import IconPaperclip from "@tabler/icons-react/icons/IconPaperclip";
import { useState } from "react";
import { useCommand } from "../client/api/command";
import { Dialog } from "../client/kit/dialogs";
import { FileDownloadButton } from "../client/kit/file-download-button";
import { CommandEnd } from "../client/kit/form";
import { ReasonDialog } from "../client/kit/reason-fields";
import { useFormat } from "../client/prefs/format";
import { useT } from "../client/prefs/translate";
import type { ReasonInput } from "../contracts/body";
import type { LeaveRequest } from "../contracts/leave-requests";
import type { OrgNames } from "../employees/org-data";
import classes from "./leave.module.css";
import { refreshLeave } from "./leave-data";
import { LeaveFacts, LeaveTypeName } from "./leave-parts";
import { LeaveRequestContextPanel } from "./leave-request-context";
import { actOnLeaveRequest } from "./leave-requests-data";

type LeaveReviewDialogProps = { request: LeaveRequest; person: OrgNames["person"]; onClose: () => void };

/** A request with all that its approver should know, and the decision. */
export function LeaveReviewDialog({ request, person, onClose }: LeaveReviewDialogProps) {
  const t = useT();
  const [isRejecting, setRejecting] = useState(false);
  const approve = useCommand({
    send: () => actOnLeaveRequest(request, "approve"),
    refresh: refreshLeave,
    onDone: onClose,
  });
  if (isRejecting) return <LeaveRejectDialog request={request} onDone={onClose} onClose={() => setRejecting(false)} />;
  return (
    <Dialog size="lg" title={t("leave.review.title")} onClose={onClose}>
      <Stack>
        <RequestSummary request={request} name={person(request.employeeId) ?? t("leave.review.colleague")} />
        <LeaveRequestContextPanel request={request} person={person} />
        <CommandEnd command={approve} onReload={onClose}>
          <div className={classes.decision}>
            <Button variant="light" color="danger" disabled={approve.pending} onClick={() => setRejecting(true)}>
              {t("leave.review.reject")}
            </Button>
            <Button loading={approve.pending} onClick={() => approve.run()}>
              {t("leave.review.approve")}
            </Button>
          </div>
        </CommandEnd>
      </Stack>
    </Dialog>
  );
}

function RequestSummary({ request, name }: { request: LeaveRequest; name: string }) {
  const t = useT();
  const { leaveTypeId, note, hasAttachments } = request;
  return (
    <Stack gap={4}>
      <Group gap="xs">
        <Text fw={600}>{name}</Text>
        <Badge color="neutral">
          <LeaveTypeName id={leaveTypeId} />
        </Badge>
      </Group>
      <Text size="sm">
        <LeaveFacts request={request} />
      </Text>
      {note && (
        <Text size="sm" c="dimmed">
          {t("leave.review.note", { note })}
        </Text>
      )}
      {hasAttachments && <Attachments fileIds={request.attachmentFileIds} />}
    </Stack>
  );
}

/** Reports about somebody's health come without their files, for most approvers. */
function Attachments({ fileIds }: { fileIds: string[] | undefined }) {
  const t = useT();
  const { number } = useFormat();
  return (
    <Group gap="xs">
      <IconPaperclip size={16} aria-hidden />
      {fileIds ? (
        fileIds.map((id, index) => (
          <FileDownloadButton key={id} fileId={id} label={t("leave.review.openAttachment", { n: number(index + 1) })} />
        ))
      ) : (
        <Text size="sm" c="dimmed" flex={1}>
          {t("leave.review.attachmentHidden")}
        </Text>
      )}
    </Group>
  );
}

type LeaveRejectDialogProps = { request: LeaveRequest; onDone: () => void; onClose: () => void };

function LeaveRejectDialog({ request, onDone, onClose }: LeaveRejectDialogProps) {
  const t = useT();
  const reject = useCommand({
    send: (reason: ReasonInput) => actOnLeaveRequest(request, "reject", reason),
    refresh: refreshLeave,
    onDone,
  });
  return (
    <ReasonDialog
      action="leave.leaveRequest.rejected"
      title={t("leave.review.rejectTitle")}
      labels={["leave"]}
      submitLabel={t("leave.review.reject")}
      danger
      command={reject}
      onSubmit={reject.run}
      onClose={onClose}
    />
  );
}
