import { Alert, Stack, Text, Timeline } from "@mantine/core";
import { Section } from "../../client/kit/page";
import { factLine, useFormat, useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { Request, RequestDecision, RequestStep } from "../../contracts/requests";
import { activeStepOf, useRequestReasonLabel } from "../request-parts";

type WaitingForNoticeProps = { step: RequestStep | undefined; why?: "subject" | "filer" | "notYours" };

/** For those who may not decide: whose turn it is. */
export function WaitingForNotice({ step, why }: WaitingForNoticeProps) {
  const t = useT();
  const nameOf = useLocalizedName();
  if (!step) return null;
  const isDecidedByOthers = why !== "subject" || step.action === "decide";
  return (
    <Alert color="gray" title={t("waitingFor.step", { step: nameOf(step) })}>
      {why && isDecidedByOthers && t(`waitingFor.why.${why}`)}
    </Alert>
  );
}

export function RequestStepsCard({ request }: { request: Request }) {
  const t = useT();
  const nameOf = useLocalizedName();
  const { steps } = request;
  const active = activeStepOf(request);
  return (
    <Section variant="card" title={t("requests.detail.steps")}>
      {steps.length > 0 ? (
        <Timeline active={active ? steps.indexOf(active) : steps.length - 1} bulletSize={16} lineWidth={2}>
          {steps.map((step) => (
            <Timeline.Item key={step.id} title={nameOf(step)} aria-current={step === active ? "step" : undefined}>
              <StepFacts step={step} />
            </Timeline.Item>
          ))}
        </Timeline>
      ) : (
        <Text size="sm" c="dimmed">
          {t("requests.detail.noSteps")}
        </Text>
      )}
    </Section>
  );
}

function StepFacts({ step: { status, activatedAt, dueAt, closedAt } }: { step: RequestStep }) {
  const t = useT();
  const { moment } = useFormat();
  const isActive = status === "active";
  const facts = [
    t(`requests.stepStatus.${status}`),
    isActive && activatedAt && t("requests.detail.since", { date: moment(activatedAt) }),
    isActive && dueAt && t("requests.detail.due", { date: moment(dueAt) }),
    closedAt && moment(closedAt),
  ];
  return (
    <Text size="sm" c="dimmed">
      {factLine(...facts)}
    </Text>
  );
}

type RequestDecisionsCardProps = { request: Request; meId: string };

export function RequestDecisionsCard({ request, meId }: RequestDecisionsCardProps) {
  const t = useT();
  if (request.decisions.length === 0) return null;
  return (
    <Section variant="card" title={t("requests.detail.decisions")}>
      <Stack gap="sm">
        {request.decisions.map((decision) => (
          <DecisionLine key={decision.id} decision={decision} isMine={decision.decidedBy === meId} />
        ))}
      </Stack>
    </Section>
  );
}

function DecisionLine({ decision, isMine }: { decision: RequestDecision; isMine: boolean }) {
  const t = useT();
  const { moment } = useFormat();
  const reason = useDecisionReason();
  const what = [
    t(`requests.decision.${decision.decision}`),
    isMine && t("requests.detail.you"),
    decision.autoClosed && t("requests.detail.auto"),
  ];
  return (
    <div>
      <Text size="sm" fw={600}>
        {factLine(...what)}
      </Text>
      <Text size="sm" c="dimmed">
        {factLine(moment(decision.createdAt), reason(decision))}
      </Text>
    </div>
  );
}

/** Why somebody decided as they did, as far as they said. */
export function useDecisionReason() {
  const reasonLabel = useRequestReasonLabel();
  return ({ reasonCode, reason }: RequestDecision) => factLine(reasonCode && reasonLabel(reasonCode), reason);
}
