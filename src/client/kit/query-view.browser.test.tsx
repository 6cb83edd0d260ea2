import { useQuery } from "@tanstack/react-query";
import { useState } from "react";
import { expect, test, vi } from "vitest";
import { render } from "vitest-browser-react";
import { startServer } from "../../../tests/render";
import { AppProviders } from "../../shell/providers";
import { useCommand } from "../api/command";
import { ApiRequestError } from "../api/errors";
import { loadTexts } from "../prefs/translate";
import { useMe } from "../session/session-data";
import { ConfirmDialog } from "./dialogs";
import { ErrorAlert } from "./error-alert";
import { QueryView } from "./query-view";

const refusal = (code: string, retryAfter: number | null = null) =>
  new ApiRequestError(400, code, "The server says no.", [], "req-7", retryAfter);

test.each([
  [0, "latn", "The server says no.Request code for support: req-7"],
  [0.4, "latn", "Try again in 1 seconds."],
  [59.5, "arab", "Try again in ٦٠ seconds."],
  [60, "latn", "Try again in 1 minutes."],
  [61, "arab", "Try again in ٢ minutes."],
])("an error that may be tried again after %s seconds, in digits %s", async (retryAfter, numerals, text) => {
  localStorage.setItem("zarnel.prefs", JSON.stringify({ language: "en", numerals }));
  const page = await render(<ErrorAlert error={refusal("RATE_LIMITED", retryAfter)} />, { wrapper: AppProviders });
  await expect.element(page.getByRole("alert")).toHaveTextContent(text);
});

function Refused({ code }: { code: string }) {
  return useMe() && <ErrorAlert error={refusal(code)} />;
}

test.each([
  ["authenticator", "FORBIDDEN", "هالبيانات بدها تأكيد دخولك بخطوة تانية."],
  ["authenticator", "MFA_REQUIRED", "هالبيانات بدها تأكيد دخولك بخطوة تانية."],
  ["authenticator", "NOT_FOUND", "The server says no."],
  ["hr", "FORBIDDEN", "The server says no."],
])("%s, refused with %s, reads the reason", async (as, code, text) => {
  startServer({ as });
  const page = await render(<Refused code={code} />, { wrapper: AppProviders });
  await expect.element(page.getByRole("alert")).toHaveTextContent(text);
});

const read = vi.fn<() => Promise<string>>();

function RecordPage() {
  const [isAsking, setAsking] = useState(true);
  const query = useQuery({ queryKey: ["record"], queryFn: read });
  const save = useCommand({
    send: () => Promise.reject(refusal("VERSION_MISMATCH")),
    refresh: (cache) => cache.invalidateQueries({ queryKey: ["record"] }),
  });
  return (
    <>
      <QueryView query={query}>{(text) => text}</QueryView>
      {isAsking && (
        <ConfirmDialog
          title="Archive"
          confirmLabel="Yes"
          command={save}
          onConfirm={save.run}
          onClose={() => setAsking(false)}
        >
          Sure?
        </ConfirmDialog>
      )}
    </>
  );
}

test("after a conflict the latest version is read, and a failed read can be tried again", async () => {
  localStorage.setItem("zarnel.prefs", '{"language":"en"}');
  await loadTexts("en");
  read.mockResolvedValueOnce("Version 1").mockRejectedValueOnce(refusal("BUSY")).mockResolvedValueOnce("Version 3");
  const page = await render(<RecordPage />, { wrapper: AppProviders });
  await expect.element(page.getByText("Version 1")).toBeInTheDocument();
  await page.getByRole("button", { name: "Yes" }).click();
  await page.getByRole("button", { name: "Load the latest version" }).click();
  await page.getByRole("button", { name: "Try again" }).click();
  await expect.element(page.getByText("Version 3")).toBeInTheDocument();
});
