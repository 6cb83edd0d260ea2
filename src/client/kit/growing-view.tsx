import { Button, Stack } from "@mantine/core";
import type { UseInfiniteQueryResult } from "@tanstack/react-query";
import type { ComponentProps } from "react";
import { useT } from "../prefs/translate";
import { ErrorAlert } from "./error-alert";
import { QueryView } from "./query-view";

type GrowingViewProps<Row> = Omit<ComponentProps<typeof QueryView<Row[]>>, "query"> & {
  /** Of `growingQuery`. */
  query: UseInfiniteQueryResult<Row[]>;
  moreLabel?: string;
};

/** A list with a button for its next page. What has been read stays when more cannot be had. */
export function GrowingView<Row>({ query, moreLabel, ...view }: GrowingViewProps<Row>) {
  const t = useT();
  const { data, error, refetch, hasNextPage, isFetchingNextPage, isFetchNextPageError } = query;
  return (
    <Stack>
      <QueryView query={{ data, error, refetch, isError: query.isError && !isFetchNextPageError }} {...view} />
      {isFetchNextPageError && <ErrorAlert error={error} />}
      {hasNextPage && (
        <Button
          variant="default"
          style={{ alignSelf: "center" }}
          loading={isFetchingNextPage}
          onClick={() => void query.fetchNextPage()}
        >
          {moreLabel ?? t("employees.more")}
        </Button>
      )}
    </Stack>
  );
}
