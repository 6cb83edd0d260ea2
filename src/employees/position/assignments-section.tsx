import { EmptyState } from "../../client/kit/query-view";
import { useT } from "../../client/prefs/translate";
import type { FileSectionProps } from "../file/sections";

export function AssignmentsSection(_: FileSectionProps) {
  return <EmptyState compact title={useT()("employees.timeline.empty")} />;
}
