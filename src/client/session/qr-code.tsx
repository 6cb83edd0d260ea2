import { QRCode } from "@mantine/core";

/** Dark on light in both schemes: many cameras read it no other way. */
export const QrCode = ({ value, label }: { value: string; label: string }) => (
  <QRCode value={value} size={184} color="#000" bg="#fff" role="img" aria-label={label} />
);
