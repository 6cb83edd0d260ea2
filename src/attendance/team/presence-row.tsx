/*
 * Renders one person of the team board: the name, where they are now and, for somebody late or on
 * leave, a button that opens a check-in card in the row. useStateLine turns the state into a
 * sentence, which the row joins with the leave type and the next shift. The row itself remembers
 * whether its card is open, while the person's state decides which card that is.
 */
import IconHeartHandshake from "@tabler/icons-react/icons/IconHeartHandshake";
import { memo, useState } from "react";
import { RowActions } from "../../client/kit/actions-menu";
import { initials } from "../../client/kit/initials";
import { lazyPart } from "../../client/kit/lazy-part";
import { RowListItem } from "../../client/kit/row-list";
import { StatusBadge } from "../../client/kit/status-badge";
import { factLine, useFormat, useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import classes from "../attendance.module.css";
import { useLeaveTypeName } from "../leave-parts";
import { type Presence, presenceStateTone } from "./presence";

/**
 * Both cards come from one module, loaded only when a row first needs one.
 */
const CheckInCard = lazyPart(() => import("./check-in-cards"), "CheckInCard");
const CheckInMessageCard = lazyPart(() => import("./check-in-cards"), "CheckInMessageCard");

type PresenceRowProps = {
  person: Presence;
  /** Their first punch today, where the day's record has one. */
  firstIn?: string | null;
};

/**
 * memo skips the render while person and firstIn are the same values, so a changed person must
 * arrive as a new object; one altered in place would go unnoticed.
 */
export const PresenceRow = memo(function PresenceRow({ person, firstIn }: PresenceRowProps) {
  const t = useT();
  const nameOf = useLocalizedName();
  const leaveTypeName = useLeaveTypeName();
  const stateLine = useStateLine();
  const { time } = useFormat();
  const [isOpen, setOpen] = useState(false);
  const { state, nextShiftStart, leaveTypeId, employeeId } = person;
  const name = nameOf(person);
  const isDue = state === "not_yet" || state === "late"; // its own line names the shift
  const checkIn = t("attendance.team.checkIn");
  // Somebody late gets the card with a message; for somebody on leave it is the plain one.
  const Card = state === "late" ? CheckInMessageCard : CheckInCard;
  return (
    <RowListItem
      leading={
        <span aria-hidden className={classes.avatar}>
          {initials(name)}
        </span>
      }
      itemLabel={name}
      title={name}
      badges={<StatusBadge tone={presenceStateTone(state)}>{t(`attendance.team.badge.${state}`)}</StatusBadge>}
      meta={factLine(
        stateLine(person, firstIn),
        leaveTypeName(leaveTypeId),
        nextShiftStart && !isDue && t("attendance.team.next", { time: time(nextShiftStart) }),
      )}
      actions={
        (state === "late" || state === "on_leave") && (
          <RowActions
            actions={[
              {
                label: checkIn,
                buttonName: checkIn,
                icon: <IconHeartHandshake size={16} />,
                expanded: isOpen,
                onClick: () => setOpen(!isOpen),
              },
            ]}
          />
        )
      }
    >
      {isOpen && <Card employeeId={employeeId} name={name} />}
    </RowListItem>
  );
});

/** Where somebody is, in words. */
function useStateLine() {
  const t = useT();
  const nameOf = useLocalizedName();
  const { time, weekday } = useFormat();
  return ({ state, at, until, destinationAr, destinationEn }: Presence, firstIn?: string | null) => {
    const place = nameOf({ nameAr: destinationAr, nameEn: destinationEn });
    // The text with a destination is used only when there is a name to put in it; a mission
    // without one keeps the plain mission text.
    const key = state === "mission" && place ? "missionTo" : state;
    // Only for somebody who is in does the first punch take precedence. With firstIn at 08:02 and
    // at 13:10, the state "in" shows 08:02 and "out" shows 13:10; without a first punch both show
    // at.
    const shown = state === "in" ? (firstIn ?? at) : at;
    // All three values are passed whatever the state, and a missing end date becomes blank text
    // instead of reaching weekday.
    return t(`attendance.team.state.${key}`, { time: time(shown), until: until ? weekday(until) : "", place });
  };
}
