/*
 * Runs the station page in a real browser against a test server, from pairing to its result.
 * openStation pairs the page as one of the company's stations, and each test then follows one
 * path: a punch at a kiosk, a revoked station, or a QR code used from an employee's phone.
 * Requests are checked through sent(), and server.control() makes the server hand out a code or
 * revoke a station.
 */
import { afterEach, expect, test, vi } from "vitest";
import { forgetDevice } from "../../../tests/forget-device";
import { renderPage } from "../../../tests/render";
import { toEasternDigits } from "../../client/prefs/digits";

// A pairing is stored in the browser and outlives the page, so it has to go before the next test
// pairs again.
afterEach(forgetDevice);

/** Opens the page of a tablet that has just become the station in this place of the company's list. */
async function openStation(place: number) {
  // Nobody is signed in, as on a real station.
  const opened = await renderPage("/station", { as: null });
  const { page, server } = opened;
  // Typed in small letters on purpose, so that pairing works only if the form's code is put into
  // capitals before it is sent.
  await page.getByLabelText("Pairing code").fill(String(server.control({ pairingCode: place })).toLowerCase());
  await page.getByRole("button", { name: "Pair" }).click();
  return opened;
}
const eventually = { timeout: 15_000 };
type Batch = { punches: { direction: string; kioskMethod: string }[] };

test("somebody types their number and PIN, and punches once however often they press", async () => {
  const { page, sent, colleague } = await openStation(1);
  const samer = await colleague("employee");
  // The employee's number comes from the server's own records, so the test doesn't depend on a
  // fixed one.
  const { employeeCode } = await samer(`GET /employees/${(await samer("GET /me")).user.employeeId}`);
  await expect.element(page.getByRole("heading", { name: "Main entrance" })).toBeVisible();
  await vi.waitFor(() => expect(sent("GET /station/roster")).toHaveLength(1), eventually);
  // The whole identification is repeated until it works: a roster request that was sent doesn't
  // mean that its people are on the screen yet.
  await vi.waitFor(async () => {
    // Number and PIN are typed in Eastern Arabic digits, so this also checks that the kiosk
    // understands them.
    await page.getByLabelText("Employee number").fill(toEasternDigits(employeeCode));
    await page.getByLabelText("PIN", { exact: true }).fill("٤٨٢٦");
    await page.getByRole("button", { name: "Continue" }).click();
    await expect.element(page.getByText("Hello Samer Deeb"), { timeout: 5000 }).toBeVisible();
  }, eventually); // a kiosk's people arrive after it
  // Both clicks can arrive before React disables the button, which is the case that the ref in
  // Welcome guards.
  await page.getByRole("button", { name: "Out" }).dblClick();
  await expect.element(page.getByText(/^Out .* ✓ Samer Deeb$/)).toBeVisible();
  await vi.waitFor(() => expect(sent("POST /station/punches/batch")).toHaveLength(1), eventually);
  const [{ punches }] = sent("POST /station/punches/batch") as [Batch];
  // toMatchObject also compares the length of an array, so a second punch in the batch would fail
  // here.
  expect(punches).toMatchObject([{ direction: "out", kioskMethod: "pin" }]);
});

test("a revoked station forgets everything and asks to be paired again", async () => {
  const { page, server, sent } = await openStation(1);
  await vi.waitFor(() => expect(sent("GET /station/roster")).toHaveLength(1), eventually);
  server.control({ revokeStation: 1 });
  // The kiosk pulls its roster on this event, so it learns of the revocation now and not at its
  // next ten-minute pull.
  window.dispatchEvent(new Event("online"));
  await expect.element(page.getByText(/everything on it was deleted/)).toBeVisible();
  // The station's own database must be gone; the one for device records stays, without the
  // station's id.
  expect((await indexedDB.databases()).map(({ name }) => name)).toEqual(["zarnel.device"]);
  await page.getByRole("button", { name: "Pair again" }).click();
  await expect.element(page.getByLabelText("Pairing code")).toHaveValue("");
});

test("a screen shows a code that the company accepts from somebody's phone", async () => {
  const { page, colleague, server } = await openStation(2);
  await expect.element(page.getByRole("img", { name: "QR code for clocking in" })).toBeVisible();
  await expect.element(page.getByText(/^The code changes in/)).toBeVisible();
  // Reads the secret as stored on the device, so the code below is signed with what pairing has
  // really saved.
  const { qrSecret, station } = await deviceStation();
  const { stationQrToken, qrSlot } = await import("./station-code");
  const { parseStationQr } = await import("../punch/station-qr");
  // The offset is 0 because the page and this test share one clock.
  const qr = parseStationQr(await stationQrToken(qrSecret, station, qrSlot(Date.now(), 0)));
  const employee = await colleague("employee");
  const clock = { deviceTime: new Date().toISOString(), elapsedMs: null, bootId: null, anchor: null };
  const rest = { geo: null, geoUnavailable: null, mockLocation: null, selfiePending: false };
  const client = { platform: "pwa", appVersion: "web" };
  const punch = { id: crypto.randomUUID(), direction: "in", clock, qr, client, ...rest };
  // The punch is sent as the employee and not as the station; "accepted" shows that the server
  // agrees with the signature and the slot.
  expect((await employee("POST /me/punches/batch", { punches: [punch] })).results).toMatchObject([
    { status: "accepted" },
  ]);
  expect(server).toBeDefined();
});

async function deviceStation() {
  const { loadPairing } = await import("./pairing");
  const found = await loadPairing();
  // loadPairing opened a second handle beside the page's own, and this closes only that one.
  found?.db.close();
  return { qrSecret: found?.station.qrSecret ?? "", station: found?.station.stationId ?? "" };
}
