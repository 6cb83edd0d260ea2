import { type QueryClient, useQuery, useQueryClient } from "@tanstack/react-query";
import { createContext, type ReactNode, use, useEffect, useState } from "react";
import type { Me } from "../../contracts/me";
import type { ChangePreferences } from "../../contracts/me-bodies";
import { meQuery, useSession } from "../session/session-data";
import { fromServerTheme, toServerPrefs, updateMyPreferences } from "./preferences-data";
import { type PrefsContextValue, usePrefs } from "./prefs";

const Context = createContext<{ resetToCompanyDefaults: () => Promise<void> } | null>(null);

export function usePreferencesApi() {
  const api = use(Context);
  if (!api) throw new Error("usePreferencesApi must be used inside PrefsSync");
  return api;
}

/** Keeps the preferences of this device and those that follow the user in step. */
export function PrefsSync({ children }: { children: ReactNode }) {
  const cache = useQueryClient();
  const { applyServerPrefs, setRemoteSync } = usePrefs();
  const [sync] = useState(() => makeSync(cache, applyServerPrefs));
  const state = useSession({ passive: true });
  const { session, me } = state.status === "authenticated" ? state : { session: null, me: null };
  const owner = session && !session.internalAccess && !session.waitsFor ? session.sessionId : null;

  useEffect(() => {
    sync.setOwner(owner);
    setRemoteSync(owner ? (change) => void sync.queue(toServerPrefs(change)) : null);
    return () => setRemoteSync(null);
  }, [sync, owner, setRemoteSync]);
  // After a refused change the server's answer is the one from before, and yet the screen has to follow it.
  const { dataUpdatedAt: readAt } = useQuery({ ...meQuery, enabled: false });
  // biome-ignore lint/correctness/useExhaustiveDependencies: each reading counts
  useEffect(() => {
    if (me) sync.read(me);
  }, [sync, me, readAt]);

  return <Context value={sync}>{children}</Context>;
}

function makeSync(cache: QueryClient, applyServerPrefs: PrefsContextValue["applyServerPrefs"]) {
  let owner: string | null = null;
  let version: number | null = null;
  /** What the server is known to hold: a reading that brings nothing else leaves the device as it is. */
  let held: Me["preferences"] | null = null;
  let last = Promise.resolve();

  const forget = () => {
    held = null;
    return cache.invalidateQueries({ queryKey: meQuery.queryKey });
  };

  async function send(change: ChangePreferences, isReset: boolean) {
    try {
      if (version === null) return await forget();
      ({ version } = await updateMyPreferences(change, version));
      if (isReset) await forget();
      else if (held) held = { ...held, ...(change as Partial<Me["preferences"]>) };
    } catch {
      await forget(); // the device takes the server's values
    }
  }

  /** One after the other, each with the version that the one before it got. */
  function queue(change: ChangePreferences, isReset = false) {
    const sender = owner;
    last = last.then(() => (sender === owner ? send(change, isReset) : undefined)); // never as the next user
    return last;
  }

  return {
    queue,
    resetToCompanyDefaults: () => queue({ locale: null, numerals: null, theme: null }, true),
    setOwner: (next: string | null) => {
      if (next === owner) return;
      owner = next;
      version = null;
      held = null;
    },
    read: ({ version: read, preferences }: Me) => {
      if (version !== null && read < version) return; // asked before the last change was accepted
      version = read;
      const { locale, numerals, theme } = preferences;
      if (held && held.locale === locale && held.numerals === numerals && held.theme === theme) return;
      held = preferences;
      applyServerPrefs({ language: locale, numerals, colorMode: fromServerTheme(theme) });
    },
  };
}
