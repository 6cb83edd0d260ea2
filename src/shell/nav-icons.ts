import IconAdjustmentsHorizontal from "@tabler/icons-react/icons/IconAdjustmentsHorizontal";
import IconBuildingCommunity from "@tabler/icons-react/icons/IconBuildingCommunity";
import IconCalendarPlus from "@tabler/icons-react/icons/IconCalendarPlus";
import IconCalendarTime from "@tabler/icons-react/icons/IconCalendarTime";
import IconCashBanknote from "@tabler/icons-react/icons/IconCashBanknote";
import IconChartBar from "@tabler/icons-react/icons/IconChartBar";
import IconChecklist from "@tabler/icons-react/icons/IconChecklist";
import IconClock from "@tabler/icons-react/icons/IconClock";
import IconClockEdit from "@tabler/icons-react/icons/IconClockEdit";
import IconFileText from "@tabler/icons-react/icons/IconFileText";
import IconHome from "@tabler/icons-react/icons/IconHome";
import IconInbox from "@tabler/icons-react/icons/IconInbox";
import IconLifebuoy from "@tabler/icons-react/icons/IconLifebuoy";
import IconPlaneDeparture from "@tabler/icons-react/icons/IconPlaneDeparture";
import IconShieldLock from "@tabler/icons-react/icons/IconShieldLock";
import IconSpeakerphone from "@tabler/icons-react/icons/IconSpeakerphone";
import IconSun from "@tabler/icons-react/icons/IconSun";
import IconUserCircle from "@tabler/icons-react/icons/IconUserCircle";
import IconUserSearch from "@tabler/icons-react/icons/IconUserSearch";
import IconUsers from "@tabler/icons-react/icons/IconUsers";
import IconUsersGroup from "@tabler/icons-react/icons/IconUsersGroup";

export const navIcons = {
  today: IconSun,
  myRequests: IconChecklist,
  myAttendance: IconCalendarTime,
  myFile: IconUserCircle,
  company: IconBuildingCommunity,
  home: IconHome,
  inbox: IconInbox,
  team: IconUsersGroup,
  employees: IconUsers,
  actions: IconFileText,
  recruitment: IconUserSearch,
  attendanceLeave: IconClock,
  payroll: IconCashBanknote,
  reports: IconChartBar,
  announcements: IconSpeakerphone,
  users: IconShieldLock,
  companySettings: IconAdjustmentsHorizontal,
};

export const shortcutIcons = {
  leave: IconCalendarPlus,
  correction: IconClockEdit,
  letter: IconFileText,
  mission: IconPlaneDeparture,
  question: IconLifebuoy,
};
