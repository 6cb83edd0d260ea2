import { useState } from "react";
import { type ReasonRule, reasonRule } from "../../contracts/action-reasons";
import type { AuditedAction } from "../../contracts/audited-actions";
import type { ReasonInput } from "../../contracts/body";
import { useT } from "../prefs/translate";

type Given = { code: string; text: string };

/** What a change's rule says about the reason given so far, and what is sent of it. */
export function judgeReason({ reason, reasonCodes }: ReasonRule, { code, text }: Given) {
  const isRequired = reason === "required";
  const hasCodes = reasonCodes.length > 0;
  const trimmed = text.trim();
  return {
    isCodeMissing: isRequired && hasCodes && !code,
    isTextMissing: isRequired && (!hasCodes || code === "other") && !trimmed,
    textRequired: code === "other" || (isRequired && !hasCodes),
    body: { ...(code && { reasonCode: code }), ...(trimmed && { reason: trimmed }) } as ReasonInput,
  };
}

/** For a change whose screen asks why, also where the rule leaves it open. */
const judgeDemandedReason = ({ reasonCodes }: ReasonRule, given: Given) =>
  judgeReason({ reason: "required", reasonCodes }, given);

/** Who files and approves at once says why in any case; a text counts only where it is asked for. */
export function judgeApproveNowReason(rule: ReasonRule, given: Given) {
  const judged = judgeDemandedReason(rule, given);
  const { reason, ...codeAlone } = judged.body;
  return { ...judged, body: judged.textRequired ? judged.body : codeAlone };
}

/** The reason of one audited change. Errors show once `check` has been asked. */
export const useReason = (action: AuditedAction) => useReasonState(action, judgeReason);

export const useDemandedReason = (action: AuditedAction) => useReasonState(action, judgeDemandedReason);

export const useApproveNowReason = (action: AuditedAction = "requests.request.submitted") =>
  useReasonState(action, judgeApproveNowReason);

export type ReasonState = ReturnType<typeof useReason>;

function useReasonState(action: AuditedAction, judge: typeof judgeReason) {
  const t = useT();
  const [code, setCode] = useState("");
  const [text, setText] = useState("");
  const [isTried, setTried] = useState(false);
  const rule = reasonRule(action);
  const { isCodeMissing, isTextMissing, textRequired, body } = judge(rule, { code, text });
  return {
    codes: rule.reasonCodes,
    code,
    setCode,
    text,
    setText,
    textRequired,
    body,
    codeError: isTried && isCodeMissing ? t("employees.reason.codeRequired") : undefined,
    textError: isTried && isTextMissing ? t("employees.reason.textRequired") : undefined,
    check: () => {
      setTried(true);
      return !isCodeMissing && !isTextMissing;
    },
  };
}
