/*
 * Drives the punch page in a real browser, with a server that the tests steer through
 * server.control and whose received requests they read through sent. Each test starts from a
 * rendered page and forgetDevice runs after it, since punches and identity are kept on the device
 * and would leak into the next test. Camera, geolocation and storage are replaced by spies where a
 * test needs them to fail, stay silent or show a code. The last cases call shrinkSelfie directly,
 * without the page.
 */
import encodeQR from "qr";
import { afterEach, expect, onTestFinished, test, vi } from "vitest";
import { forgetDevice } from "../../../tests/forget-device";
import { renderPage } from "../../../tests/render";
import { lastIdentity } from "../outbox/identity";
import { shrinkSelfie } from "./shrink-selfie";

afterEach(forgetDevice);

const batches = "POST /me/punches/batch";
type Batch = { punches: { id: string; direction: string; geoUnavailable: string | null; geo: unknown }[] };

test("a press is saved at once, arrives once, and the other direction comes next", async () => {
  const { page, sent } = await renderPage("/punch", { as: "employee" });
  await page.getByRole("button", { name: "No, without location" }).click();
  // Without exact, "In" would also match longer names that contain it, such as "Sign in".
  await page.getByRole("button", { name: "In", exact: true }).click();
  await expect.element(page.getByText(/^Saved ✓/)).toBeVisible();
  await expect.element(page.getByText("Arrived", { exact: true }).first()).toBeVisible();
  const [batch] = sent(batches) as Batch[];
  // The reason comes from locatePunch, which answers "no_consent" without asking for a position.
  expect(batch?.punches).toMatchObject([{ direction: "in", geo: null, geoUnavailable: "no_consent" }]);
  // The filled button is the one that suggestDirection picks: after an "in" that is "out".
  await expect.element(page.getByRole("button", { name: "Out" })).toHaveAttribute("data-variant", "filled");
  expect(sent("POST /me/punch-consent")).toMatchObject([{ accepted: false }]);
});

test("a punch whose answer is lost goes out again by itself, and counts once", async () => {
  const { page, sent, server } = await renderPage("/punch", { as: "employee" });
  // The request still reaches the list behind sent, and only its answer is lost. The device
  // therefore cannot tell whether the punch counted and has to send it again.
  server.control({ next: { method: "POST", path: "/me/punches/batch", drop: true } });
  await page.getByRole("button", { name: "In", exact: true }).click();
  await expect.element(page.getByText("Will arrive when the internet is back")).toBeVisible();
  await vi.waitFor(() => expect(sent(batches)).toHaveLength(1), { timeout: 5000 });
  // Waiting 1.3 s gets past the longest first pause, so the punch is due again when the online
  // event comes.
  await new Promise((resolve) => setTimeout(resolve, 1300)); // the first wait is up to 1.2 s
  window.dispatchEvent(new Event("online"));
  await expect.element(page.getByText("Arrived", { exact: true }).first()).toBeVisible();
  const [first, second] = sent(batches) as Batch[];
  // The whole bodies are compared, so the second try must carry the same punch id and not a new
  // one.
  expect(second).toEqual(first);
});

test("who is signed out punches all the same, and what they did goes when they are back", async () => {
  const { page, sent, server, router } = await renderPage("/punch", { as: "employee" });
  // The identity has to be on the device before the session ends. Without it PunchPage would send
  // a signed-out visitor to the login page instead of showing the buttons.
  await vi.waitFor(async () => expect(await lastIdentity()).not.toBeNull(), { timeout: 10_000 });
  server.control({ expireSessions: "employee@acme.example" });
  await page.getByRole("button", { name: "In", exact: true }).click();
  await expect.element(page.getByText("Sign in so the punches still on this device arrive (1).")).toBeVisible();
  await page.getByRole("link", { name: "Sign in" }).click();
  await vi.waitFor(() => expect(router.state.location.pathname).toBe("/login"), { timeout: 5000 });
  await expect.element(page.getByText("1 action not sent yet")).toBeVisible();
  await page.getByLabelText("Email").fill("employee@acme.example");
  await page.getByRole("textbox", { name: "Password" }).fill("secret");
  await page.getByRole("button", { name: "Sign in" }).click();
  await vi.waitFor(() => expect(router.state.location.pathname).toBe("/"), { timeout: 10_000 });
  // Signing in ends on the start page, so the test goes back to see the fate of the punch.
  await router.navigate({ to: "/punch" });
  await expect.element(page.getByText(/^Arrived/).first()).toBeVisible();
  // The punch may have travelled in more than one batch. Gathering the ids of all batches in a set
  // shows that it was the same punch each time.
  const ids = (sent(batches) as Batch[]).flatMap(({ punches }) => punches.map(({ id }) => id));
  expect(new Set(ids).size).toBe(1);
});

test("a punch is safe before the phone knows where it is", async () => {
  vi.spyOn(navigator.geolocation, "getCurrentPosition").mockImplementationOnce(() => {}); // the page is closed meanwhile
  const { page, sent } = await renderPage("/punch", { as: "employee" });
  await page.getByRole("button", { name: "Allow" }).click();
  await page.getByRole("button", { name: "In", exact: true }).click();
  await expect.element(page.getByText(/^Saved ✓/)).toBeVisible();
  await expect.element(page.getByText("Will arrive when online")).toBeVisible();
  // recordPunch gave the op a nextAttemptAt 15 seconds ahead, which holds it back while a position
  // may still come.
  expect(sent(batches)).toHaveLength(0); // its location may still join it
});

