import "./styles-rest";
import {
  type AnyRoute,
  createRootRoute,
  createRoute,
  createRouter,
  type RouteComponent,
  type RouterHistory,
  type StaticDataRouteOption,
  useNavigate,
} from "@tanstack/react-router";
import { keepChoices } from "../client/kit/kept";
import { lazyPage } from "../client/kit/lazy-part";
import { Loading } from "../client/kit/query-view";
import { loadPrefs } from "../client/prefs/prefs";
import { loadTexts } from "../client/prefs/translate";
import { LoginPage } from "./login-page";
import { NotFoundPage } from "./not-found-page";
import { RouteErrorPage } from "./route-error-page";

const root = createRootRoute();

const signIn = createRoute({ getParentRoute: () => root, path: "/login", component: SignIn });

function SignIn() {
  const navigate = useNavigate();
  return <LoginPage onSignedIn={() => void navigate({ to: "/", replace: true })} />;
}

const frame = createRoute({
  getParentRoute: () => root,
  id: "app",
  loader: () => void loadTexts(loadPrefs().language), // beside the frame's code, not after it
  component: lazyPage(() => import("./frame"), "Frame"),
});

// A createRoute written straight into the tree would silently leave every link unchecked: pages are made by these alone.
const pagesIn =
  <Parent extends AnyRoute>(parent: Parent) =>
  <const Path extends string, Name extends string>(
    path: Path,
    load: () => Promise<Record<Name, RouteComponent>>,
    name: Name,
    staticData?: StaticDataRouteOption,
  ) =>
    createRoute({
      getParentRoute: () => parent,
      path,
      component: lazyPage(load, name) as unknown as RouteComponent,
      staticData,
    });

/** The place of a page that is still to be built: links to it are checked, and menus leave it out. */
const placesIn =
  <Parent extends AnyRoute>(parent: Parent) =>
  <const Path extends string>(path: Path) =>
    createRoute({ getParentRoute: () => parent, path, component: NotFoundPage, staticData: { isPlace: true } });

const page = pagesIn(frame);
const publicPage = pagesIn(root);
const later = placesIn(frame);
const laterPublic = placesIn(root);

/** A stretch of the table below; the tuple keeps each path's own type, so that links are checked. */
const stretch = <const Pages extends AnyRoute[]>(...pages: Pages) => pages;

const employees = stretch(
  page("/org", () => import("../employees/organisation/org-page"), "OrgPage"),
  page("/org/chart", () => import("../employees/organisation/org-chart-page"), "OrgChartPage"),
  page("/employees", () => import("../employees/directory/employees-page"), "EmployeesPage"),
  page("/employees/$employeeId", () => import("../employees/file/employee-page"), "EmployeePage"),
  page("/employees/import", () => import("../employees/import/import-page"), "ImportPage"),
  page("/activity", () => import("../employees/history/activity-page"), "ActivityPage"),
  page("/me", () => import("../employees/my-file/my-file-page"), "MyFilePage"),
  page("/custody", () => import("../employees/custody/custody-catalog-page"), "CustodyCatalogPage"),
);

const attendance = stretch(
  page("/my-attendance", () => import("../attendance/mine/my-attendance-page"), "MyAttendancePage"),
  page("/attendance", () => import("../attendance/team/team-today-page"), "TeamTodayPage"),
  page("/attendance/exceptions", () => import("../attendance/team/exceptions-page"), "ExceptionsPage"),
  page("/attendance/requests", () => import("../attendance/team/requests-page"), "RequestsPage"),
  page("/attendance/month", () => import("../attendance/team/month-page"), "MonthPage"),

  page("/attendance-settings", () => import("../attendance/settings/settings-page"), "AttendanceSettingsPage"),
  page("/roster", () => import("../attendance/roster/roster-page"), "RosterPage"),
  page("/devices", () => import("../attendance/devices/devices-page"), "DevicesPage"),

  page("/leave", () => import("../attendance/my-leave-page"), "MyLeavePage"),
  page("/leave/approvals", () => import("../attendance/leave-approvals-page"), "LeaveApprovalsPage"),
  page("/leave/setup", () => import("../attendance/leave-setup/leave-setup-page"), "LeaveSetupPage"),
);

const payroll = stretch(
  page("/payroll", () => import("../payroll/runs/runs-page"), "RunsPage"),
  page("/payroll/$runId", () => import("../payroll/runs/run-page"), "RunPage"),
  page(
    "/payroll/$runId/payslips/$employeeId",
    () => import("../payroll/payslips/employee-payslip-page"),
    "EmployeePayslipPage",
  ),
  page("/payslips", () => import("../payroll/payslips/my-payslips-page"), "MyPayslipsPage"),
  page("/payslips/$runId", () => import("../payroll/payslips/my-payslip-page"), "MyPayslipPage"),

  page("/payroll/entries", () => import("../payroll/inputs/entries-page"), "EntriesPage"),
  page("/payroll/advances", () => import("../payroll/inputs/advances-page"), "AdvancesPage"),
  page("/payroll/rates", () => import("../payroll/inputs/rates-page"), "RatesPage"),
  page("/payroll/retro", () => import("../payroll/inputs/retro-page"), "RetroPage"),

  later("/payroll/templates"),
  later("/payroll/letterhead"),
  later("/payment-transitions"),
);

