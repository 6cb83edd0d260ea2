/*
 * Shows an employee's own letters and, above them, the letter requests that have not led to one.
 * The page itself only decides whether the user is an employee and holds the dialog for asking.
 * Two sections below it each run a query of their own, so the requests can appear or vanish
 * without disturbing the table. While a new letter is being made, its query polls, and the row
 * changes without a reload.
 */
import { Button } from "@mantine/core";
import IconFilePlus from "@tabler/icons-react/icons/IconFilePlus";
import { useQuery } from "@tanstack/react-query";
import { useState } from "react";
import { DownloadError } from "../../client/kit/file-download-button";
import { lazyDialog, usePreload } from "../../client/kit/lazy-dialog";
import { PageShell, Section } from "../../client/kit/page";
import { EmptyState, QueryView } from "../../client/kit/query-view";
import { RowList, RowListItem } from "../../client/kit/row-list";
import { type Column, DataTable } from "../../client/kit/table";
import { LtrText } from "../../client/kit/values";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { useMe } from "../../client/session/session-data";
import type { Letter } from "../../contracts/letters";
import { MyFileTabs } from "../my-pages-tabs";
import { RequestLineStatusBadge } from "../request-parts";
import { LetterStatusBadges, LetterTypeName, useDownloadAction } from "./letter-parts";
import { myLetterRequestsQuery, myLettersQuery, useLetterTypes } from "./letters-data";

/**
 * Split from the page's code; MyLetters fetches it ahead once the list has had its turn.
 */
const LetterRequestDialog = lazyDialog(() => import("./letter-request-dialog"), "LetterRequestDialog");

/**
 * No column for the person, unlike in HR's register, since the letters all belong to the user.
 */
const columns: Column<Letter>[] = [
  {
    key: "type",
    header: "myPages.letters.type",
    cell: ({ letterTypeId }) => <LetterTypeName id={letterTypeId} />,
    phone: "title",
  },
  {
    key: "status",
    header: "myPages.letters.status",
    cell: (letter) => <LetterStatusBadges {...letter} />,
    phone: "badge",
  },
  {
    key: "reference",
    header: "myPages.letters.reference",
    cell: ({ referenceNo }) => <LtrText>{referenceNo}</LtrText>,
  },
  { key: "issuedOn", header: "myPages.letters.issuedOn", cell: ({ issuedOn }, { date }) => date(issuedOn) },
];

/** The official letters that the employee has, and those still asked for. */
export function MyLettersPage() {
  const t = useT();
  const me = useMe();
  // Closing takes the dialog off the page altogether, so whatever it held in its state is gone at
  // the next opening.
  const [isAsking, setAsking] = useState(false);
  // The hooks above must run at every render, so this cannot move up.
  if (!me) return null;
  // An account need not belong to an employee. Without one there is no button, and as the two
  // sections are not rendered, their queries never start.
  const isEmployee = me.user.employeeId !== null;
  return (
    <PageShell
      kind="detail"
      title={t("nav.items.myFile")}
      description={t("letters.mine.intro")}
      primaryAction={
        isEmployee && (
          <Button leftSection={<IconFilePlus size={18} />} onClick={() => setAsking(true)}>
            {t("letters.request.button")}
          </Button>
        )
      }
    >
      <MyFileTabs />
      {isEmployee ? (
        <>
          <LetterWaitingRequests />
          <MyLetters />
        </>
      ) : (
        <EmptyState card title={t("letters.mine.noEmployee")} />
      )}
      {isAsking && <LetterRequestDialog forHr={false} onClose={() => setAsking(false)} />}
    </PageShell>
  );
}

function LetterWaitingRequests() {
  const t = useT();
  const { date } = useFormat();
  // The empty default makes loading and failure look like having no requests: the section is
  // simply left out, and the letters below still show.
  const { data: waiting = [] } = useQuery(myLetterRequestsQuery);
  if (waiting.length === 0) return null;
  // A request without a submission time gets no "sent on" line. The link leads to the request
  // itself, where its course can be followed.
  return (
    <Section title={t("letters.mine.requests")} more={{ to: "/me/requests", label: t("myPages.allRequests") }}>
      <RowList label={t("letters.mine.requests")}>
        {waiting.map(({ id, refNo, status, submittedAt }) => (
          <RowListItem
            key={id}
            itemLabel={refNo}
            title={<LtrText>{refNo}</LtrText>}
            badges={<RequestLineStatusBadge status={status} />}
            meta={submittedAt && t("letters.mine.sentOn", { date: date(submittedAt) })}
            link={{ to: "/me/requests/$requestId", params: { requestId: id } }}
          />
        ))}
      </RowList>
    </Section>
  );
}

function MyLetters() {
  const t = useT();
  // Comes sorted by date of issue, latest first, so the table needs no order of its own.
  const letters = useQuery(myLettersQuery);
  useLetterTypes(true); // they name the rows
  // One download command serves all rows, which is why its error is shown once above the table and
  // not in a row.
  const { download, action } = useDownloadAction(true);
  // Fetched also covers a failed load, so the dialog is made ready even when the list could not be
  // shown.
  usePreload(LetterRequestDialog, letters.isFetched);
  // Only a valid letter can be downloaded here; for any other the entry is false and no action
  // appears. HR's register is wider: it also offers the file of a revoked letter, as long as there
  // is one.
  return (
    <Section title={t("letters.mine.list")}>
      <DownloadError download={download} />
      <QueryView
        query={letters}
        isKept
        isEmpty={(list) => list.length === 0}
        empty={<EmptyState compact card title={t("letters.mine.none")} description={t("letters.mine.noneHint")} />}
      >
        {(list) => (
          <DataTable
            label={t("letters.mine.list")}
            rows={list}
            rowKey={({ id }) => id}
            rowLabel={({ referenceNo }) => referenceNo}
            columns={columns}
            actions={(letter) => [letter.status === "valid" && action(letter)]}
          />
        )}
      </QueryView>
    </Section>
  );
}