test("a punch that the company refuses says why, until it has been read", async () => {
  const { page, server } = await renderPage("/punch", { as: "employee" });
  server.control({ punchSources: ["kiosk"] });
  await page.getByRole("button", { name: "In", exact: true }).click();
  // The reason may stand in more than one place on the page, and a locator that matches several
  // elements fails without first().
  const reason = page.getByText("Your company does not take punches this way.").first();
  await expect.element(reason).toBeVisible();
  await page.getByRole("button", { name: "Got it" }).click();
  // As the locator takes the first match, this passes only when no copy of the reason is left.
  await expect.element(reason).not.toBeInTheDocument();
});

test("on a full device nothing pretends to be saved", async () => {
  const { page } = await renderPage("/punch", { as: "employee" });
  // Storing the op fails before onStored is called, so the screen gets no id for LastPunch and
  // shows only the error.
  const add = vi.spyOn(IDBObjectStore.prototype, "add").mockImplementation(() => {
    throw new DOMException("", "QuotaExceededError");
  });
  await page.getByRole("button", { name: "In", exact: true }).click();
  await expect.element(page.getByText("We could not save it because the device is full.")).toBeVisible();
  await expect.element(page.getByText(/^Saved/)).not.toBeInTheDocument();
  // The spy sits on the prototype that all object stores share, so it has to go before anything
  // else is stored.
  add.mockRestore();
});

/** A camera before which somebody holds this text as a code. */
function showToCamera(text: string) {
  // With "raw" the code comes as rows of booleans, true for a dark square.
  const rows = encodeQR(text, "raw");
  const canvas = document.createElement("canvas");
  canvas.width = canvas.height = 480;
  const pen = canvas.getContext("2d") as CanvasRenderingContext2D;
  // The 4 extra squares leave an empty margin of two on each side, which a reader needs to find
  // the code. A code of 29 rows gets squares of 480 / 33, about 14.5 pixels.
  const size = 480 / (rows.length + 4);
  const draw = () => {
    pen.fillStyle = "#fff";
    pen.fillRect(0, 0, 480, 480);
    pen.fillStyle = "#000";
    rows.forEach((row, y) => {
      row.forEach((isDark, x) => {
        // The additional half pixel makes neighbours overlap, as squares of a fractional size
        // would otherwise show thin light lines between them.
        if (isDark) pen.fillRect((x + 2) * size, (y + 2) * size, size + 0.5, size + 0.5);
      });
    });
  };
  const timer = setInterval(draw, 100); // a stream has a picture only when something is drawn
  onTestFinished(() => clearInterval(timer));
  const stream = canvas.captureStream(10);
  // Only the next request for a camera gets this stream.
  vi.spyOn(navigator.mediaDevices, "getUserMedia").mockResolvedValueOnce(stream);
  // The track is handed back so that a test can check whether the scanner has stopped it.
  return stream.getTracks()[0];
}

test("a code on the company's screen is a punch, and the camera goes off with it", async () => {
  const { page, sent } = await renderPage("/punch", { as: "employee" });
  const stationId = "00000000-0000-4000-8000-000000000001";
  // These 22 characters lie within the 10 to 64 that parseStationQr accepts.
  const mac = "A".repeat(22);
  const camera = showToCamera(`zqr1.${stationId}.123.${mac}`);
  await page.getByRole("button", { name: "Scan QR code" }).click();
  await vi.waitFor(() => expect(sent(batches)).toHaveLength(1), { timeout: 15_000 });
  // Nobody has answered the consent question here, yet geoUnavailable is null and not
  // "no_consent": the code places the punch, so no location was wanted.
  const punch = { direction: "in", geoUnavailable: null, qr: { stationId, slot: "123", mac } };
  expect(sent(batches)).toMatchObject([{ punches: [punch] }]);
  // A track reads "ended" once stop() was called on it, which watch does in its finally block.
  expect(camera?.readyState).toBe("ended");
});

test("without a camera there is a plain sentence and a way back", async () => {
  const { page } = await renderPage("/punch", { as: "employee" });
  // The refusal makes watch reject, and QrScanner then swaps the video for this sentence while its
  // Cancel button stays.
  vi.spyOn(navigator.mediaDevices, "getUserMedia").mockRejectedValueOnce(new DOMException("", "NotAllowedError"));
  await page.getByRole("button", { name: "Scan QR code" }).click();
  const dialog = page.getByRole("dialog");
  await expect.element(dialog.getByText("We could not open the camera.")).toBeVisible();
  await dialog.getByRole("button", { name: "Cancel" }).click();
  await expect.element(dialog).not.toBeInTheDocument();
});

// The longest side may be 480: 4000 by 3000 is scaled by 0.12 to 480 by 360. The second picture is
// already small enough and must not be enlarged.
test.each([
  [4000, 3000, 480, 360],
  [300, 200, 300, 200],
])("a picture of %i by %i becomes %i by %i", async (width, height, ...expected) => {
  const canvas = new OffscreenCanvas(width, height);
  canvas.getContext("2d")?.fillRect(0, 0, width / 2, height);
  const shrunk = await shrinkSelfie(await canvas.convertToBlob());
  const { width: newWidth, height: newHeight } = await createImageBitmap(new Blob([shrunk]));
  expect([newWidth, newHeight]).toEqual(expected);
  // The same number as mostBytes in shrink-selfie.ts.
  expect(shrunk.length).toBeLessThanOrEqual(61_440);
});
