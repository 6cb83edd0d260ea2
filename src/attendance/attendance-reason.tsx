import { NativeSelect, Textarea } from "@mantine/core";
import { FullRow } from "../client/kit/full-row";
import { type ReasonState, useDemandedReason } from "../client/kit/reason";
import { useT } from "../client/prefs/translate";
import type { AuditedAction } from "../contracts/audited-actions";

/** Why attendance is changed: asked for in any case, also where the catalogue leaves it open. */
export function useAttendanceReason(action: AuditedAction): ReasonState {
  const t = useT();
  const state = useDemandedReason(action);
  return {
    ...state,
    codeError: state.codeError && t("attendance.reason.codeRequired"),
    textError: state.textError && t("attendance.reason.textRequired"),
  };
}

/** `required` marks the code; the text says itself when it is needed. */
export function AttendanceReasonFields({ state, required }: { state: ReasonState; required?: boolean }) {
  const t = useT();
  return (
    <>
      {state.codes.length > 0 && (
        <FullRow>
          <NativeSelect
            label={t("attendance.reason.code")}
            withAsterisk={required}
            data={[
              { value: "", label: t("attendance.reason.pick") },
              ...state.codes.map((code) => ({ value: code, label: t.or(`attendance.reasons.${code}`, code) })),
            ]}
            value={state.code}
            onChange={(event) => state.setCode(event.currentTarget.value)}
            error={state.codeError}
          />
        </FullRow>
      )}
      <FullRow>
        <Textarea
          label={t("attendance.reason.text")}
          description={t("attendance.reason.noHealth")}
          withAsterisk={state.textRequired}
          rows={2}
          maxLength={1000}
          value={state.text}
          onChange={(event) => state.setText(event.currentTarget.value)}
          error={state.textError}
        />
      </FullRow>
    </>
  );
}
