import { createContext, use, useState } from "react";
import { type NavModel, resolveSpace, type Space } from "./navigation";

const keyOf = (userId: string) => `zarnel.space.${userId}`;

function readStored(userId: string | undefined) {
  try {
    const stored = userId && localStorage.getItem(keyOf(userId));
    return stored === "mine" || stored === "work" ? stored : null;
  } catch {
    return null; // storage blocked
  }
}

/** The space that this user chose last on this device. */
export function useStoredSpace(userId: string | undefined, model: NavModel) {
  const [chosen, setChosen] = useState<Space | null>(null);
  const choose = (space: Space) => {
    try {
      if (userId) localStorage.setItem(keyOf(userId), space);
    } catch {} // storage full or blocked: the choice lasts as long as the page
    setChosen(space);
  };
  return [resolveSpace(model, chosen ?? readStored(userId)), choose] as const;
}

/** Null while nobody knows who the user is. */
export const CurrentSpaceContext = createContext<Space | null>("work");
export const useCurrentSpace = () => use(CurrentSpaceContext);
