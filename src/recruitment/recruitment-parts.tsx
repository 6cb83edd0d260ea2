import { NativeSelect, Textarea } from "@mantine/core";
import { type ReactNode, useState } from "react";
import type { CommandState } from "../client/api/command";
import type { MenuItems } from "../client/kit/actions-menu";
import { FormDialog } from "../client/kit/dialogs";
import { FullRow } from "../client/kit/full-row";
import { type LinkItem, PageShell } from "../client/kit/page";
import { StatusBadge, type Tone } from "../client/kit/status-badge";
import { LinkTabs } from "../client/kit/tabs";
import { useLocalizedName } from "../client/prefs/format";
import { useT } from "../client/prefs/translate";
import type { ReasonInput } from "../contracts/body";
import type { Candidate } from "../contracts/candidates";
import type { JobApplication } from "../contracts/job-applications";
import type { MyJobApplication, MyReferral } from "../contracts/job-board";
import type { JobOffer } from "../contracts/job-offers";
import type { OnboardingTask } from "../contracts/onboarding";
import type { Vacancy } from "../contracts/vacancies";
import type { BilingualName } from "../contracts/values";
import { useRecruitmentAccess } from "./access";

type RecruitmentPageProps = {
  description: string;
  primaryAction?: ReactNode;
  moreActions?: MenuItems;
  children: ReactNode;
};

/** Every list page of recruitment: one title, and the tabs that lead between them. */
export function RecruitmentPage({ children, ...header }: RecruitmentPageProps) {
  const t = useT();
  return (
    <PageShell title={t("recruitment.title")} {...header}>
      <RecruitmentTabs />
      {children}
    </PageShell>
  );
}

export function RecruitmentTabs() {
  const t = useT();
  const { readCandidates, manage, offers, templates } = useRecruitmentAccess();
  const tabs = (
    [
      { to: "/recruitment", label: t("recruitment.tabs.vacancies") },
      readCandidates && { to: "/recruitment/candidates", label: t("recruitment.candidates.title") },
      (manage || offers) && { to: "/recruitment/onboarding", label: t("recruitment.onboarding.title") },
      templates && { to: "/recruitment/templates", label: t("recruitment.tabs.templates") },
    ] satisfies (LinkItem | false)[]
  ).filter((tab) => tab !== false);
  return tabs.length > 1 && <LinkTabs tabs={tabs} label={t("recruitment.title")} />;
}

/** Shows a name that stands in for a record's id. */
export function useArEnName() {
  const nameOf = useLocalizedName();
  return (name: BilingualName | null | undefined) => (name ? nameOf({ nameAr: name.ar, nameEn: name.en }) : "");
}

export function useCandidateName() {
  const nameOf = useLocalizedName();
  return ({ fullNameAr, fullNameEn }: Pick<Candidate, "fullNameAr" | "fullNameEn">) =>
    nameOf({ nameAr: fullNameAr, nameEn: fullNameEn });
}

const vacancyTones: Record<Vacancy["status"], Tone> = {
  draft: "neutral",
  pending_approval: "warning",
  returned: "warning",
  rejected: "danger",
  withdrawn: "neutral",
  open: "success",
  on_hold: "info",
  closed: "neutral",
};
export const VacancyStatusBadge = ({ status }: { status: Vacancy["status"] }) => (
  <StatusBadge tone={vacancyTones[status]}>{useT()(`recruitment.vacancyStatus.${status}`)}</StatusBadge>
);

const stageTones: { [Stage in JobApplication["stage"]]?: Tone } = {
  hired: "success",
  rejected: "danger",
  withdrawn: "neutral",
};
export const ApplicationStageBadge = ({ stage }: { stage: JobApplication["stage"] }) => (
  <StatusBadge tone={stageTones[stage] ?? "info"}>{useT()(`recruitment.stage.${stage}`)}</StatusBadge>
);

const offerTones: Record<JobOffer["status"], Tone> = {
  draft: "neutral",
  pending_approval: "warning",
  returned: "warning",
  rejected: "danger",
  approved: "info",
  sent: "info",
  accepted: "success",
  declined: "danger",
  expired: "neutral",
  withdrawn: "neutral",
};
export const OfferStatusBadge = ({ status }: { status: JobOffer["status"] }) => (
  <StatusBadge tone={offerTones[status]}>{useT()(`recruitment.offerStatus.${status}`)}</StatusBadge>
);

type MyStatus = MyJobApplication["status"] | MyReferral["status"];
const myTones: { [Status in MyStatus]?: Tone } = { hired: "success", closed: "neutral" };
export const MyRecruitmentStatusBadge = ({ status }: { status: MyStatus }) => (
  <StatusBadge tone={myTones[status] ?? "info"}>{useT()(`recruitment.myStatus.${status}`)}</StatusBadge>
);

const taskTones: { [Status in OnboardingTask["status"]]?: Tone } = { open: "warning", done: "success" };
export function OnboardingStatusBadge({ task: { status, overdue } }: { task: OnboardingTask }) {
  const t = useT();
  if (status === "open" && overdue)
    return <StatusBadge tone="danger">{t("recruitment.onboarding.overdue")}</StatusBadge>;
  return (
    <StatusBadge tone={taskTones[status] ?? "neutral"}>{t(`recruitment.onboarding.status.${status}`)}</StatusBadge>
  );
}

type RecruitmentReasonDialogProps = {
  title: string;
  /** The reasons to choose from; with none there is only the text. */
  codes: readonly string[];
  /** A reason has to be chosen. */
  required?: boolean;
  submitLabel: string;
  danger?: boolean;
  command: CommandState;
  onSubmit: (reason: ReasonInput) => void;
  onClose: () => void;
  /** Fields above the reason. */
  children?: ReactNode;
};

/** Asks why before a change in recruitment, by the lists that recruitment keeps. */
export function RecruitmentReasonDialog(props: RecruitmentReasonDialogProps) {
  const { codes, required, onSubmit, children, ...dialog } = props;
  const t = useT();
  const [code, setCode] = useState("");
  const [text, setText] = useState("");
  const [isTried, setTried] = useState(false);
  const isMissing = Boolean(required && !code && codes.length);

  function submit() {
    setTried(true);
    const reason = text.trim();
    if (!isMissing) onSubmit({ ...(code && { reasonCode: code }), ...(reason && { reason }) });
  }

  return (
    <FormDialog onSubmit={submit} {...dialog}>
      {children}
      {codes.length > 0 && (
        <FullRow>
          <NativeSelect
            label={t("recruitment.reason")}
            withAsterisk={required}
            data={[
              { value: "", label: t("recruitment.pickReason") },
              ...codes.map((each) => ({ value: each, label: t.or(`recruitment.reasons.${each}`, each) })),
            ]}
            value={code}
            onChange={(event) => setCode(event.currentTarget.value)}
            error={isTried && isMissing && t("recruitment.required")}
          />
        </FullRow>
      )}
      <FullRow>
        <Textarea
          label={t("recruitment.reasonText")}
          rows={2}
          maxLength={500}
          value={text}
          onChange={(event) => setText(event.currentTarget.value)}
        />
      </FullRow>
    </FormDialog>
  );
}
