import { useTexts } from "../../client/prefs/translate";
import { CompanyAddressForm } from "./company-address-form";
import { UpdatePrompt } from "./update-prompt";

type NativeOverlayProps = { host: string | null; onSave: (host: string) => Promise<void> };

/** What the phone app shows over the client. */
export function NativeOverlay({ host, onSave }: NativeOverlayProps) {
  useTexts();
  return host ? <UpdatePrompt /> : <CompanyAddressForm onSave={onSave} />;
}
