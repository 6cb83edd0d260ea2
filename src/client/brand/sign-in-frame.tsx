import { Text } from "@mantine/core";
import type { ReactNode } from "react";
import { useT } from "../prefs/translate";
import { BrandLockup, LanguageSwitch, ProductLockup, ViaMark } from "./brand";
import classes from "./sign-in-frame.module.css";

type SignInFrameProps = { children: ReactNode; mascot?: ReactNode; company?: boolean };

/** One card in the middle of the screen. `company`: under the company's own name. */
export function SignInFrame({ children, mascot, company = false }: SignInFrameProps) {
  const t = useT();
  return (
    <div className={classes.frame}>
      <div className={classes.column}>
        {!company && (
          <div className={classes.lockup}>
            <ProductLockup />
          </div>
        )}
        <main className={classes.card}>
          {company && (
            <div className={classes.head} data-alone={!mascot || undefined}>
              <BrandLockup size="lg" />
              {mascot}
            </div>
          )}
          <div className={classes.body}>
            {!company && mascot}
            {children}
          </div>
          {company && (
            <footer className={classes.foot}>
              <ViaMark />
            </footer>
          )}
        </main>
        <footer className={classes.language}>
          <Text size="sm" c="dimmed" aria-hidden>
            {t("settings.language.label")}
          </Text>
          <LanguageSwitch />
        </footer>
      </div>
    </div>
  );
}
