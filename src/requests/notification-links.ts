/** Where the server's own paths are found in this client. */
const routes: [RegExp, string][] = [
  [/^\/me\/leave(\/.*)?$/, "/leave"],
  [/^\/leave-requests\/.+$/, "/leave/approvals"],
  [/^\/me\/attendance$/, "/my-attendance"],
  [/^\/me\/payslips$/, "/payslips"],
  [/^\/me\/roster$/, "/roster"],
  [/^\/me\/(custody|documents|job-description)$/, "/me"],
  [/^\/payroll-runs\/(.+)$/, "/payroll/$1"],
  [/^\/employees\/import\/.+$/, "/employees/import"],
  [/^\/devices\/.+$/, "/devices"],
  [/^\/inbox\?.*$/, "/inbox"],
  [/^\/team-absences$/, "/attendance"],
  [/^\/settings\/(payroll|internal-access)$/, "/settings"],
];

export function notificationLinkRoute(link: string) {
  const [pattern, route = ""] = routes.find(([path]) => path.test(link)) ?? [];
  return pattern ? link.replace(pattern, route) : link;
}
