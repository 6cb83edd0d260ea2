import { Button, Stack } from "@mantine/core";
import IconChevronDown from "@tabler/icons-react/icons/IconChevronDown";
import { Suspense, useState } from "react";
import { lazyPart } from "../../client/kit/lazy-part";
import { Loading } from "../../client/kit/query-view";
import { useT } from "../../client/prefs/translate";
import classes from "./home.module.css";

const AllScreens = lazyPart(() => import("./all-screens"), "AllScreens");

/** The way to everything that the page above does not mention. Its list is downloaded when it is wanted. */
export function AllScreensList() {
  const t = useT();
  const [expanded, setExpanded] = useState(false);
  return (
    <Stack align="flex-start" gap="sm">
      <Button
        variant="subtle"
        size="compact-md"
        aria-expanded={expanded}
        rightSection={<IconChevronDown size={16} className={classes.chevron} />}
        onPointerEnter={AllScreens.preload}
        onClick={() => setExpanded(!expanded)}
      >
        {t("today.allScreens")}
      </Button>
      {expanded && (
        <Suspense fallback={<Loading variant="inline" />}>
          <AllScreens />
        </Suspense>
      )}
    </Stack>
  );
}
