import IconAdjustmentsHorizontal from "@tabler/icons-react/icons/IconAdjustmentsHorizontal";
import IconBriefcase from "@tabler/icons-react/icons/IconBriefcase";
import IconBuilding from "@tabler/icons-react/icons/IconBuilding";
import IconBuildingBank from "@tabler/icons-react/icons/IconBuildingBank";
import IconCalendarCheck from "@tabler/icons-react/icons/IconCalendarCheck";
import IconCalendarCog from "@tabler/icons-react/icons/IconCalendarCog";
import IconCalendarEvent from "@tabler/icons-react/icons/IconCalendarEvent";
import IconCalendarTime from "@tabler/icons-react/icons/IconCalendarTime";
import IconCalendarWeek from "@tabler/icons-react/icons/IconCalendarWeek";
import IconCashBanknote from "@tabler/icons-react/icons/IconCashBanknote";
import IconChartBar from "@tabler/icons-react/icons/IconChartBar";
import IconChecklist from "@tabler/icons-react/icons/IconChecklist";
import IconClock from "@tabler/icons-react/icons/IconClock";
import IconDoorExit from "@tabler/icons-react/icons/IconDoorExit";
import IconFileDollar from "@tabler/icons-react/icons/IconFileDollar";
import IconFileSearch from "@tabler/icons-react/icons/IconFileSearch";
import IconFileText from "@tabler/icons-react/icons/IconFileText";
import IconFingerprint from "@tabler/icons-react/icons/IconFingerprint";
import IconGavel from "@tabler/icons-react/icons/IconGavel";
import IconHeadset from "@tabler/icons-react/icons/IconHeadset";
import IconHistory from "@tabler/icons-react/icons/IconHistory";
import IconHourglass from "@tabler/icons-react/icons/IconHourglass";
import IconInbox from "@tabler/icons-react/icons/IconInbox";
import IconLayoutDashboard from "@tabler/icons-react/icons/IconLayoutDashboard";
import IconLifebuoy from "@tabler/icons-react/icons/IconLifebuoy";
import IconMessageCircle from "@tabler/icons-react/icons/IconMessageCircle";
import IconPackage from "@tabler/icons-react/icons/IconPackage";
import IconPlaneDeparture from "@tabler/icons-react/icons/IconPlaneDeparture";
import IconReceipt from "@tabler/icons-react/icons/IconReceipt";
import IconReceipt2 from "@tabler/icons-react/icons/IconReceipt2";
import IconRoute from "@tabler/icons-react/icons/IconRoute";
import IconScale from "@tabler/icons-react/icons/IconScale";
import IconServerCog from "@tabler/icons-react/icons/IconServerCog";
import IconSettings from "@tabler/icons-react/icons/IconSettings";
import IconSignature from "@tabler/icons-react/icons/IconSignature";
import IconSitemap from "@tabler/icons-react/icons/IconSitemap";
import IconSpeakerphone from "@tabler/icons-react/icons/IconSpeakerphone";
import IconUserCircle from "@tabler/icons-react/icons/IconUserCircle";
import IconUserSearch from "@tabler/icons-react/icons/IconUserSearch";
import IconUserShield from "@tabler/icons-react/icons/IconUserShield";
import IconUsers from "@tabler/icons-react/icons/IconUsers";
import IconUsersGroup from "@tabler/icons-react/icons/IconUsersGroup";
import IconWand from "@tabler/icons-react/icons/IconWand";
import { canUseAnyRecipe } from "../../admin/access";
import {
  attendanceAccess,
  attendanceLandingPath,
  canApproveLeave,
  canOpenAttendanceSettings,
  canOpenTeamAttendance,
} from "../../attendance/access";
import type { To } from "../../client/kit/link";
import { useIsOpen } from "../../client/kit/open-pages";
import { useIsCloudTenant, useIsOnPremTenant } from "../../client/session/company-data";
import { useBiometricDevicesEnabled } from "../../client/session/features-data";
import { hasPermission, hasPermissionBeyondSelf, useMe } from "../../client/session/session-data";
import type { Permission } from "../../contracts/permissions";
import { canReadAnyOrgKind, readsCustodyCatalogue } from "../../employees/access";
import type { MessageKey } from "../../messages/keys";

type Row = [isShown: boolean, to: To, label: MessageKey, Icon: typeof IconInbox];

