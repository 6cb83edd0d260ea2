import { SegmentedControl, Stack, Text } from "@mantine/core";
import IconArchive from "@tabler/icons-react/icons/IconArchive";
import IconPencil from "@tabler/icons-react/icons/IconPencil";
import IconPlus from "@tabler/icons-react/icons/IconPlus";
import { useQuery } from "@tanstack/react-query";
import { useState } from "react";
import { RowActions } from "../../client/kit/actions-menu";
import { lazyDialog, usePreload } from "../../client/kit/lazy-dialog";
import { Section } from "../../client/kit/page";
import { EmptyState, QueryView } from "../../client/kit/query-view";
import { RowList, RowListItem } from "../../client/kit/row-list";
import { StatusBadge } from "../../client/kit/status-badge";
import { type Column, DataTable } from "../../client/kit/table";
import { Toolbar } from "../../client/kit/toolbar";
import { localIsoDate } from "../../client/prefs/days";
import { factLine, useFormat, useLocalizedName } from "../../client/prefs/format";
import { usePrefs } from "../../client/prefs/prefs";
import { useT } from "../../client/prefs/translate";
import type { Holiday, HolidaySuggestion } from "../../contracts/holidays";
import { type OrgNames, useKnownOrgNames } from "../../employees/org-data";
import { archiveHoliday, holidaySuggestionsQuery, holidaysQuery } from "../leave-setup-data";
import type { SetupTabProps } from "./leave-types-tab";

const HolidayDialog = lazyDialog(() => import("./holiday-dialog"), "HolidayDialog");
const LeaveArchiveDialog = lazyDialog(() => import("./leave-archive-dialog"), "LeaveArchiveDialog");

const columns: Column<Holiday>[] = [
  {
    key: "name",
    header: "leave.holidays.columns.name",
    cell: (holiday, { nameOf }) => nameOf(holiday),
    phone: "title",
  },
  {
    key: "when",
    header: "leave.holidays.columns.when",
    cell: ({ startDate, endDate }, { range }) => range(startDate, endDate),
  },
  { key: "where", header: "leave.holidays.columns.where", cell: ({ branchIds }) => <Branches ids={branchIds} /> },
];

function Branches({ ids }: { ids: string[] }) {
  const t = useT();
  const { branch } = useKnownOrgNames();
  return ids.length > 0 ? ids.flatMap((id) => branch(id) ?? []).join("، ") : t("leave.holidays.allBranches");
}

/** What the dialog starts from. */
type Start = { holiday: Holiday } | { suggestion: HolidaySuggestion };

/** The public holidays of this year and the next. */
export function HolidaysTab({ names, adding, onAdding }: SetupTabProps & { names: OrgNames }) {
  const t = useT();
  const nameOf = useLocalizedName();
  const { digits } = useFormat();
  const [thisYear] = useState(() => Number(localIsoDate().slice(0, 4)));
  const [year, setYear] = useState(thisYear);
  const holidays = useQuery(holidaysQuery(year));
  const [start, open] = useState<Start | null>(null);
  const [archived, archive] = useState<Holiday | null>(null);
  usePreload(HolidayDialog, holidays.isFetched);
  const edit = (holiday: Holiday) => open({ holiday });
  const close = () => {
    open(null);
    onAdding(false);
  };
  return (
    <Stack gap="lg">
      <Section title={t("leave.holidays.title")}>
        <Toolbar
          filters={
            <SegmentedControl
              aria-label={t("leave.holidays.year")}
              data={[thisYear, thisYear + 1].map((each) => ({ value: String(each), label: digits(String(each)) }))}
              value={String(year)}
              onChange={(chosen) => setYear(Number(chosen))}
            />
          }
          count={holidays.data?.length}
        />
        <QueryView
          query={holidays}
          isKept
          isEmpty={(rows) => rows.length === 0}
          empty={
            <EmptyState compact card title={t("leave.holidays.none")} description={t("leave.holidays.noneHint")} />
          }
        >
          {(rows) => (
            <DataTable
              label={t("leave.holidays.title")}
              rows={rows}
              rowKey={({ id }) => id}
              rowLabel={nameOf}
              columns={columns}
              onRowClick={edit}
              actions={(holiday) => [
                {
                  label: t("leave.types.editShort"),
                  buttonName: t("leave.types.editOf", { name: nameOf(holiday) }),
                  icon: <IconPencil size={16} />,
                  onClick: () => edit(holiday),
                },
                {
                  label: t("leave.holidays.archive"),
                  icon: <IconArchive size={18} />,
                  danger: true,
                  onClick: () => archive(holiday),
                },
              ]}
            />
          )}
        </QueryView>
      </Section>
      <HolidaySuggestions year={year} onPick={(suggestion) => open({ suggestion })} />
      {(adding || start) && <HolidayDialog {...start} names={names} onClose={close} />}
      {archived && (
        <LeaveArchiveDialog
          title={t("leave.holidays.archive")}
          send={() => archiveHoliday(archived)}
          onClose={() => archive(null)}
        >
          {t("leave.holidays.archiveConfirm", { name: nameOf(archived) })}
        </LeaveArchiveDialog>
      )}
    </Stack>
  );
}

type HolidaySuggestionsProps = { year: number; onPick: (suggestion: HolidaySuggestion) => void };

/** What the year brings by law and by the moon. */
function HolidaySuggestions({ year, onPick }: HolidaySuggestionsProps) {
  const t = useT();
  const { language } = usePrefs().prefs;
  const { range } = useFormat();
  const suggestions = useQuery(holidaySuggestionsQuery(year));
  const title = t("leave.holidays.suggestions");
  return (
    <Section title={title} description={t("leave.holidays.suggestionsHint")}>
      <QueryView
        query={suggestions}
        isKept
        isEmpty={(list) => list.length === 0}
        empty={
          <Text size="sm" c="dimmed">
            {t("leave.holidays.noSuggestions")}
          </Text>
        }
      >
        {(list) => (
          <RowList label={title}>
            {list.map((suggestion) => {
              const { code, startDate, endDate, expected, alreadyAdded } = suggestion;
              const name = suggestion.name[language];
              return (
                <RowListItem
                  key={code + startDate}
                  itemLabel={name}
                  title={name}
                  badges={
                    <>
                      {expected && <StatusBadge tone="info">{t("leave.holidays.expected")}</StatusBadge>}
                      {alreadyAdded && <StatusBadge tone="success">{t("leave.holidays.added")}</StatusBadge>}
                    </>
                  }
                  meta={factLine(range(startDate, endDate), expected && t("leave.holidays.expectedHint"))}
                  actions={
                    !alreadyAdded && (
                      <RowActions
                        actions={[
                          {
                            label: t("leave.holidays.addShort"),
                            buttonName: t("leave.holidays.addOf", { name }),
                            variant: "light",
                            icon: <IconPlus size={16} />,
                            onClick: () => onPick(suggestion),
                          },
                        ]}
                      />
                    )
                  }
                />
              );
            })}
          </RowList>
        )}
      </QueryView>
    </Section>
  );
}
