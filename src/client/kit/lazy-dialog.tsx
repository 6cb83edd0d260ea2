import { Button, Card, Group } from "@mantine/core";
import { type ComponentType, Suspense, useEffect, useRef } from "react";
import { useT } from "../prefs/translate";
import classes from "./kit.module.css";
import { lazyPage, type PropsOf, Retried } from "./lazy-part";
import { ErrorRetry, type FailureProps, Loading } from "./query-view";

/** A dialog that is downloaded apart from its page, which without dialogs and their calendar weighs half as much. */
export function lazyDialog<Name extends string, Module extends Record<Name, ComponentType<never>>>(
  load: () => Promise<Module>,
  name: Name,
) {
  const Late = lazyPage(load, name);
  const waiting = (
    <div className={classes.dialogWait}>
      <Loading variant="page" />
    </div>
  );
  const dialog = (props: PropsOf<Module[Name]>) => {
    const { onClose } = props as { onClose?: () => void };
    return (
      <Retried failed={(failure) => <NoDialog {...failure} onClose={onClose} />} onRetry={Late.forget}>
        <Suspense fallback={waiting}>
          <Late {...props} />
        </Suspense>
      </Retried>
    );
  };
  return Object.assign(dialog, { preload: Late.preload });
}

/** In place of a dialog that could not be downloaded. The page under it stays. */
function NoDialog({ onClose, ...failure }: FailureProps & { onClose?: () => void }) {
  const t = useT();
  const box = useRef<HTMLDivElement>(null);
  useEffect(() => {
    const opener = document.activeElement as HTMLElement | null;
    box.current?.querySelector("button")?.focus();
    return () => opener?.focus();
  }, []);
  return (
    <div className={classes.noDialog}>
      <Card
        ref={box}
        role="alertdialog"
        aria-modal
        aria-label={t("routeError.title")}
        onKeyDown={({ key }) => key === "Escape" && onClose?.()}
      >
        <ErrorRetry {...failure} />
        <Group justify="flex-end" mt="sm">
          <Button variant="default" onClick={onClose}>
            {t("common.close")}
          </Button>
        </Group>
      </Card>
    </div>
  );
}

/** Who is likely to want a dialog gets it beforehand: `usePreload(EditDialog, canEdit)`. */
export const usePreload = ({ preload }: { preload: () => Promise<void> }, isLikely = true) =>
  useEffect(() => void (isLikely && preload()), [preload, isLikely]);