/** Every screen that the user may open. */
export function useAllScreens() {
  const me = useMe();
  const isOpen = useIsOpen();
  const isEmployee = Boolean(me?.user.employeeId);
  const holds = (...names: Permission[]) => names.some((name) => hasPermission(me, name));
  const attendance = attendanceAccess(me);
  const isCloud = useIsCloudTenant(holds("zarnelSupport.use", "zarnelBilling.read"));
  const isOnPrem = useIsOnPremTenant(holds("systemOps.read"));

  const hasDevices = useBiometricDevicesEnabled(holds("attendanceDevice.read"));

  const rows: Row[] = [
    [isEmployee, "/zarneli", "zarneli.nav", IconLayoutDashboard],
    [me !== null, "/inbox", "inbox.nav", IconInbox],
    [isEmployee, "/me/requests", "requests.nav", IconChecklist],
    [holds("announcement.read"), "/announcements", "announcements.nav", IconSpeakerphone],
    [isEmployee && !holds("announcement.read"), "/me/announcements", "announcements.nav", IconSpeakerphone],
    [hasPermissionBeyondSelf(me, "expiryAlert.read"), "/expiry-alerts", "expiryAlerts.title", IconHourglass],
    [isEmployee, "/me", "nav.me", IconUserCircle],
    [attendance.mine, "/my-attendance", "attendance.nav.mine", IconCalendarTime],
    [canOpenTeamAttendance(attendance), attendanceLandingPath(attendance), "attendance.nav.hub", IconClock],
    [holds("roster.read"), "/roster", "roster.nav", IconCalendarWeek],
    [holds("employee.read"), "/employees", "nav.employees", IconUsers],
    [holds("activity.read"), "/activity", "nav.activity", IconHistory],
    [holds("paymentAccount.manage"), "/payment-transitions", "nav.paymentTransitions", IconBuildingBank],
    [readsCustodyCatalogue(me), "/custody", "nav.custody", IconPackage],
    [isEmployee, "/leave", "leave.nav.mine", IconCalendarEvent],
    [canApproveLeave(me), "/leave/approvals", "leave.nav.approvals", IconCalendarCheck],
    [
      holds("leaveType.manage", "holiday.manage", "leaveBalance.adjust"),
      "/leave/setup",
      "leave.nav.setup",
      IconCalendarCog,
    ],
    [holds("payrollRun.read"), "/payroll", "payroll.nav", IconCashBanknote],
    [isEmployee, "/payslips", "payrollOutputs.nav", IconReceipt],
    [holds("attendanceDevice.read") && hasDevices, "/devices", "devices.nav", IconFingerprint],
    [
      holds("disciplinaryAction.propose", "disciplinaryAction.manage", "disciplineRule.manage"),
      "/discipline",
      "discipline.nav",
      IconScale,
    ],
    [holds("termination.manage"), "/offboarding", "offboarding.nav", IconDoorExit],
    [isEmployee && holds("disciplinaryAction.acknowledge"), "/my-discipline", "discipline.me.nav", IconGavel],
    [isEmployee, "/my-exit", "myExit.nav", IconDoorExit],
    [holds("orgChart.read"), "/org/chart", "nav.orgChart", IconSitemap],
    [canReadAnyOrgKind(me), "/org", "nav.org", IconBuilding],
    [
      canOpenAttendanceSettings(attendance),
      "/attendance-settings",
      "attendance.nav.settings",
      IconAdjustmentsHorizontal,
    ],
    [isEmployee, "/my-letters", "letters.nav.mine", IconFileText],
    [holds("letter.read"), "/letters", "letters.nav.hr", IconFileText],
    [isEmployee, "/my-missions", "missions.nav.mine", IconPlaneDeparture],
    [
      holds("request.read") && holds("mission.assign", "approval.decide"),
      "/missions",
      "missions.nav.hr",
      IconPlaneDeparture,
    ],
    [isEmployee, "/my-tickets", "tickets.nav.mine", IconLifebuoy],
    [holds("ticket.handle"), "/tickets", "tickets.nav.desk", IconLifebuoy],
    [isCloud && holds("zarnelSupport.use"), "/zarnel-support", "zarnelSupport.nav", IconHeadset],
    [isCloud && holds("zarnelBilling.read"), "/zarnel-billing", "zarnelBilling.nav", IconReceipt2],
    [holds("report.read", "report.read.payroll", "report.read.executive"), "/reports", "reports.nav", IconChartBar],
    [true, "/settings", "nav.settings", IconSettings],
    [holds("user.read"), "/admin/users", "admin.nav.users", IconUsersGroup],
    [holds("role.read"), "/admin/roles", "admin.nav.roles", IconUserShield],
    [holds("approvalFlow.manage"), "/admin/approval-flows", "admin.nav.flows", IconRoute],
    [holds("auditLog.read"), "/admin/audit-log", "admin.nav.audit", IconFileSearch],
    [
      holds("letterhead.manage") && !holds("payrollRun.read"),
      "/payroll/letterhead",
      "admin.nav.letterhead",
      IconSignature,
    ],
    [
      holds("paymentFileTemplate.manage") && !holds("payrollRun.read"),
      "/payroll/templates",
      "admin.nav.templates",
      IconFileDollar,
    ],
    [canUseAnyRecipe(me), "/recipes", "recipes.nav", IconWand],
    [holds("vessaSetting.manage", "vessaUsage.read"), "/settings/vessa", "vessaChat.nav", IconMessageCircle],
    [
      holds("requisition.create", "vacancy.manage", "candidate.read", "offer.manage", "recruitmentTemplate.manage"),
      "/recruitment",
      "recruitment.nav",
      IconUserSearch,
    ],
    [isEmployee && holds("vacancy.apply", "referral.create"), "/me/vacancies", "recruitment.me.nav", IconBriefcase],
    [isOnPrem, "/settings/system", "system.nav", IconServerCog],
  ];
  return rows.flatMap(([isShown, to, label, Icon]) => (isShown && isOpen(to) ? [{ to, label, Icon }] : []));
}
