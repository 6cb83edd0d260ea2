import { NativeSelect } from "@mantine/core";
import { useInfiniteQuery } from "@tanstack/react-query";
import { GrowingView } from "../client/kit/growing-view";
import { useKept } from "../client/kit/kept";
import { ButtonLink } from "../client/kit/link";
import { useIsOpen } from "../client/kit/open-pages";
import { PageShell } from "../client/kit/page";
import { EmptyState } from "../client/kit/query-view";
import { RowList } from "../client/kit/row-list";
import { useT } from "../client/prefs/translate";
import { type RequestStatus, requestStatuses } from "../contracts/requests";
import { RequestRow } from "./request-parts";
import { myRequestsQuery } from "./requests-data";

const shortcuts = [
  { key: "leave", to: "/leave" },
  { key: "letter", to: "/my-letters" },
  { key: "problem", to: "/my-tickets" },
] as const;

export function MyRequestsPage() {
  const t = useT();
  const isOpen = useIsOpen();
  const [status, setStatus] = useKept<RequestStatus | "">("status", "");
  const requests = useInfiniteQuery(myRequestsQuery(status));
  const statuses = requestStatuses.filter((each) => each !== "draft");
  return (
    <PageShell
      kind="detail"
      title={t("requests.mine.title")}
      description={t("requests.mine.intro")}
      actions={shortcuts
        .filter(({ to }) => isOpen(to))
        .map(({ key, to }, index) => (
          <ButtonLink key={key} to={to} size="sm" variant={index === 0 ? "light" : "default"}>
            {t(`zarneli.quick.${key}`)}
          </ButtonLink>
        ))}
    >
      <NativeSelect
        label={t("requests.mine.filter")}
        maw={260}
        data={[
          { value: "", label: t("requests.mine.all") },
          ...statuses.map((value) => ({ value, label: t(`requests.status.${value}`) })),
        ]}
        value={status}
        onChange={(event) => setStatus(event.currentTarget.value as RequestStatus | "")}
      />
      <GrowingView
        query={requests}
        moreLabel={t("requests.more")}
        isEmpty={(list) => list.length === 0}
        empty={<EmptyState compact title={t("requests.mine.empty")} description={t("requests.mine.emptyHint")} />}
        isKept
      >
        {(list) => (
          <RowList label={t("requests.mine.title")}>
            {list.map((request) => (
              <RequestRow key={request.id} request={request} />
            ))}
          </RowList>
        )}
      </GrowingView>
    </PageShell>
  );
}
