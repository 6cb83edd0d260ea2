/*
 * Shows the register of issued letters, with search, a status filter, downloads and the moves a
 * letter allows. The page checks permissions and holds the dialog for issuing; the register below
 * it loads the letters and holds the detail and move dialogs. The status is filtered by the server
 * through the query, the search text in the browser over what was loaded. Table rows and the
 * detail dialog take their actions from the same function, so both offer the same moves.
 */
import { Button } from "@mantine/core";
import IconBan from "@tabler/icons-react/icons/IconBan";
import IconFilePlus from "@tabler/icons-react/icons/IconFilePlus";
import IconHandGrab from "@tabler/icons-react/icons/IconHandGrab";
import IconRefresh from "@tabler/icons-react/icons/IconRefresh";
import IconRosetteDiscountCheck from "@tabler/icons-react/icons/IconRosetteDiscountCheck";
import IconSettings from "@tabler/icons-react/icons/IconSettings";
import { useQuery } from "@tanstack/react-query";
import { useDeferredValue, useState } from "react";
import type { RowAction } from "../../client/kit/actions-menu";
import { DownloadError } from "../../client/kit/file-download-button";
import { lazyDialog, usePreload } from "../../client/kit/lazy-dialog";
import { EmptyState, QueryView } from "../../client/kit/query-view";
import { type Column, DataTable } from "../../client/kit/table";
import { Toolbar, ToolbarFilter } from "../../client/kit/toolbar";
import { LtrText } from "../../client/kit/values";
import { useT } from "../../client/prefs/translate";
import { hasPermission, useMe } from "../../client/session/session-data";
import { type Letter, letterStatuses } from "../../contracts/letters";
import type { Me } from "../../contracts/me";
import { useKnownOrgNames, useOrgNames } from "../../employees/org-data";
import { ActionsHubFrame } from "../actions-hub";
import { LetterStatusBadges, LetterTypeName, useDownloadAction } from "./letter-parts";
import { type LetterMove, lettersQuery, useLetterTypes } from "./letters-data";

/**
 * Loaded only when first needed, which keeps the dialogs out of the page's own code. The register
 * fetches this one ahead for those who may issue.
 */
const LetterRequestDialog = lazyDialog(() => import("./letter-request-dialog"), "LetterRequestDialog");
const LetterDetailDialog = lazyDialog(() => import("./letter-dialogs"), "LetterDetailDialog");
const LetterMoveDialog = lazyDialog(() => import("./letter-dialogs"), "LetterMoveDialog");

const columns: Column<Letter>[] = [
  {
    key: "employee",
    header: "letters.hr.columns.employee",
    cell: ({ employeeId }) => <PersonName id={employeeId} />,
    phone: "title",
  },
  {
    key: "type",
    header: "letters.hr.columns.type",
    cell: ({ letterTypeId }) => <LetterTypeName id={letterTypeId} />,
    phone: "title",
  },
  {
    key: "ref",
    header: "letters.hr.columns.ref",
    width: 125,
    cell: ({ referenceNo }) => <LtrText>{referenceNo}</LtrText>,
  },
  { key: "issued", header: "letters.hr.columns.issued", cell: ({ issuedOn }, { date }) => date(issuedOn) },
  {
    key: "status",
    header: "letters.hr.columns.status",
    cell: (letter) => <LetterStatusBadges {...letter} />,
    phone: "badge",
  },
];
/**
 * A component rather than a plain call in the cell, because it uses a hook. The dash stands in
 * while the name is not known.
 */
const PersonName = ({ id }: { id: string }) => useKnownOrgNames().person(id) ?? "—";

/**
 * Keyed by move: a new LetterMove needs an icon here too, as actionsOf looks it up by name.
 */
const moveIcons = {
  render: <IconRefresh size={18} />,
  "stamped-ready": <IconRosetteDiscountCheck size={18} />,
  "handed-over": <IconHandGrab size={18} />,
  revoke: <IconBan size={18} />,
};

/** What can be done with an issued letter as it stands. */
function movesOf({ status, stampedStatus }: Letter): LetterMove[] {
  // Only another attempt at the file is offered here; even revoking has to wait until the letter
  // has left this status.
  if (status === "rendering") return ["render"];
  if (status === "revoked") return [];
  const next = { requested: "stamped-ready", ready: "handed-over" } as const;
  // A letter whose stamped copy is "requested" gets stamped-ready and revoke, one that is "ready"
  // gets handed-over and revoke. Any other stamped status leaves revoke alone.
  return [...(stampedStatus in next ? [next[stampedStatus as keyof typeof next]] : []), "revoke"];
}

