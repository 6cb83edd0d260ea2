import type { Employee } from "../../contracts/employees";
import type { FileAccess } from "../file/file-access";
import type { FileSection } from "../file/sections";
import { StoryAndTimelinePanel } from "../history/story-and-timeline-panel";
import type { OrgNames } from "../org-data";
import { AtAGlanceCard } from "./at-a-glance-card";
import classes from "./overview.module.css";
import { TabGuide } from "./tab-guide";

type EmployeeOverviewProps = {
  employee: Employee;
  access: FileAccess;
  names: OrgNames;
  /** The sections of the other tabs that the user is shown. */
  sections: FileSection[];
};

export const EmployeeOverview = ({ employee, access, names, sections }: EmployeeOverviewProps) => (
  <div className={classes.columns}>
    <div className={classes.side}>
      <AtAGlanceCard employee={employee} access={access} names={names} />
      <TabGuide sections={sections} />
    </div>
    <StoryAndTimelinePanel employeeId={employee.id} names={names} />
  </div>
);
