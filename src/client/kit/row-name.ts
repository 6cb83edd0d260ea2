import { createContext, use } from "react";

/** What the row around a button is about. */
export const RowName = createContext<string | undefined>(undefined);

/** Names a button after its row, unless it says that itself: fifteen of them would share one name. */
export function useNameInRow() {
  const row = use(RowName);
  return (name: string) => (row && !name.includes(row) ? `${name}: ${row}` : name);
}
