/** Where a paper stands that holds until a day, and how many days are left; fewer than none when it has run out. */
export function expiryState(expiresOn: string | null, warningDays: number, today: string) {
  if (!expiresOn) return { state: "none", days: 0 } as const;
  const days = Math.round((Date.parse(expiresOn) - Date.parse(today)) / 86_400_000);
  return { state: days < 0 ? "expired" : days <= warningDays ? "soon" : "valid", days } as const;
}
