import { lazyPart } from "../../client/kit/lazy-part";
import { useForm } from "../../client/kit/use-form";
import { todayIsoDate } from "../../client/prefs/days";
import type { Request, WorkItemContext } from "../../contracts/requests";
import { objectIn } from "../free-json";
import { decisionFieldsOf, firstDecisionForm, isLastStep } from "./decision-fields";

// Most types ask for nothing, so their deciders need not download date fields.
const DecisionControls = lazyPart(() => import("./decision-controls"), "DecisionControls");

/** What this type of request asks of whoever approves it: the controls, and what is sent of them. */
export function useDecisionFields(request: Request, context: WorkItemContext) {
  const specific = objectIn(context.specific) ?? {};
  const form = useForm(firstDecisionForm(specific, todayIsoDate()), () => ({}));
  const fields = decisionFieldsOf(request.type, specific, form.values);
  return {
    node: fields !== undefined && <DecisionControls type={request.type} specific={specific} form={form} />,
    fields: fields ?? undefined,
    missing: fields === null && isLastStep(request),
  };
}
