/*
 * Draws one toggle button for each shift, one for a day off and one that clears a cell. A click
 * reports the new brush to the parent, which holds it, while a drag carries the same plan as text
 * that planInDrag can read back.
 */
import { Text } from "@mantine/core";
import IconEraser from "@tabler/icons-react/icons/IconEraser";
import type { ReactNode } from "react";
import { useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { Shift } from "../../contracts/schedules";
import { ColorSwatch } from "../attendance-parts";
import classes from "./roster.module.css";
import { dragText, type Plan } from "./roster-changes";

/** What a tap on a cell puts there. */
export type Brush = { plan: Plan } | null;

/**
 * The plan is wrapped in an object because null and undefined are plans themselves: a null brush
 * means nothing is picked, while { plan: null } puts a day off.
 */
type PaletteProps = { shifts: Shift[]; brush: Brush; onPick: (brush: Brush) => void };

/** The shifts to plan with: dragged to a cell, or picked for the next taps. */
export function Palette({ shifts, brush, onPick }: PaletteProps) {
  const t = useT();
  const nameOf = useLocalizedName();
  const item = (plan: Plan, icon: ReactNode, name: string) => {
    // Without the null check, the clear button, whose plan is undefined, could not be told from
    // having no brush by optional chaining. Picking the active item again puts the brush down.
    const isPicked = brush !== null && brush.plan === plan;
    return (
      <button
        key={dragText(plan)}
        type="button"
        draggable
        aria-pressed={isPicked}
        onClick={() => onPick(isPicked ? null : { plan })}
        onDragStart={({ dataTransfer }) => dataTransfer.setData("text/plain", dragText(plan))}
      >
        {icon}
        {name}
      </button>
    );
  };
  return (
    <>
      <Text size="sm" c="dimmed">
        {t("roster.paletteHint")}
      </Text>
      <div role="toolbar" aria-label={t("roster.palette")} className={classes.palette}>
        {shifts.map((shift) => item(shift.id, <ColorSwatch color={shift.color} />, nameOf(shift)))}
        {item(null, <ColorSwatch />, t("roster.rest"))}
        {item(undefined, <IconEraser size={16} aria-hidden />, t("roster.clear"))}
      </div>
    </>
  );
}
