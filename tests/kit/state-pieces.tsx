import { Button, SimpleGrid } from "@mantine/core";
import { ErrorAlert } from "../../src/client/kit/error-alert";
import { EmptyState, ErrorRetry, Loading } from "../../src/client/kit/query-view";
import { useT } from "../../src/client/prefs/translate";
import { Piece, useRefusals } from "./piece";

export function StatePieces() {
  const t = useT();
  const { busy } = useRefusals();
  return (
    <>
      <Piece name="EmptyState">
        <EmptyState
          card
          title={t("leave.holidays.none")}
          description={t("leave.holidays.noneHint")}
          action={<Button>{t("leave.holidays.add")}</Button>}
        />
        <EmptyState card compact title={t("payroll.rates.empty")} />
      </Piece>
      <Piece name="Loading">
        <SimpleGrid cols={{ base: 1, sm: 3 }}>
          <Loading />
          <Loading variant="page" />
          <Loading variant="inline" />
        </SimpleGrid>
      </Piece>
      <Piece name="ErrorAlert · ErrorRetry">
        <ErrorAlert error={new Error("anything")} />
        <ErrorRetry error={busy} onRetry={() => {}} />
      </Piece>
    </>
  );
}
