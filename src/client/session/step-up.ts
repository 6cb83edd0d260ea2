import { createContext } from "react";

/** Opens the second step of signing in over whatever waits for it; null where there is no method for it. */
export const StepUp = createContext<(() => void) | null>(null);
