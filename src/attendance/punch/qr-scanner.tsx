/*
 * Opens the rear camera, looks for a QR code about four times a second and hands the first text
 * found to onRead. The effect in QrScanner starts watch once and owns its AbortController:
 * unmounting aborts it, which stops the camera and silences any late result. The browser's own
 * detector is tried first, and the one from the qr package takes over where that is absent or
 * fails.
 */
import { Alert, Button, Stack, Text } from "@mantine/core";
import { useEffect, useEffectEvent, useRef, useState } from "react";
import { useT } from "../../client/prefs/translate";
import classes from "./punch.module.css";

type Detector = { detect(source: HTMLVideoElement): Promise<{ rawValue: string }[]> };
type DetectorClass = { new (options: { formats: string[] }): Detector; getSupportedFormats(): Promise<string[]> };

/** Shows what the camera sees until it reads a code. */
export function QrScanner({ onRead, onCancel }: { onRead: (text: string) => void; onCancel: () => void }) {
  const t = useT();
  const video = useRef<HTMLVideoElement>(null);
  const [hasFailed, setFailed] = useState(false);
  // The effect calls the newest onRead without depending on it. As a dependency, a callback that
  // is new at each render of the parent would restart the camera each time.
  const read = useEffectEvent(onRead);

  useEffect(() => {
    const stop = new AbortController();
    // The video element exists here, since hasFailed starts as false and the first render shows
    // it. After an abort neither the text nor the failure is passed on, so the empty text that
    // watch then returns does not reach onRead.
    watch(video.current as HTMLVideoElement, stop.signal)
      .then((text) => stop.signal.aborted || read(text))
      .catch(() => stop.signal.aborted || setFailed(true));
    return () => stop.abort();
  }, []);

  return (
    <Stack>
      {hasFailed ? (
        <Alert color="warning" role="alert">
          {t("outbox.errors.CAMERA_UNAVAILABLE")}
        </Alert>
      ) : (
        <>
          <video ref={video} muted playsInline aria-label={t("punch.qr.camera")} className={classes.camera} />
          <Text size="sm" ta="center">
            {t("punch.qr.hint")}
          </Text>
        </>
      )}
      <Button variant="default" onClick={onCancel}>
        {t("punch.cancel")}
      </Button>
    </Stack>
  );
}

/** The first code that the camera sees. Its light goes off with the signal, also when it comes on only afterwards. */
async function watch(video: HTMLVideoElement, signal: AbortSignal) {
  const stream = await navigator.mediaDevices.getUserMedia({ video: { facingMode: "environment" } });
  const turnOff = () => {
    for (const track of stream.getTracks()) track.stop();
  };
  try {
    // The dialog may have closed while the browser was asking for permission. A listener added
    // after the abort would not be called, so this is checked first, and the finally block stops
    // the stream.
    if (signal.aborted) return "";
    // Stops the camera at the moment of the abort, without waiting for the detection or pause in
    // progress.
    signal.addEventListener("abort", turnOff);
    video.srcObject = stream;
    await video.play();
    let detector = await ownDetector();
    while (!signal.aborted) {
      // Runs when there is no own detector, and again in the round after a detector has failed.
      detector ??= await loadDetector();
      const found = await detector.detect(video).catch(() => null);
      if (!found) detector = null; // some browsers have one that does not work
      const text = found?.[0]?.rawValue;
      // An empty text counts as nothing read, and the search goes on.
      if (text) return text;
      await new Promise((resolve) => setTimeout(resolve, 250));
    }
    return "";
  } finally {
    turnOff();
  }
}

/** The browser's, where it has one for these codes. */
async function ownDetector(): Promise<Detector | null> {
  const { BarcodeDetector } = globalThis as { BarcodeDetector?: DetectorClass };
  // Without the class, or when asking for its formats fails, the list is empty and the result is
  // null.
  const formats = (await BarcodeDetector?.getSupportedFormats().catch(() => [])) ?? [];
  return BarcodeDetector && formats.includes("qr_code") ? new BarcodeDetector({ formats: ["qr_code"] }) : null;
}

async function loadDetector(): Promise<Detector> {
  // Loaded only when needed, so a browser whose own detector works does not fetch the package.
  const { BarcodeDetector } = await import("qr/decode.js");
  return new BarcodeDetector({ formats: ["qr_code"] }) as Detector;
}
