import { Text } from "@mantine/core";
import { usePrefs } from "../../client/prefs/prefs";
import type { JobDescription } from "../../contracts/organisation";
import classes from "./organisation.module.css";

/** What the job asks for, in the user's language or else in the other. */
export function JobDescriptionText({ contentAr, contentEn }: Pick<JobDescription, "contentAr" | "contentEn">) {
  const { language } = usePrefs().prefs;
  const [first, second] = language === "ar" ? [contentAr, contentEn] : [contentEn, contentAr];
  return (
    <Text size="sm" dir="auto" className={classes.description}>
      {first || second}
    </Text>
  );
}
