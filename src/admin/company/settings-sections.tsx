/*
 * Decides which settings sections a user sees and what stands in each of them. Permissions, the
 * pages that are open and the kind of tenant are turned into links and editors, where whatever is
 * not allowed becomes `false`. Each section drops its false entries, and at the end the sections
 * left with neither links nor editors are dropped as well. The result keeps the order written
 * here, which is also the order of the list in the hub.
 */
import IconBell from "@tabler/icons-react/icons/IconBell";
import IconBuilding from "@tabler/icons-react/icons/IconBuilding";
import IconCalendar from "@tabler/icons-react/icons/IconCalendar";
import IconCash from "@tabler/icons-react/icons/IconCash";
import IconClock from "@tabler/icons-react/icons/IconClock";
import IconHeadset from "@tabler/icons-react/icons/IconHeadset";
import IconHierarchy2 from "@tabler/icons-react/icons/IconHierarchy2";
import IconMessageCircle from "@tabler/icons-react/icons/IconMessageCircle";
import IconRoute from "@tabler/icons-react/icons/IconRoute";
import IconShieldLock from "@tabler/icons-react/icons/IconShieldLock";
import IconUsers from "@tabler/icons-react/icons/IconUsers";
import IconUsersGroup from "@tabler/icons-react/icons/IconUsersGroup";
import type { ReactNode } from "react";
import { attendanceAccess, canOpenAttendanceSettings } from "../../attendance/access";
import type { To } from "../../client/kit/link";
import { useIsOpen } from "../../client/kit/open-pages";
import { useIsCloudTenant, useIsOnPremTenant } from "../../client/session/company-data";
import { useBiometricDevicesEnabled } from "../../client/session/features-data";
import { hasPermission } from "../../client/session/session-data";
import type { Me } from "../../contracts/me";
import type { Permission } from "../../contracts/permissions";
import type { Session } from "../../contracts/session";
import { canReadAnyOrgKind } from "../../employees/access";
import { canUseAnyRecipe } from "../access";
import { ContractTemplatesCard } from "../papers/contract-templates-card";
import { DocumentTypesCard } from "../papers/document-types-card";
import { StaffAccessCard } from "../staff-access/staff-access-card";
import { CompanySettingsGroups } from "./company-settings-groups";
import { ReplyToCard } from "./reply-to-card";
import type { SettingsGroup } from "./settings-form";

/**
 * The source of the section keys: a new section starts with an icon here. Its key also needs a
 * title and a description under `settings.sections`, since the hub builds those translation keys
 * from it.
 */
const icons = {
  identity: IconBuilding,
  structure: IconHierarchy2,
  employees: IconUsers,
  attendance: IconClock,
  leave: IconCalendar,
  payroll: IconCash,
  requests: IconRoute,
  users: IconUsersGroup,
  security: IconShieldLock,
  alerts: IconBell,
  vessa: IconMessageCircle,
  zarnel: IconHeadset,
};
/**
 * Taken from the icons, so that a section without an icon does not compile.
 */
type SectionKey = keyof typeof icons;

/** The settings' pages, each with what opens it. */
type ScreenKey =
  | "letterhead"
  | "org"
  | "import"
  | "recruitmentTemplates"
  | "attendanceSettings"
  | "devices"
  | "leaveSetup"
  | "templates"
  | "flows"
  | "letterTypes"
  | "users"
  | "roles"
  | "audit"
  | "vessa"
  | "recipes"
  | "support"
  | "billing"
  | "system";
/**
 * The key picks the link's texts under `settings.links`; `to` is the page it leads to.
 */
type Screen = { key: ScreenKey; to: To };

/**
 * One section as the hub draws it. The key is also the address hash that opens it, so renaming a
 * key breaks links that point to it.
 */
export type SettingsSection = {
  key: SectionKey;
  icon: typeof IconBell;
  /**
   * Only links that this user may follow: the false ones are gone by the time a section is built.
   */
  links: Screen[];
  /** The editors that stand in the section itself. */
  content: ReactNode[];
};

