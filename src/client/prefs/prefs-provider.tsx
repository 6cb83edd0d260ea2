import { useDirection } from "@mantine/core";
import { type ReactNode, startTransition, useLayoutEffect, useMemo, useState } from "react";
import { languageDirection, loadPrefs, type Prefs, PrefsContext, type PrefsContextValue, savePrefs } from "./prefs";
import { translate } from "./translate";

export function PrefsProvider({ children }: { children: ReactNode }) {
  const [prefs, show] = useState(loadPrefs);
  const [actions] = useState(() => makeActions(prefs, show));
  const { setDirection } = useDirection();

  useLayoutEffect(() => {
    document.documentElement.lang = prefs.language;
    document.title = translate(prefs.language, "app.name", {}, "");
    setDirection(languageDirection(prefs.language));
  }, [prefs.language, setDirection]);

  const value = useMemo(() => ({ prefs, ...actions }), [prefs, actions]);
  return <PrefsContext value={value}>{children}</PrefsContext>;
}

function makeActions(latest: Prefs, show: (prefs: Prefs) => void): Omit<PrefsContextValue, "prefs"> {
  let remoteSync: Parameters<PrefsContextValue["setRemoteSync"]>[0] = null;
  const applyServerPrefs = (prefs: Prefs) => {
    latest = prefs; // two changes may come before the first is on the screen
    savePrefs(prefs);
    startTransition(() => show(prefs)); // the screen stays as it is until the other language has arrived
  };
  return {
    setPrefs: (change) => {
      applyServerPrefs({ ...latest, ...change });
      remoteSync?.(change);
    },
    applyServerPrefs,
    setRemoteSync: (tell) => {
      remoteSync = tell;
    },
  };
}
