import { QRCode } from "@mantine/core";

/** Dark on light in both schemes: many cameras read it no other way. */
export const QrCode = ({ value, label, size = 184 }: { value: string; label: string; size?: number }) => (
  <QRCode value={value} size={size} color="#000" bg="#fff" role="img" aria-label={label} />
);
