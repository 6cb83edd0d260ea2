import { UnstyledButton } from "@mantine/core";
import { useT } from "../client/prefs/translate";
import classes from "./frame.module.css";
import type { Space } from "./navigation";

type SpaceSwitchProps = { spaces: Space[]; space: Space; onChange: (space: Space) => void; compact?: boolean };

export function SpaceSwitch({ spaces, space, onChange, compact }: SpaceSwitchProps) {
  const t = useT();
  if (spaces.length < 2) return null;
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset cannot be laid out as a row of two
    <div role="group" aria-label={t("shell.space.label")} className={classes.spaceSwitch} data-compact={compact}>
      {spaces.map((each) => (
        <UnstyledButton
          key={each}
          className={classes.space}
          data-space={each}
          aria-pressed={each === space}
          onClick={() => each !== space && onChange(each)}
        >
          {t(`shell.space.${each}`)}
        </UnstyledButton>
      ))}
    </div>
  );
}
