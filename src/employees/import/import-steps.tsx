import IconCheck from "@tabler/icons-react/icons/IconCheck";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { ImportJob } from "../../contracts/employee-import";
import classes from "./import.module.css";

const steps = ["template", "upload", "review"] as const;

const stepOf: Record<ImportJob["status"], number> = {
  validating: 1,
  invalid: 1,
  failed: 1,
  validated: 2,
  committing: 2,
  committed: 3,
  cancelled: 0,
  expired: 0,
};
export const importStep = (job?: ImportJob) => (job ? stepOf[job.status] : 0);

export function ImportSteps({ current }: { current: number }) {
  const t = useT();
  const { number } = useFormat();
  return (
    <ol aria-label={t("import.steps.label")} className={classes.steps}>
      {steps.map((step, index) => (
        <li key={step} aria-current={index === current ? "step" : undefined} data-coming={index > current || undefined}>
          <span className={classes.stepMark}>{index < current ? <IconCheck size={16} /> : number(index + 1)}</span>
          {t(`import.steps.${step}`)}
        </li>
      ))}
    </ol>
  );
}
