/*
 * The screen on which a person punches in or out, by button, with a selfie, or by a station's
 * code. The three ways meet in record, which stores the punch through recordPunch, refreshes the
 * outbox and starts sending. What is shown about a punch comes from the ops of the outbox and not
 * from the press itself, so it changes as they do. The state kept here is small: the direction
 * being recorded, the last error, the id of the last punch and the direction that waits for a
 * picture.
 */
import { Alert, Button, Group, Stack, Switch, Text, Title } from "@mantine/core";
import { useLocalStorage, useNetwork } from "@mantine/hooks";
import IconLogin2 from "@tabler/icons-react/icons/IconLogin2";
import IconLogout from "@tabler/icons-react/icons/IconLogout";
import IconQrcode from "@tabler/icons-react/icons/IconQrcode";
import { useQuery } from "@tanstack/react-query";
import { useRef, useState } from "react";
import { Dialog } from "../../client/kit/dialogs";
import { Section } from "../../client/kit/page";
import { useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { PunchBody } from "../../contracts/punch-body";
import { punchDirections } from "../../contracts/shared-lists";
import { registerOutboxSync } from "../outbox/background";
import { StorageFullError } from "../outbox/device-db";
import { dismissOp } from "../outbox/outbox";
import type { PunchIdentity } from "../outbox/punch-identity";
import { useOutbox } from "../outbox/use-outbox";
import { OutboxList } from "./outbox-list";
import classes from "./punch.module.css";
import { todayPunchesQuery, useLocationConsent, useRememberedIdentity } from "./punch-data";
import { LastPunch, SignInNotice } from "./punch-notices";
import { QrScanner } from "./qr-scanner";
import { recordPunch } from "./record-punch";
import { shrinkSelfie } from "./shrink-selfie";
import { parseStationQr } from "./station-qr";
import { suggestDirection } from "./suggest-direction";

type Direction = "in" | "out";
const icons = { in: IconLogin2, out: IconLogout };
/**
 * Turns a failed promise into undefined, for failures that the caller deals with by the missing
 * value.
 */
const ignore = () => {};

/**
 * Remembers on this device whether punches come with a selfie. The stored value is read during the
 * first render, so the switch does not jump afterwards, and anything but "1" reads as off.
 */
const selfieSwitch = {
  key: "zarnel:punchSelfie",
  defaultValue: false,
  getInitialValueInEffect: false,
  serialize: (isOn: boolean) => (isOn ? "1" : "0"),
  deserialize: (stored?: string) => stored === "1",
};

type PunchScreenProps = { identity: PunchIdentity; signedIn: boolean; anonymous: boolean };

export function PunchScreen({ identity, signedIn, anonymous }: PunchScreenProps) {
  const t = useT();
  const nameOf = useLocalizedName();
  const { online } = useNetwork();
  const { ops, last, outbox } = useOutbox(identity.userId, signedIn);
  const db = outbox?.db;
  // The answer has three states: null until the person has chosen, then true or false. The
  // question shows only for null.
  const [consent, chooseConsent] = useLocationConsent(db, signedIn);
  const [withSelfie, setWithSelfie] = useLocalStorage(selfieSwitch);
  // Without a session the server is not asked, and the suggestion rests on the device's own
  // punches.
  const today = useQuery({ ...todayPunchesQuery(identity.userId), enabled: signedIn });
  const [recording, setRecording] = useState<Direction | null>(null);
  const [error, setError] = useState<string | null>(null);
  // Only the id is kept. The op itself is looked up in ops at each render, so LastPunch shows its
  // present status and not the one at storing.
  const [lastId, setLastId] = useState<string>();
  const [isScanning, setScanning] = useState(false);
  const camera = useRef<HTMLInputElement>(null);
  const [wanted, setWanted] = useState<Direction>("in");

  useRememberedIdentity(db, identity, signedIn);

  // This return stands after the hooks because React needs the same hooks in the same order at
  // each render.
  if (!identity.employeeId)
    return (
      <Alert color="warning" role="alert">
        {t("punch.noEmployee")}
      </Alert>
    );

  async function record(direction: Direction, { qr, selfie }: { qr?: PunchBody["qr"]; selfie?: Uint8Array } = {}) {
    // One punch at a time: a call that comes while another is being recorded, or before the outbox
    // is open, does nothing.
    if (!outbox || recording) return;
    setRecording(direction);
    setError(null);
    try {
      // An unanswered consent question counts as a no, since only true lets the phone be located.
      await recordPunch(outbox.db, {
        direction,
        consent: consent === true,
        qr,
        selfie,
        // Called as soon as the punch is stored, while recordPunch may still wait for a location.
        // LastPunch can thus appear at once, though the buttons stay disabled until the whole call
        // ends.
        onStored: ({ id }) => {
          setLastId(id);
          void outbox.refresh();
        },
      });
      void registerOutboxSync();
      // Sending starts only after recordPunch is done, when the location has joined the punch or
      // failed to. It is not awaited, so a slow network does not keep the buttons disabled.
      void outbox.refresh().then(outbox.sendNow);
    } catch (failure) {
      // Only a failure to store the punch itself arrives here. recordPunch swallows those of the
      // selfie and of saving the location, as the punch stands without them.
      setError(t(failure instanceof StorageFullError ? "outbox.errors.STORAGE_FULL" : "errors.unexpected"));
    } finally {
      setRecording(null);
    }
  }

  function press(direction: Direction) {
    if (!withSelfie) return void record(direction);
    // The picture comes later, through the change event of the hidden input, so the direction must
    // be remembered until then.
    setWanted(direction);
    // Browsers open a file input only in answer to a user's action, so this click happens directly
    // within the press. Whoever closes the camera without a picture causes no change event, and no
    // punch is recorded.
    camera.current?.click();
  }

  async function takePicture(picture: File) {
    // A picture that cannot be read or shrunk does not stop the punch, which then goes without
    // one.
    const selfie = await shrinkSelfie(picture).catch(ignore);
    await record(wanted, { selfie: selfie ?? undefined });
    // This comes after record, which clears the error when it starts. The updater sees the error
    // that record may just have set and keeps it, because a punch that was not saved matters more
    // than a missing picture.
    if (!selfie) setError((failure) => failure ?? t("outbox.errors.CAMERA_UNAVAILABLE"));
  }

  function readCode(text: string) {
    // Closing the dialog unmounts the scanner, whose cleanup aborts the watch.
    setScanning(false);
    const qr = parseStationQr(text);
    // A code is recorded as "in" and without a selfie, whatever the switch says.
    if (qr) void record("in", { qr });
    else setError(t("punch.qr.notOurs"));
  }

  const suggested = suggestDirection(ops, today.data?.punches ?? []);
  // Nothing is found before the first punch of this visit, or once the op has left the outbox, and
  // LastPunch then stays away.
  const lastOp = ops.find(({ id }) => id === lastId);
  return (
    <Stack gap="lg">
      <div>
        <Title order={1} size="h2">
          {t("punch.title")}
        </Title>
        <Text c="dimmed">{nameOf(identity)}</Text>
      </div>
      {!online && (
        <Alert color="info" role="status" title={t("punch.offline.title")}>
          {t("punch.offline.body")}
        </Alert>
      )}
      <SignInNotice ops={ops} last={last} anonymous={anonymous} />
      {consent === null && (
        <Section variant="highlight" title={t("punch.consent.title")}>
          <Stack gap="sm">
            <Text size="sm">{t("punch.consent.body")}</Text>
            <Group gap="sm">
              <Button onClick={() => chooseConsent(true)}>{t("punch.consent.accept")}</Button>
              <Button variant="default" onClick={() => chooseConsent(false)}>
                {t("punch.consent.decline")}
              </Button>
            </Group>
          </Stack>
        </Section>
      )}
      <div className={classes.directions}>
        {punchDirections.map((direction) => {
          const Icon = icons[direction];
          return (
            <Button
              key={direction}
              className={classes.direction}
              variant={direction === suggested ? "filled" : "light"}
              leftSection={<Icon size={26} className={classes.mirrored} aria-hidden />}
              loading={recording === direction}
              disabled={!outbox || recording !== null}
              onClick={() => press(direction)}
            >
              {t(`punch.${direction}`)}
            </Button>
          );
        })}
      </div>
      {error && (
        <Alert color="danger" role="alert">
          {error}
        </Alert>
      )}
      {lastOp && <LastPunch op={lastOp} isLocating={recording !== null} />}
      <Group justify="space-between">
        <Switch
          checked={withSelfie}
          onChange={({ currentTarget }) => setWithSelfie(currentTarget.checked)}
          label={t("punch.withSelfie")}
        />
        <Button variant="default" leftSection={<IconQrcode size={18} aria-hidden />} onClick={() => setScanning(true)}>
          {t("punch.qr.scan")}
        </Button>
      </Group>
      {consent === false && (
        <Text size="sm" c="dimmed">
          {t("punch.noLocation")}
        </Text>
      )}
      <Section title={t("outbox.title")}>
        <OutboxList ops={ops} onDismiss={(id) => db && void dismissOp(db, id).then(outbox.refresh)} />
      </Section>
      <input
        ref={camera}
        type="file"
        accept="image/*"
        capture="user"
        hidden
        aria-label={t("punch.withSelfie")}
        onChange={({ currentTarget }) => {
          // The file has to be taken out first, because clearing the value below empties the list
          // as well. An empty list leaves picture undefined, and nothing happens.
          const [picture] = currentTarget.files ?? [];
          currentTarget.value = ""; // the same picture may be chosen again
          if (picture) void takePicture(picture);
        }}
      />
      {isScanning && (
        <Dialog title={t("punch.qr.scan")} onClose={() => setScanning(false)}>
          <QrScanner onRead={readCode} onCancel={() => setScanning(false)} />
        </Dialog>
      )}
    </Stack>
  );
}
