/*
 * Finds out who stands at the kiosk, by code and PIN, by card or by a scanned badge, and hands the
 * employee to onFound along with the method used. The parent owns the chosen method and the
 * message on display; this panel only reports changes to both. Whatever the method, the person is
 * looked up in the roster passed in. Wrong PINs are counted per employee in a guard shared by the
 * whole module, so switching methods or mounting the panel again doesn't reset the count.
 */
import { Button, SegmentedControl, Stack, TextInput } from "@mantine/core";
import { type FormEvent, useRef, useState } from "react";
import { toLatinDigits } from "../../client/prefs/digits";
import { useT } from "../../client/prefs/translate";
import { kioskMethods } from "../../contracts/shared-lists";
import type { StationEmployee } from "../../contracts/stations";
import { QrScanner } from "../punch/qr-scanner";
import { checkKioskPin, findByCredential, type KioskMethod } from "./credentials";
import { makePinGuard } from "./pin-guard";
import classes from "./station.module.css";

type IdentifyPanelProps = {
  tenantId: string;
  roster: StationEmployee[];
  method: KioskMethod;
  onMethod: (method: KioskMethod) => void;
  /**
   * Null clears the message; each new attempt does so first, so an old failure doesn't linger
   * beside a new result.
   */
  onMessage: (message: string | null) => void;
  onFound: (employee: StationEmployee, method: KioskMethod) => void;
};

// As long as the page is open, whoever stands before it.
const guard = makePinGuard();

export function IdentifyPanel({ tenantId, roster, method, onMethod, onMessage, onFound }: IdentifyPanelProps) {
  const t = useT();
  // A message belongs to the method that caused it, so it goes when the method changes.
  const choose = (next: KioskMethod) => {
    onMethod(next);
    onMessage(null);
  };

  async function match(by: "card" | "badge_qr", value: string) {
    onMessage(null);
    // A lookup that throws ends like one that finds nobody: the person sees the not-found message.
    const employee = await findByCredential(tenantId, roster, by, value).catch(() => undefined);
    if (employee) onFound(employee, by);
    else onMessage(t("kiosk.notFound"));
  }

  // The order matters: the employee must be known before the lock can be looked up, and the lock
  // is tested before the PIN, so even the right PIN is turned away while locked.
  async function checkPin(code: string, pin: string) {
    onMessage(null);
    const employee = roster.find(({ employeeCode }) => employeeCode === code);
    if (!employee) return onMessage(t("kiosk.notFound"));
    const { employeeId } = employee;
    if (guard.isLocked(employeeId)) return onMessage(t("kiosk.locked"));
    // A check that throws counts as a wrong PIN, so it also adds to the count.
    const isRight = await checkKioskPin(tenantId, employee, pin).catch(() => false);
    // Counts the miss and learns from the answer whether this one brought on the lock, so the
    // person is told at once and not on the next try.
    if (!isRight) return onMessage(t(guard.countWrong(employeeId) ? "kiosk.locked" : "kiosk.wrongPin"));
    // A right PIN wipes the earlier misses, so they don't add up over many visits.
    guard.forget(employeeId);
    onFound(employee, "pin");
  }

  return (
    <Stack gap="lg">
      <SegmentedControl
        fullWidth
        size="lg"
        aria-label={t("kiosk.howTitle")}
        data={kioskMethods.map((value) => ({ value, label: t(`kiosk.method.${value}`) }))}
        value={method}
        onChange={(next) => choose(next as KioskMethod)}
      />
      {method === "pin" && <PinForm onSubmit={checkPin} />}
      {method === "card" && <CardForm onSubmit={(value) => match("card", value)} />}
      {method === "badge_qr" && (
        <QrScanner onRead={(value) => void match("badge_qr", value)} onCancel={() => choose("pin")} />
      )}
    </Stack>
  );
}

/**
 * Shared by the PIN and card fields. Autocomplete is off because many people type on the same
 * device.
 */
const large = { size: "xl", dir: "ltr", autoComplete: "off", classNames: { input: classes.typed } } as const;

function PinForm({ onSubmit }: { onSubmit: (code: string, pin: string) => Promise<void> }) {
  const t = useT();
  const [code, setCode] = useState("");
  const [pin, setPin] = useState("");
  const [isChecking, setChecking] = useState(false);
  async function submit(event: FormEvent) {
    event.preventDefault();
    // Enter can submit the form again while a PIN is still being checked; without this, one
    // attempt could be counted twice.
    if (isChecking) return;
    setChecking(true);
    // Digits typed on an Arabic keyboard become Latin ones before the comparison with the roster
    // and the PIN check.
    await onSubmit(toLatinDigits(code).trim(), toLatinDigits(pin));
    // Only the PIN is cleared, so after a mistake the code needn't be typed again.
    setPin("");
    setChecking(false);
  }
  return (
    <Stack component="form" onSubmit={submit}>
      <TextInput
        {...large}
        inputMode="numeric"
        label={t("kiosk.employeeCode")}
        value={code}
        onChange={({ currentTarget }) => setCode(currentTarget.value)}
      />
      <TextInput
        {...large}
        type="password"
        inputMode="numeric"
        label={t("kiosk.pin")}
        value={pin}
        onChange={({ currentTarget }) => setPin(currentTarget.value)}
      />
      <Button type="submit" size="xl" disabled={!code || !pin} loading={isChecking}>
        {t("kiosk.continue")}
      </Button>
    </Stack>
  );
}

/** A card reader types the number and presses Enter. */
function CardForm({ onSubmit }: { onSubmit: (value: string) => Promise<void> }) {
  const t = useT();
  const [value, setValue] = useState("");
  const field = useRef<HTMLInputElement>(null);
  async function submit(event: FormEvent) {
    event.preventDefault();
    // A stray Enter on an empty field is ignored instead of being reported as an unknown card.
    if (!value.trim()) return;
    // Emptied before the wait, so the next card doesn't append its number to this one. The call
    // below still sends the old number, since value keeps what it held at this render.
    setValue("");
    await onSubmit(value);
    // Puts the cursor back, because the reader types into whatever has focus; the field may be
    // gone by then, hence the optional call.
    field.current?.focus();
  }
  return (
    <form onSubmit={submit}>
      <TextInput
        {...large}
        ref={field}
        autoFocus
        label={t("kiosk.card")}
        value={value}
        onChange={({ currentTarget }) => setValue(currentTarget.value)}
      />
    </form>
  );
}
