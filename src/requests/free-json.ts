// The server describes some things freely, each type in its own way. What is not there, or is something else, is left out.

export const objectIn = (value: unknown): Record<string, unknown> | undefined =>
  typeof value === "object" && value !== null && !Array.isArray(value) ? (value as Record<string, unknown>) : undefined;

export const textIn = (value: unknown) => (typeof value === "string" && value ? value : undefined);
