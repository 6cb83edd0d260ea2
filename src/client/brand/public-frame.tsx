import { Container, type MantineSize } from "@mantine/core";
import type { ReactNode } from "react";
import { useBothLanguages, useTexts } from "../prefs/translate";
import { BrandLockup, LanguageSwitch, ViaMark } from "./brand";
import classes from "./brand.module.css";

type PublicFrameProps = { children: ReactNode; size?: MantineSize; start?: ReactNode };

/** Around pages that open without signing in. Nothing inside it waits for a text. */
export function PublicFrame({ children, size = "xs", start = <BrandLockup /> }: PublicFrameProps) {
  useTexts();
  useBothLanguages();
  return (
    <div className={classes.public}>
      <header className={classes.publicHeader}>
        {start}
        <LanguageSwitch />
      </header>
      <main className={classes.publicMain}>
        <Container size={size} px="md" py="lg">
          {children}
        </Container>
      </main>
      <Container component="footer" p="md">
        <ViaMark />
      </Container>
    </div>
  );
}
