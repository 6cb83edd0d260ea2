import { Button } from "@mantine/core";
import IconAdjustmentsHorizontal from "@tabler/icons-react/icons/IconAdjustmentsHorizontal";
import { memo, useDeferredValue, useId, useState } from "react";
import { useIsPhone } from "../../client/kit/table";
import { Toolbar, ToolbarFilter } from "../../client/kit/toolbar";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { OrgNames } from "../org-data";
import classes from "./directory.module.css";
import type { Choices } from "./directory-data";

type FiltersProps = { chosen: Choices; onChoose: (chosen: Choices) => void; names: OrgNames };
type DirectoryBarProps = FiltersProps & { search: string; onSearch: (search: string) => void };

/** The search, and beside it the filters; on a phone they wait behind a button that counts them. */
export function DirectoryBar({ search, onSearch, ...choices }: DirectoryBarProps) {
  const t = useT();
  const { number } = useFormat();
  const isPhone = useIsPhone();
  const [isOpen, setOpen] = useState(false);
  const panelId = useId();
  const { branchId, departmentId, status } = choices.chosen;
  const count = [branchId, departmentId, status !== "active"].filter(Boolean).length;
  const filters = <Filters {...choices} isShown={!isPhone || isOpen} />;
  return (
    <>
      <Toolbar
        search={{
          value: search,
          onChange: onSearch,
          label: t("employees.search"),
          placeholder: t("employees.searchPlaceholder"),
        }}
        filters={
          isPhone ? (
            <Button
              variant="default"
              leftSection={<IconAdjustmentsHorizontal size={18} />}
              rightSection={count > 0 && <span className={classes.count}>{number(count)}</span>}
              aria-expanded={isOpen}
              aria-controls={panelId}
              onClick={() => setOpen(!isOpen)}
            >
              {t("employees.list.filter")}
            </Button>
          ) : (
            filters
          )
        }
      />
      {isPhone && (
        <div id={panelId} className={classes.panel} hidden={!isOpen}>
          {filters}
        </div>
      )}
    </>
  );
}

/** Not drawn again with each letter that is typed: a company may have hundreds of departments. */
const Filters = memo(function Filters({ chosen, onChoose, names, isShown }: FiltersProps & { isShown: boolean }) {
  const t = useT();
  const hasOptions = useDeferredValue(isShown, false); // a press shows the fields first
  const offered = (options: OrgNames["options"]["branches"], choice: string) =>
    hasOptions ? options : options.filter(({ value }) => value === choice);
  return (
    <>
      <ToolbarFilter
        label={t("employees.fields.branchId")}
        allLabel={t("employees.list.allBranches")}
        options={offered(names.options.branches, chosen.branchId)}
        value={chosen.branchId}
        onChange={(branchId) => onChoose({ ...chosen, branchId })}
      />
      <ToolbarFilter
        label={t("employees.fields.departmentId")}
        allLabel={t("employees.list.allDepartments")}
        options={offered(names.options.departments, chosen.departmentId)}
        value={chosen.departmentId}
        onChange={(departmentId) => onChoose({ ...chosen, departmentId })}
      />
      <ToolbarFilter
        label={t("employees.filters.status")}
        allLabel={false}
        options={(["active", "archived", ""] as const).map((value) => ({
          value,
          label: t(`employees.filters.${value || "all"}`),
        }))}
        value={chosen.status}
        onChange={(status) => onChoose({ ...chosen, status })}
      />
    </>
  );
});
