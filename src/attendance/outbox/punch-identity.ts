import type { Me } from "../../contracts/me";

/** Who punches on this device, also while nobody is signed in. */
export type PunchIdentity = { userId: string; employeeId: string | null; nameAr: string; nameEn: string };

export const identityOf = ({ user }: Me): PunchIdentity => ({
  userId: user.id,
  employeeId: user.employeeId,
  nameAr: user.nameAr ?? "",
  nameEn: user.nameEn ?? "",
});

/** A plain-http address has no encryption, and some private windows have no store. */
export const hasDeviceStore = () => "indexedDB" in globalThis && Boolean(globalThis.crypto?.subtle);
