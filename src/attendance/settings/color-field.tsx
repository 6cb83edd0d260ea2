/*
 * Lets the user type a colour code or press a swatch; both report through the same onChange, and
 * the parent holds the value.
 */
import { TextInput } from "@mantine/core";
import { ColorSwatch } from "../attendance-parts";
import classes from "./settings.module.css";
import { shiftColors } from "./shift-form";

/**
 * The typed text is passed on as it is, even half finished. It is upper-cased only to mark the
 * matching swatch, so shiftColors must be in capitals.
 */
type ColorFieldProps = { label: string; value: string; onChange: (color: string) => void; error?: string };

/** A colour by its code, or one of the seven that go well with each other. */
export const ColorField = ({ value, onChange, ...props }: ColorFieldProps) => (
  <div>
    <TextInput
      dir="ltr"
      maxLength={7}
      leftSection={<ColorSwatch color={value} size={16} />}
      value={value}
      onChange={(event) => onChange(event.currentTarget.value)}
      {...props}
    />
    <div className={classes.swatches}>
      {shiftColors.map((color) => (
        <button
          key={color}
          type="button"
          aria-label={color}
          aria-pressed={color === value.toUpperCase()}
          onClick={() => onChange(color)}
        >
          <ColorSwatch color={color} size={20} />
        </button>
      ))}
    </div>
  </div>
);
