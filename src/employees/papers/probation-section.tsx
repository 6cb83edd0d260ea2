import IconHourglass from "@tabler/icons-react/icons/IconHourglass";
import { useQuery } from "@tanstack/react-query";
import { useState } from "react";
import { RowActions } from "../../client/kit/actions-menu";
import { lazyDialog, usePreload } from "../../client/kit/lazy-dialog";
import { RowListItem } from "../../client/kit/row-list";
import { StatusBadge } from "../../client/kit/status-badge";
import { factLine, useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { ProbationReview } from "../../contracts/employment-contracts";
import { ListSection } from "../list-section";
import { probationReviewsQuery } from "./papers-data";

const ProbationDecisionDialog = lazyDialog(() => import("./probation-decision-dialog"), "ProbationDecisionDialog");

const tones = { pending: "warning", confirmed: "success", extended: "info", not_confirmed: "danger" } as const;

/** Whether an employee stays after their probation: what was decided, and what is still to be. */
export function ProbationReviewsSection({ employeeId, canDecide }: { employeeId: string; canDecide: boolean }) {
  const t = useT();
  const { date } = useFormat();
  const reviews = useQuery(probationReviewsQuery(employeeId));
  const [decided, setDecided] = useState<ProbationReview | null>(null);
  usePreload(ProbationDecisionDialog, canDecide);
  const decide = t("employees.probation.decide");
  const factsOf = ({ status, dueOn, decidedOn, extendedTo }: ProbationReview) =>
    status === "pending"
      ? t("employees.probation.dueOn", { date: date(dueOn) })
      : factLine(
          decidedOn && t("employees.probation.decidedOn", { date: date(decidedOn) }),
          extendedTo && t("employees.probation.extendedUntil", { date: date(extendedTo) }),
        );
  return (
    <>
      <ListSection
        title={t("employees.probation.title")}
        query={reviews}
        empty={{ title: t("employees.probation.none"), description: t("employees.probation.noneHint") }}
      >
        {(list) =>
          list.map((review) => (
            <RowListItem
              key={review.id}
              leading={<IconHourglass size={20} aria-hidden />}
              title={t("employees.probation.endsOn", { date: date(review.probationEndDate) })}
              badges={
                <StatusBadge tone={tones[review.status]}>
                  {t(`employees.probation.statuses.${review.status}`)}
                </StatusBadge>
              }
              meta={factsOf(review)}
              actions={
                canDecide &&
                review.status === "pending" && (
                  <RowActions
                    actions={[
                      { label: decide, buttonName: decide, variant: "light", onClick: () => setDecided(review) },
                    ]}
                  />
                )
              }
            />
          ))
        }
      </ListSection>
      {decided && <ProbationDecisionDialog review={decided} onClose={() => setDecided(null)} />}
    </>
  );
}
