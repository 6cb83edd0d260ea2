import type { ComponentProps } from "react";
import { useTexts } from "../../client/prefs/translate";
import { CompanyAddressForm } from "./company-address-form";
import { UpdatePrompt } from "./update-prompt";

/** What the phone app shows over the client. */
export function NativeOverlay({ host, ...form }: { host: string | null } & ComponentProps<typeof CompanyAddressForm>) {
  useTexts();
  return host ? <UpdatePrompt /> : <CompanyAddressForm {...form} />;
}
