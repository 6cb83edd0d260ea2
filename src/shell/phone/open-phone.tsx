import { StrictMode, Suspense } from "react";
import { getNativeBridge } from "../../client/phone/bridge";
import { takeOver } from "../early/take-over";
import { openPages } from "../pages";
import { AppProviders } from "../providers";
import { createAppRouter } from "../routes";
import { startNative } from "./start";

async function openPhone() {
  const { plugins } = await ("androidBridge" in window
    ? import("../../client/phone/android-plugins")
    : import("../../client/phone/stand-in-plugins"));
  const router = createAppRouter();
  await startNative({
    plugins,
    navigate: (href) => void router.navigate({ href }), // a link that is told of twice is opened once
    mount: async (overlay) => {
      const Pages = getNativeBridge()?.host && (await openPages(router));
      takeOver(
        <StrictMode>
          <AppProviders>
            {Pages && <Pages />}
            <Suspense>{overlay}</Suspense>
          </AppProviders>
        </StrictMode>,
      );
    },
  });
}
void openPhone();
