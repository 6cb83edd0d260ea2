import { NativeSelect } from "@mantine/core";
import { useCommand } from "../../client/api/command";
import { uploadFile } from "../../client/api/files";
import { path } from "../../client/api/path";
import { FormDialog } from "../../client/kit/dialogs";
import { EmployeeSearchSelect } from "../../client/kit/employee-search";
import { useReason } from "../../client/kit/reason";
import { ReasonDialog, ReasonFields } from "../../client/kit/reason-fields";
import { useForm } from "../../client/kit/use-form";
import { useT } from "../../client/prefs/translate";
import { hasPermission } from "../../client/session/session-data";
import type { ReasonInput } from "../../contracts/body";
import type { CustodyAssignment, CustodyItem } from "../../contracts/custody";
import type { Me } from "../../contracts/me";
import { DocumentFileInput, useDocumentFileCheck } from "../papers/document-file-input";
import { PrintDialog } from "../print-dialog";
import {
  acknowledgeCustodyOnPaper,
  custodyKey,
  refreshCustody,
  reportCustodyLost,
  returnCustody,
  transferCustody,
} from "./custody-data";
import type { LineStep } from "./custody-line";
import { CustodyLineItem, useCustodyConditionOptions } from "./custody-parts";
import { SettleCustodyDialog } from "./settle-dialog";

export type LineDialogProps = { line: CustodyAssignment; me: Me; onClose: () => void };

const dialogs: { [Step in LineStep]?: (props: LineDialogProps) => React.ReactNode } = {
  paper: CustodyPaperDialog,
  return: ReturnCustodyDialog,
  transfer: TransferCustodyDialog,
  lost: LostCustodyDialog,
  settle: SettleCustodyDialog,
  issueForm: (props) => <CustodyFormDialog kind="issue" {...props} />,
  returnForm: (props) => <CustodyFormDialog kind="return" {...props} />,
};

/** The dialog of one step in the life of a line. */
export function LineDialog({ step, ...props }: LineDialogProps & { step: LineStep }) {
  const Dialog = dialogs[step];
  return Dialog && <Dialog {...props} />;
}

const storeForm = async (file: File) => (await uploadFile(file, file.name, "custody_form")).id;

/** The employee has confirmed the receipt on paper. */
function CustodyPaperDialog({ line, onClose }: LineDialogProps) {
  const t = useT();
  const checkFile = useDocumentFileCheck();
  const confirm = useCommand({
    send: async (file: File) => acknowledgeCustodyOnPaper(line, { signedFileId: await storeForm(file) }),
    refresh: refreshCustody,
    onDone: onClose,
  });
  const { field, submit } = useForm(
    { file: null as File | null },
    ({ file }) => ({ file: checkFile(file) }),
    confirm.error,
  );
  return (
    <FormDialog
      title={t("custody.paper.title")}
      intro={t("custody.paper.hint")}
      submitLabel={t("custody.paper.submit")}
      command={confirm}
      onSubmit={submit(({ file }) => file && confirm.run(file))}
      onClose={onClose}
    >
      <CustodyLineItem line={line} />
      <DocumentFileInput {...field("file")} />
    </FormDialog>
  );
}

type ReturnForm = { condition: CustodyItem["condition"] | ""; file: File | null };

function ReturnCustodyDialog({ line, me, onClose }: LineDialogProps) {
  const t = useT();
  const conditions = useCustodyConditionOptions();
  const checkFile = useDocumentFileCheck({ required: false });
  const reason = useReason("custody.item.returned");
  const takeBack = useCommand({
    send: async ({ condition, file }: ReturnForm) =>
      returnCustody(line, {
        condition: condition as CustodyItem["condition"], // checked: it is chosen
        ...(file && { signedFileId: await storeForm(file) }),
        ...reason.body,
      }),
    refresh: refreshCustody,
    onDone: onClose,
  });
  const { field, submit } = useForm<ReturnForm>(
    { condition: "", file: null },
    ({ condition, file }) => ({ condition: !condition && "employees.form.required", file: checkFile(file) }),
    takeBack.error,
    reason,
  );
  return (
    <FormDialog
      title={t("custody.return.title")}
      intro={t("custody.return.intro")}
      submitLabel={t("custody.return.submit")}
      command={takeBack}
      onSubmit={submit(takeBack.run)}
      onClose={onClose}
    >
      <CustodyLineItem line={line} />
      <NativeSelect label={t("custody.return.condition")} withAsterisk data={conditions} {...field("condition")} />
      {hasPermission(me, "file.upload") && (
        <DocumentFileInput required={false} description={t("custody.return.fileHint")} {...field("file")} />
      )}
      <ReasonFields state={reason} />
    </FormDialog>
  );
}

function TransferCustodyDialog({ line, onClose }: LineDialogProps) {
  const t = useT();
  const reason = useReason("custody.item.transferred");
  const transfer = useCommand({
    send: (toEmployeeId: string) => transferCustody(line, { toEmployeeId, ...reason.body }),
    refresh: refreshCustody,
    onDone: onClose,
  });
  const { field, submit } = useForm(
    { toEmployeeId: null as string | null },
    ({ toEmployeeId }) => ({ toEmployeeId: !toEmployeeId && "employees.form.required" }),
    transfer.error,
    reason,
  );
  return (
    <FormDialog
      title={t("custody.transfer.title")}
      intro={t("custody.transfer.intro")}
      submitLabel={t("custody.transfer.submit")}
      command={transfer}
      onSubmit={submit(({ toEmployeeId }) => toEmployeeId && transfer.run(toEmployeeId))}
      onClose={onClose}
    >
      <CustodyLineItem line={line} />
      <EmployeeSearchSelect label={t("custody.transfer.to")} exclude={line.employeeId} {...field("toEmployeeId")} />
      <ReasonFields state={reason} />
    </FormDialog>
  );
}

function LostCustodyDialog({ line, onClose }: LineDialogProps) {
  const t = useT();
  const report = useCommand({
    send: (reason: ReasonInput) => reportCustodyLost(line, reason),
    refresh: refreshCustody,
    onDone: onClose,
  });
  return (
    <ReasonDialog
      action="custody.item.lost"
      title={t("custody.lost.title")}
      intro={t("custody.lost.intro")}
      submitLabel={t("custody.lost.submit")}
      danger
      command={report}
      onSubmit={report.run}
      onClose={onClose}
    >
      <CustodyLineItem line={line} />
    </ReasonDialog>
  );
}

/** The paper that is signed when an item changes hands. */
function CustodyFormDialog({ line, kind, onClose }: LineDialogProps & { kind: "issue" | "return" }) {
  const t = useT();
  return (
    <PrintDialog
      title={t(`custody.forms.${kind}`)}
      printLabel={t("custody.forms.print")}
      hint={t("custody.forms.hint")}
      path={path`/custody/assignments/${line.id}/${kind}-form`}
      queryKey={[...custodyKey, "form", line.id, line.version, kind]}
      onClose={onClose}
    />
  );
}