const inbox = page("/inbox", () => import("../requests/inbox/inbox-page"), "InboxPage");
const requests = stretch(
  inbox.addChildren([pagesIn(inbox)("/$workItemId", () => import("../requests/inbox/work-item-page"), "WorkItemPage")]),
  page("/me/requests", () => import("../requests/my-requests-page"), "MyRequestsPage"),
  page("/me/requests/$requestId", () => import("../requests/request/request-page"), "MyRequestPage"),
  page("/requests/$requestId", () => import("../requests/request/request-page"), "RequestPage"),

  page("/me/notifications", () => import("../requests/notifications/notifications-page"), "NotificationsPage"),
  page(
    "/me/notifications/preferences",
    () => import("../requests/notifications/notification-preferences-page"),
    "NotificationPreferencesPage",
  ),
  page("/announcements", () => import("../requests/announcements/announcements-page"), "AnnouncementsPage"),
  page(
    "/announcements/$announcementId",
    () => import("../requests/announcements/announcement-page"),
    "AnnouncementPage",
  ),
  page("/me/announcements", () => import("../requests/announcements/my-announcements-page"), "MyAnnouncementsPage"),
  page(
    "/me/announcements/$announcementId",
    () => import("../requests/announcements/my-announcement-page"),
    "MyAnnouncementPage",
  ),

  page("/my-letters", () => import("../requests/letters/my-letters-page"), "MyLettersPage"),
  page("/letters", () => import("../requests/letters/letters-page"), "LettersPage"),
  page("/letters/types", () => import("../requests/letters/letter-types-page"), "LetterTypesPage"),

  page("/my-missions", () => import("../requests/missions/my-missions-page"), "MyMissionsPage"),
  page("/missions", () => import("../requests/missions/missions-page"), "MissionsPage"),
  page("/my-tickets", () => import("../requests/tickets/my-tickets-page"), "MyTicketsPage"),
  page("/tickets", () => import("../requests/tickets/tickets-desk-page"), "TicketsDeskPage"),
  page("/expiry-alerts", () => import("../requests/expiry/expiry-alerts-page"), "ExpiryAlertsPage"),
  page("/expiry-alerts/$expiryAlertId", () => import("../requests/expiry/expiry-alert-page"), "ExpiryAlertPage"),

  later("/discipline"),
  later("/my-discipline"),
  later("/offboarding"),
  later("/offboarding/$terminationId"),
  later("/my-exit"),
);

const recruitment = stretch(
  later("/recruitment"),
  later("/recruitment/vacancies/$vacancyId"),
  later("/recruitment/applications/$applicationId"),

  later("/recruitment/candidates"),
  later("/recruitment/candidates/$candidateId"),
  later("/recruitment/templates"),
  later("/recruitment/onboarding"),
  later("/me/vacancies"),
);

const admin = stretch(
  page("/settings", () => import("../admin/settings-page"), "SettingsPage"),
  later("/settings/vessa"),
  later("/settings/system"),

  page("/admin/users", () => import("../admin/users/users-page"), "UsersPage"),
  page("/admin/users/$userId", () => import("../admin/users/user-page"), "UserPage"),
  page("/admin/roles", () => import("../admin/users/roles-page"), "RolesPage"),
  later("/admin/approval-flows"),
  page("/admin/audit-log", () => import("../admin/audit-page"), "AuditPage"),

  later("/zarnel-support"),
  later("/zarnel-support/$ticketId"),
  page("/zarnel-billing", () => import("../admin/billing/invoices-page"), "ZarnelInvoicesPage"),

  later("/recipes"),
  later("/reports"),
  later("/reports/exports"),
  later("/reports/$kind"),
);

const routeTree = root.addChildren([
  signIn,
  publicPage("/punch", () => import("../attendance/punch/punch-page"), "PunchPage"),
  publicPage("/station", () => import("../attendance/station/station-page"), "StationPage"),
  publicPage("/verify/$token", () => import("./verify-page"), "VerifyPage"),
  laterPublic("/apply/$token"),
  laterPublic("/offer/$token"),
  publicPage("/internal-handoff", () => import("./handoff-page"), "InternalHandoffPage"),
  frame.addChildren([
    page("/", () => import("./home/home-page"), "HomePage"),
    page("/zarneli", () => import("./zarneli-page"), "ZarneliPage"),
    ...employees,
    ...attendance,
    ...payroll,
    ...requests,
    ...recruitment,
    ...admin,
  ]),
]);

const Waiting = () => <Loading variant="page" />;

export function createAppRouter(history?: RouterHistory) {
  const router = createRouter({
    routeTree,
    history,
    defaultPreload: "intent",
    scrollRestoration: true, // who comes back to a long list finds the place again
    // On a slow line a page takes seconds to arrive: the press is answered at once.
    defaultPendingComponent: Waiting,
    defaultPendingMs: 150,
    defaultPendingMinMs: 0,
    defaultErrorComponent: RouteErrorPage,
    defaultNotFoundComponent: NotFoundPage,
  });
  keepChoices(router);
  return router;
}

declare module "@tanstack/react-router" {
  interface Register {
    router: ReturnType<typeof createAppRouter>;
  }
  interface StaticDataRouteOption {
    isPlace?: boolean;
  }
}
