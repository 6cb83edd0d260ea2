import type { Employee } from "../../contracts/employees";
import type { Me } from "../../contracts/me";
import type { FileSection } from "../file/sections";
import { StoryAndTimelinePanel } from "../history/story-and-timeline-panel";
import type { OrgNames } from "../org-data";
import { AtAGlanceCard } from "./at-a-glance-card";
import classes from "./overview.module.css";
import { TabGuide } from "./tab-guide";

type EmployeeOverviewProps = {
  employee: Employee;
  me: Me;
  names: OrgNames;
  /** The sections of the other tabs that the user is shown. */
  sections: FileSection[];
};

export const EmployeeOverview = ({ employee, me, names, sections }: EmployeeOverviewProps) => (
  <div className={classes.columns}>
    <div className={classes.side}>
      <AtAGlanceCard employee={employee} me={me} names={names} />
      <TabGuide sections={sections} />
    </div>
    <StoryAndTimelinePanel employeeId={employee.id} names={names} />
  </div>
);
