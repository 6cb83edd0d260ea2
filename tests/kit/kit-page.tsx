import "../../src/shell/styles-entry";
import "../../src/shell/styles-rest";
import { Box, Center, Group, Loader, SegmentedControl, Stack, Title } from "@mantine/core";
import { createMemoryHistory, createRootRoute, createRouter, RouterProvider } from "@tanstack/react-router";
import { Suspense, use, useState } from "react";
import { LanguageSwitch } from "../../src/client/brand/brand";
import { colorModes, numeralSystems, usePrefs } from "../../src/client/prefs/prefs";
import { loadTexts } from "../../src/client/prefs/translate";
import { AppProviders } from "../../src/shell/providers";
import { AskingPieces } from "./asking-pieces";
import { DialogPieces } from "./dialog-pieces";
import { LongTable } from "./long-table";
import { ShowingPieces } from "./showing-pieces";
import { StatePieces } from "./state-pieces";

/** Every piece of the screen kit in its states. `npm run dev` serves it at /kit.html. */
export function Kit() {
  const [router] = useState(makeRouter);
  return (
    <AppProviders>
      <Suspense
        fallback={
          <Center h="100dvh">
            <Loader />
          </Center>
        }
      >
        <RouterProvider router={router as never} />
      </Suspense>
    </AppProviders>
  );
}

/** Links have their addresses and lead nowhere. */
const makeRouter = () =>
  createRouter({
    routeTree: createRootRoute({ component: KitPage, notFoundComponent: () => null }),
    history: createMemoryHistory({ initialEntries: ["/payroll/rates"] }),
  });

const groups = [
  ["Pages, tables and figures", ShowingPieces],
  ["States and errors", StatePieces],
  ["Forms, filters and tabs", AskingPieces],
  ["Dialogs and sheets", DialogPieces],
] as const;

const isInside = window.parent !== window && location.pathname.endsWith("/kit.html");

function KitPage() {
  const { prefs } = usePrefs();
  const [width, setWidth] = useState("wide");
  const shown = location.hash === "#long" ? [["A thousand rows", LongTable] as const] : groups;
  use(loadTexts(prefs.language));
  return (
    <>
      <Group component="header" p="sm" gap="sm" bg="var(--zarnel-surface)" justify="center">
        {!isInside && (
          <>
            <Switches />
            <SegmentedControl
              size="xs"
              aria-label="Width"
              data={["wide", "phone"]}
              value={width}
              onChange={setWidth}
              dir="ltr"
            />
          </>
        )}
      </Group>
      {width === "phone" ? (
        <Center py="lg">
          <iframe
            key={JSON.stringify(prefs)}
            title="The kit on a phone"
            src="/kit.html"
            width={390}
            height={844}
            style={{ border: 0, borderRadius: 24, boxShadow: "0 0 0 1px var(--zarnel-border)" }}
          />
        </Center>
      ) : (
        <Box component="main" maw="71.25rem" mx="auto" px="var(--zarnel-page-inset)" py="lg">
          <Stack gap={64}>
            {shown.map(([name, Pieces]) => (
              <Stack key={name} gap="xl">
                <Title order={2} ta="center" c="dimmed" size="h4" dir="ltr">
                  {name}
                </Title>
                <Pieces />
              </Stack>
            ))}
          </Stack>
        </Box>
      )}
    </>
  );
}

function Switches() {
  const { prefs, setPrefs } = usePrefs();
  return (
    <>
      <LanguageSwitch />
      <SegmentedControl
        size="xs"
        aria-label="Digits"
        data={numeralSystems.map((value) => ({ value, label: value === "latn" ? "123" : "١٢٣" }))}
        value={prefs.numerals}
        onChange={(numerals) => setPrefs({ numerals })}
      />
      <SegmentedControl
        size="xs"
        aria-label="Scheme"
        data={[...colorModes]}
        value={prefs.colorMode}
        onChange={(colorMode) => setPrefs({ colorMode })}
        dir="ltr"
      />
    </>
  );
}
