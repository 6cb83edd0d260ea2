import { Button } from "@mantine/core";
import { ErrorAlert } from "../../src/client/kit/error-alert";
import { FieldGrid } from "../../src/client/kit/form";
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
        <FieldGrid columns={3}>
          <Loading />
          <Loading variant="page" />
          <Loading variant="inline" />
        </FieldGrid>
      </Piece>
      <Piece name="ErrorAlert · ErrorRetry">
        <ErrorAlert error={new Error("anything")} />
        <ErrorRetry error={busy} onRetry={() => {}} />
      </Piece>
    </>
  );
}
