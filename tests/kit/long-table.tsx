import IconArchive from "@tabler/icons-react/icons/IconArchive";
import { useState } from "react";
import { ReasonDialog } from "../../src/client/kit/reason-fields";
import { DataTable } from "../../src/client/kit/table";
import { useLocalizedName } from "../../src/client/prefs/format";
import { useT } from "../../src/client/prefs/translate";
import { makePeople, type Person } from "./people";
import { commandIn } from "./piece";
import { columns } from "./showing-pieces";

const people = makePeople(1000);

/** As long as a table gets: opening a dialog over it must stay quick. */
export function LongTable() {
  const t = useT();
  const nameOf = useLocalizedName();
  const [archiving, setArchiving] = useState<Person | null>(null);
  return (
    <>
      <DataTable
        label={t("employees.title")}
        rows={people}
        rowKey={({ id }) => id}
        rowLabel={({ code }) => code}
        columns={columns}
        onRowClick={setArchiving}
        actions={(person) => [
          {
            label: t("docSettings.archive"),
            buttonName: `${t("docSettings.archive")}: ${person.code}`,
            onClick: () => setArchiving(person),
          },
          { label: t("docSettings.archive"), icon: <IconArchive size={16} />, danger: true, onClick: () => {} },
        ]}
      />
      {archiving && (
        <ReasonDialog
          action="employees.employee.archived"
          title={nameOf(archiving)}
          submitLabel={t("docSettings.archive")}
          command={commandIn()}
          onSubmit={() => setArchiving(null)}
          onClose={() => setArchiving(null)}
        />
      )}
    </>
  );
}
