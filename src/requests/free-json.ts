// The server describes some things freely, each type in its own way. What is not there, or is something else, is left out.

export type FreeObject = Record<string, unknown>;

export const objectIn = (value: unknown) =>
  typeof value === "object" && value !== null && !Array.isArray(value) ? (value as FreeObject) : undefined;

export const textIn = (value: unknown) => (typeof value === "string" && value ? value : undefined);

export const listIn = (value: unknown): unknown[] => (Array.isArray(value) ? value : []);