/** What of the company's settings this user may see, in order. A section with nothing in it is left out. */
export function useSettingsSections(me: Me, session: Session): SettingsSection[] {
  const isOpen = useIsOpen();
  // One of the given permissions is enough. Where two are needed together, as for the document
  // types and contract templates below, `hasPermission` is called for each and joined with `&&`.
  const may = (...permissions: Permission[]) => permissions.some((permission) => hasPermission(me, permission));
  // The permission goes in as an argument instead of standing around the call, because a hook must
  // run in every render. The answer is still joined with the permission for each link below.
  const isCloud = useIsCloudTenant(may("zarnelSupport.use", "zarnelBilling.read"));
  const isOnPrem = useIsOnPremTenant(may("systemOps.read"));

  // Says whether devices are in use at all; the devices link needs this and the permission.
  const hasDevices = useBiometricDevicesEnabled(may("attendanceDevice.read"));

  // Needs both the permission and an open page; otherwise it gives `false`, which `section`
  // filters out.
  const screen = (isAllowed: boolean, key: ScreenKey, to: To) => isAllowed && isOpen(to) && { key, to };
  // Reading the settings shows the groups, and updating them makes the groups editable. The
  // content is an array, so React needs a key: the first name serves, such as "identity" for the
  // identity and documents groups.
  const groups = (...names: SettingsGroup[]) =>
    may("setting.read") && (
      <CompanySettingsGroups key={names[0]} session={session} canEdit={may("setting.update")} groups={names} />
    );
  // Takes links and editors with `false` among them and keeps the real ones. This has to happen
  // before the final filter, which counts what is left: a section whose single link is refused
  // would otherwise count one entry and stay as an empty page.
  const section = (key: SectionKey, links: (Screen | false)[], ...content: ReactNode[]): SettingsSection => ({
    key,
    icon: icons[key],
    links: links.filter((link) => link !== false),
    content: content.filter(Boolean),
  });

  // The first section left here is the one a wide screen opens when the address names none.
  // Someone with `role.read` but not `user.read` still gets "users", with the roles link alone if
  // that page is open. "alerts" has no links, so it stands or falls with its editors.
  return [
    section(
      "identity",
      [screen(may("letterhead.manage"), "letterhead", "/payroll/letterhead")],
      groups("identity", "documents"),
    ),
    section("structure", [screen(canReadAnyOrgKind(me), "org", "/org")]),
    section(
      "employees",
      [
        screen(may("employee.import"), "import", "/employees/import"),
        screen(may("recruitmentTemplate.manage"), "recruitmentTemplates", "/recruitment/templates"),
      ],
      groups("employees"),
      hasPermission(me, "documentType.manage") && hasPermission(me, "employeeDocument.read") && (
        <DocumentTypesCard key="documentTypes" />
      ),
      hasPermission(me, "contractTemplate.manage") && hasPermission(me, "employmentContract.read") && (
        <ContractTemplatesCard key="contractTemplates" />
      ),
    ),
    section("attendance", [
      screen(canOpenAttendanceSettings(attendanceAccess(me)), "attendanceSettings", "/attendance-settings"),
      screen(hasDevices && may("attendanceDevice.read"), "devices", "/devices"),
    ]),
    section("leave", [
      screen(may("leaveType.manage", "holiday.manage", "leaveBalance.adjust"), "leaveSetup", "/leave/setup"),
    ]),
    section(
      "payroll",
      [screen(may("paymentFileTemplate.manage"), "templates", "/payroll/templates")],
      groups("payroll", "payslips"),
    ),
    section("requests", [
      screen(may("approvalFlow.manage"), "flows", "/admin/approval-flows"),
      screen(may("letterType.manage"), "letterTypes", "/letters/types"),
    ]),
    section("users", [
      screen(may("user.read"), "users", "/admin/users"),
      screen(may("role.read"), "roles", "/admin/roles"),
    ]),
    section("security", [screen(may("auditLog.read"), "audit", "/admin/audit-log")], groups("signIn")),
    section(
      "alerts",
      [],
      groups("deadlines"),
      may("setting.read") && <ReplyToCard key="replyTo" session={session} canEdit={may("setting.update")} />,
    ),
    section("vessa", [
      screen(may("vessaSetting.manage", "vessaUsage.read"), "vessa", "/settings/vessa"),
      screen(canUseAnyRecipe(me), "recipes", "/recipes"),
    ]),
    section(
      "zarnel",
      [
        screen(isCloud && may("zarnelSupport.use"), "support", "/zarnel-support"),
        screen(isCloud && may("zarnelBilling.read"), "billing", "/zarnel-billing"),
        screen(isOnPrem && may("systemOps.read"), "system", "/settings/system"),
      ],
      may("internalAccess.grant") && <StaffAccessCard key="staffAccess" />,
    ),
  ].filter(({ links, content }) => links.length + content.length > 0);
}
