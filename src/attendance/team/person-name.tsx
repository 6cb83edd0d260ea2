import { useQuery } from "@tanstack/react-query";
import { useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { employeeQuery } from "../../employees/employees-data";
import { useKnownOrgNames } from "../../employees/org-data";

/** For a cell: whose row it is, as the chart or what the page has looked up beside it says. */
export const PersonName = ({ id }: { id: string }) => useKnownOrgNames().person(id) ?? <LookedUpName id={id} />;

function LookedUpName({ id }: { id: string }) {
  const t = useT();
  const nameOf = useLocalizedName();
  const { data: employee } = useQuery({ ...employeeQuery(id), enabled: false });
  return (employee && nameOf(employee)) || t("attendance.someone");
}
