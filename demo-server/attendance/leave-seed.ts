import type { Company } from "../company";
import { addDays } from "../core/clock";
import { scan } from "../core/paper";
import { peopleOfThePast } from "../requests/past";
import type { BalanceRow, LeaveRow } from "./leave-ledger";

type Ending =
  | "waits" // for the manager
  | "waitsForHr"
  | "overdrawn" // waits for HR, and is no longer covered by the balance
  | "approved"
  | "rejected"
  | "returned"
  | "withdrawn"
  | "cancelled"
  | "revoked";

/** Who asked, for what, how many days ago, for when (in days from today), for how many working days, and what came of it. */
type Story = [place: number, type: string, filed: number, starts: number, days: number, ending: Ending, note?: string];

const stories: Story[] = [
  // employee@ has one of each.
  [23, "annual", 118, -100, 5, "approved", "سفرة عائلية عالساحل"],
  [23, "annual", 96, -80, 2, "cancelled"],
  [23, "unpaid", 75, -61, 2, "withdrawn"],
  [23, "sick", 47, -47, 3, "approved"],
  [23, "emergency", 32, -29, 1, "rejected"],
  [23, "hourly", 12, -10, 1, "approved", "معاملة بالسجل المدني"],
  [23, "annual", 9, 21, 3, "approved"],
  [23, "hajj", 7, 110, 15, "returned"],
  [23, "annual", 4, 41, 4, "waits", "عرس أخي بحمص"],
  // What manager@ finds in the inbox: due soon, late, with a report, and a week in which many want to be away.
  [24, "annual", 2, 13, 3, "waits"],
  [26, "annual", 14, 12, 5, "waits", "رح سلّم شغلي لعصام قبل ما روح"],
  [27, "emergency", 1, 3, 1, "waits"],
  [28, "hourly", 1, 2, 1, "waits", "موعد عند طبيب الأسنان"],
  [29, "sick", 1, -1, 4, "waits"],
  [30, "annual", 1, 13, 4, "waits"],
  [31, "annual", 3, 14, 2, "waits"],
  [30, "annual", 20, -1, 4, "approved"],
  // For the other managers, and for HR after them.
  [3, "annual", 2, 15, 3, "waits"],
  [16, "annual", 1, 8, 2, "waits"],
  [21, "annual", 14, -1, 5, "approved"],
  [39, "annual", 7, 9, 3, "waits"],
  [11, "annual", 1, 9, 2, "waits"],
  [15, "annual", 6, 10, 1, "waits"],
  [34, "annual", 2, 9, 2, "waits"],
  [40, "annual", 1, 10, 3, "waitsForHr"],
  [41, "annual", 9, 14, 2, "waitsForHr"],
  [42, "annual", 2, 20, 8, "overdrawn"],
  [46, "maternity", 2, 12, 75, "waits"],
  [47, "annual", 1, 16, 2, "waitsForHr"],
  [48, "unpaid", 1, 25, 10, "waitsForHr", "مرافقة والدتي للعلاج"],
  [50, "annual", 60, -40, 6, "revoked"],
  [45, "bereavement", 38, -38, 3, "approved"],
];
const withReport = ["sick", "maternity", "marriage"];

/** A year of leave: what people brought along, took, asked for and were refused. */
export function planLeave(company: Company) {
  const { clock, diary, employees, files, leave, leaveBalances, leaveRequests, leaveTypes } = company;
  const { options, requests, workDays } = company;
  if (options.company === "empty") return;
  const { employee, next, approve } = peopleOfThePast(company);
  const today = clock.today();
  const typeId = (wanted: string) => leaveTypes.find(({ code }) => code === wanted)?.id ?? "";

  const start = `${today.slice(0, 4)}-01-01`;
  company.decide({ leaveTrackingStartsOn: start, teamAbsenceWarnPercent: 30 });
  const write = (employeeId: string, code: BalanceRow["code"], type: string, days: string, effectiveOn: string) =>
    leaveBalances.add({ employeeId, leaveTypeId: typeId(type), code, days, effectiveOn });
  for (const [index, { id, hireDate, status }] of employees.all().slice(0, 130).entries()) {
    if (hireDate >= start || status !== "active") continue;
    write(id, "leave.opening", "annual", String(4 + ((index * 7) % 17) / 2), addDays(start, -1));
    if (index % 5 === 2) write(id, "leave.credited", "compensatory", "1", addDays(today, -20 - index));
  }

  /** The days of a leave that begins about then, and has so many working days. */
  function daysOf(place: number, starts: number, days: number) {
    const person = employees.get(employees.idAt(place));
    const isWorked = (day: string) => !workDays.dayFor(person, day).excluded;
    let startDate = addDays(today, starts);
    while (!isWorked(startDate)) startDate = addDays(startDate, 1);
    let endDate = startDate;
    for (let left = days - 1; left > 0; ) {
      endDate = addDays(endDate, 1);
      if (isWorked(endDate)) left--;
    }
    return { startDate, endDate };
  }

  function end(row: LeaveRow, ending: Ending, place: number) {
    const request = requests.all.get(row.requestId);
    if (ending === "waitsForHr" || ending === "overdrawn") approve(request, "hr");
    if (ending === "overdrawn") write(row.employeeId, "leave.adjusted", "annual", "-25", clock.today());
    if (ending === "rejected") next(request, "reject", { reasonCode: "work_deadline", reason: "جرد آخر الشهر" });
    if (ending === "returned")
      next(next(request), "return", { reasonCode: "missing_document", reason: "ناقص إشعار القبول من مكتب الحج" });
    if (ending === "withdrawn") requests.withdraw(request, employee(place));
    if (ending === "approved" || ending === "cancelled" || ending === "revoked") approve(request);
    const called = leaveRequests.get(row.id);
    if (ending === "cancelled")
      clock.at(clock.after(200_000_000), () => leave.callOff(employee(place), called, "cancelled"));
    if (ending === "revoked")
      clock.at(`${addDays(row.startDate, 2)}T07:00:00Z`, () =>
        leave.callOff(company.somebody("hr"), called, "revoked", { reasonCode: "business_need" }),
      );
  }

  for (const [place, type, filed, starts, days, ending, note] of stories)
    diary.plan(filed, () => {
      const by = employee(place);
      const times = type === "hourly" ? { startTime: "10:00", endTime: "12:00" } : {};
      const attachmentFileIds = withReport.includes(type)
        ? [scan(files, by, "leave_attachment", "تقرير طبي.pdf", "Medical report")]
        : [];
      const asked = { ...daysOf(place, starts, days), ...times, note, attachmentFileIds };
      const row = leave.submit(by, { employeeId: employees.idAt(place), leaveTypeId: typeId(type), ...asked });
      end(row, ending, place);
    });

  // The others have taken their days over the year.
  const told = new Set(stories.map(([place]) => place));
  for (let place = 2; place <= 120; place += 7) {
    const person = employees.get(employees.idAt(place));
    const starts = -25 - ((place * 53) % 220);
    if (told.has(place) || person.status !== "active" || person.hireDate > addDays(today, starts - 120)) continue;
    diary.plan(9 - starts, () => {
      const asked = daysOf(place, starts, 1 + (place % 4));
      approve(
        requests.all.get(
          leave.submit(employee(place), { employeeId: person.id, leaveTypeId: typeId("annual"), ...asked }).requestId,
        ),
      );
    });
  }
}
