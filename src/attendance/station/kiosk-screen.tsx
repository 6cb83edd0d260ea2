/*
 * Takes one person at a time through a shared tablet: identify, welcome, done, then back to
 * identify. IdentifyPanel supplies the employee and the method they used, Welcome asks for a
 * direction, and punch() puts the operation into the device's outbox before Recorded confirms it.
 * Recording and sending are separate: useStationLoop supplies the roster, the waiting count and
 * sendNow, so a confirmation means that the punch is in the outbox, not that the server has
 * accepted it.
 */
import { Alert, Button, Stack, Text } from "@mantine/core";
import { useEffect, useRef, useState } from "react";
import * as v from "valibot";
import { formatTime, useLocalizedName } from "../../client/prefs/format";
import { usePrefs } from "../../client/prefs/prefs";
import { useT } from "../../client/prefs/translate";
import { StationPunchBody } from "../../contracts/punch-body";
import { punchDirections } from "../../contracts/shared-lists";
import type { StationEmployee } from "../../contracts/stations";
import { StorageFullError } from "../outbox/device-db";
import { enqueueOp, newOpId, type OutboxOp } from "../outbox/outbox";
import { readPunchClock } from "../outbox/punch-clock";
import type { KioskMethod } from "./credentials";
import { IdentifyPanel } from "./identify-panel";
import type { StationOnDevice } from "./pairing";
import classes from "./station.module.css";
import { StationFrame } from "./station-frame";
import { useStationLoop } from "./use-station-loop";

type Person = { employee: StationEmployee; method: KioskMethod };
/**
 * Each step carries just the data its view needs, so going back to "identify" also drops the
 * person who was there before.
 */
type State =
  { step: "identify" } | ({ step: "welcome" } & Person) | { step: "done"; employee: StationEmployee; op: OutboxOp };

/**
 * In milliseconds: the confirmation stays for five seconds before the next person can begin.
 */
const doneFor = 5000;

/** People say who they are, then whether they come or go. */
export function KioskScreen({ device, onRevoked }: { device: StationOnDevice; onRevoked: () => void }) {
  const t = useT();
  const { roster, waiting, sendNow } = useStationLoop(device, onRevoked);
  const [state, setState] = useState<State>({ step: "identify" });
  // Kept here because IdentifyPanel is unmounted during the other steps and would lose the choice
  // between two people.
  const [method, setMethod] = useState<KioskMethod>("pin"); // the next person has a card, too
  // Shown below whichever step is current, so an error from punch() is still visible after the
  // return to "identify".
  const [message, setMessage] = useState<string | null>(null);

  useEffect(() => {
    if (state.step !== "done") return;
    const timer = setTimeout(() => setState({ step: "identify" }), doneFor);
    // Runs on each change of state and on unmount, so an old timer can't throw a later person out
    // of their step.
    return () => clearTimeout(timer);
  }, [state]);

  // Works offline, since nothing here waits for the server. A failure at any point, be it the
  // clock, the check of the body or the storage, ends in the same catch.
  async function punch({ employee, method: kioskMethod }: Person, direction: "in" | "out") {
    try {
      // parse throws on a body that breaks the contract, so such a punch never reaches the outbox.
      // The satisfies clause catches the same mistake earlier, at type level.
      const body = v.parse(StationPunchBody, {
        id: newOpId(),
        employeeId: employee.employeeId,
        kioskMethod,
        direction,
        clock: await readPunchClock(device.db),
        client: { platform: "pwa", appVersion: "web" },
      } satisfies StationPunchBody);
      const op = await enqueueOp(device.db, "stationPunch", body);
      // Must come after the awaited enqueueOp: people walk away once they see the confirmation, so
      // it may not appear before the punch is stored.
      setState({ step: "done", employee, op });
      sendNow();
    } catch (error) {
      // Only full storage has its own message; everything else gets the general one. Either way
      // the person has to identify again, because their state is dropped.
      setMessage(t(error instanceof StorageFullError ? "outbox.errors.STORAGE_FULL" : "errors.unexpected"));
      setState({ step: "identify" });
    }
  }

  return (
    <StationFrame station={device.station} waiting={waiting}>
      {state.step === "identify" && (
        <IdentifyPanel
          tenantId={device.station.tenantId}
          roster={roster}
          method={method}
          onMethod={setMethod}
          onMessage={setMessage}
          onFound={(employee, by) => setState({ step: "welcome", employee, method: by })}
        />
      )}
      {state.step === "welcome" && (
        <Welcome
          employee={state.employee}
          onPunch={(direction) => void punch(state, direction)}
          onCancel={() => setState({ step: "identify" })}
        />
      )}
      {state.step === "done" && <Recorded employee={state.employee} op={state.op} />}
      {message && (
        <Alert color="warning" role="alert">
          {message}
        </Alert>
      )}
    </StationFrame>
  );
}

type WelcomeProps = { employee: StationEmployee; onPunch: (direction: "in" | "out") => void; onCancel: () => void };

/**
 * A press on "out" shows the spinner on that button and disables the other direction and Cancel as
 * well, so nobody can cancel while the punch is being written.
 */
function Welcome({ employee, onPunch, onCancel }: WelcomeProps) {
  const t = useT();
  const nameOf = useLocalizedName();
  const [pressed, setPressed] = useState<"in" | "out" | null>(null);
  const isPressed = useRef(false); // the second press of a double click comes before the buttons are disabled
  const press = (direction: "in" | "out") => {
    if (isPressed.current) return;
    // Never reset: punch() ends in "done" or "identify", and both unmount this component, so the
    // next person gets a new ref.
    isPressed.current = true;
    setPressed(direction);
    onPunch(direction);
  };
  return (
    <Stack gap="lg">
      <Text className={classes.name}>{t("kiosk.hello", { name: nameOf(employee) })}</Text>
      <div className={classes.directions}>
        {punchDirections.map((direction) => (
          <Button
            key={direction}
            className={classes.direction}
            loading={pressed === direction}
            disabled={pressed !== null}
            onClick={() => press(direction)}
          >
            {t(`punch.${direction}`)}
          </Button>
        ))}
      </div>
      <Button variant="default" size="lg" disabled={pressed !== null} onClick={onCancel}>
        {t("punch.cancel")}
      </Button>
    </Stack>
  );
}

function Recorded({ employee, op }: { employee: StationEmployee; op: OutboxOp }) {
  const t = useT();
  const nameOf = useLocalizedName();
  const { prefs } = usePrefs();
  // Anything but "out" reads as "in", also when the operation has no payload. The time shown below
  // is the operation's createdAt, not the moment of rendering.
  const what = t(op.payload?.direction === "out" ? "punch.out" : "punch.in");
  return (
    <Alert color="success" role="status">
      <Text className={classes.name}>
        {t("kiosk.recorded", { what, time: formatTime(op.createdAt, prefs), name: nameOf(employee) })}
      </Text>
    </Alert>
  );
}