/** Every letter that the company has issued. */
export function LettersPage() {
  const t = useT();
  const me = useMe();
  const [isIssuing, setIssuing] = useState(false);
  // Stays below the hooks, which must run in the same order at every render. The register can then
  // rely on having a user.
  if (!me) return null;
  // Decides on the button, the preloading and the moves in the register. Downloading does not
  // depend on it.
  const canIssue = hasPermission(me, "letter.issue");
  return (
    <ActionsHubFrame
      description={t("letters.hr.intro")}
      moreActions={[
        hasPermission(me, "letterType.manage") && {
          to: "/letters/types",
          label: t("letters.types.nav"),
          icon: <IconSettings size={18} />,
        },
      ]}
      primaryAction={
        canIssue && (
          <Button leftSection={<IconFilePlus size={18} />} onClick={() => setIssuing(true)}>
            {t("letters.issue.button")}
          </Button>
        )
      }
    >
      <LetterRegister me={me} canIssue={canIssue} />
      {isIssuing && <LetterRequestDialog forHr onClose={() => setIssuing(false)} />}
    </ActionsHubFrame>
  );
}

function LetterRegister({ me, canIssue }: { me: Me; canIssue: boolean }) {
  const t = useT();
  const names = useOrgNames(me);
  useLetterTypes(true); // they name the rows
  const [search, setSearch] = useState("");
  const [status, setStatus] = useState<Letter["status"] | "">("");
  // Each status has its own cache entry, so choosing another one starts a query of its own.
  const letters = useQuery(lettersQuery(status));
  // Only the id is kept, so the open dialog follows the letter through refetches.
  const [openId, open] = useState<string | null>(null);
  // Here the letter itself is kept, as it was when the move was chosen, and its version is the one
  // sent with the move.
  const [asked, ask] = useState<{ letter: Letter; move: LetterMove } | null>(null);
  const { download, action: downloadAction } = useDownloadAction(false);
  // Waits for the letters so that the dialog's code does not compete with the list for the first
  // load.
  usePreload(LetterRequestDialog, canIssue && letters.isFetched);

  // Deferred, so typing stays quick while a long list is filtered. An empty search matches every
  // row, since every text includes the empty one.
  const wanted = useDeferredValue(search).trim().toLowerCase();
  // Typing " lt-0 " looks for "lt-0" in the reference number and the name, whatever their case.
  // Before the first load this is undefined, not an empty list, so loading is not mistaken for "no
  // letters".
  const found = letters.data?.filter(({ referenceNo, employeeId }) =>
    [referenceNo, names.person(employeeId) ?? ""].some((text) => text.toLowerCase().includes(wanted)),
  );
  const actionsOf = (letter: Letter): RowAction[] => [
    ...(letter.status !== "rendering" && letter.fileId ? [downloadAction(letter)] : []),
    ...(canIssue ? movesOf(letter) : []).map((move) => ({
      label: t(`letters.moves.${move}`),
      icon: moveIcons[move],
      danger: move === "revoke",
      // Closes the detail dialog first, so that the move dialog does not open on top of it.
      onClick: () => {
        open(null);
        ask({ letter, move });
      },
    })),
  ];
  // Searched in the loaded letters, not in the found ones, so a changed search does not close the
  // dialog. If a refetch no longer brings the letter, for example because its status left the
  // filter, the dialog closes.
  const opened = letters.data?.find(({ id }) => id === openId);
  const nothing = wanted
    ? { title: t("letters.hr.noMatch"), description: t("letters.hr.noMatchHint") }
    : { title: t("letters.hr.none"), description: t("letters.hr.noneHint") };
  // QueryView gets the query with its data swapped for the found rows: loading and failure come
  // from the query, while emptiness is judged after the search.
  return (
    <>
      <Toolbar
        search={{ value: search, onChange: setSearch, placeholder: t("letters.hr.search") }}
        filters={
          <ToolbarFilter
            label={t("letters.hr.filterStatus")}
            allLabel={t("letters.hr.allStatuses")}
            value={status}
            onChange={setStatus}
            options={letterStatuses.map((value) => ({ value, label: t(`letters.status.${value}`) }))}
          />
        }
        count={found?.length}
      />
      <DownloadError download={download} />
      <QueryView
        query={{ ...letters, data: found }}
        isKept
        isEmpty={(rows) => rows.length === 0}
        empty={<EmptyState compact card {...nothing} />}
      >
        {(rows) => (
          <DataTable
            label={t("letters.hr.list")}
            rows={rows}
            rowKey={({ id }) => id}
            rowLabel={({ referenceNo }) => referenceNo}
            columns={columns}
            onRowClick={({ id }) => open(id)}
            actions={actionsOf}
          />
        )}
      </QueryView>
      {opened && (
        <LetterDetailDialog
          letter={opened}
          person={names.person(opened.employeeId)}
          actions={actionsOf(opened)}
          onClose={() => open(null)}
        />
      )}
      {asked && <LetterMoveDialog {...asked} onClose={() => ask(null)} />}
    </>
  );
}
