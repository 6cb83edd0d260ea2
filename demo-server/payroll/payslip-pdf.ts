import type { Payslip, PayslipLine } from "../../src/contracts/payslips";
import type { Money } from "../../src/contracts/values";
import { openPdf, type Pdf } from "../core/pdf";
import { printedDay } from "../core/printed";
import type { Language } from "../core/server";
import type { WithRuns } from "./area";

const texts = {
  ar: {
    title: "قسيمة راتب",
    employee: "الموظف",
    job: "المنصب",
    payDate: "تاريخ الدفع",
    reference: "الرقم",
    earnings: "الاستحقاقات",
    deductions: "الاستقطاعات",
    borne: "تدفعه الشركة عنك",
    net: "الصافي",
    payments: "طريقة الدفع",
    rate: "سعر الصرف",
    draft: "مسودة",
    currency: { SYP: "ل.س", USD: "$" },
    methods: { cash: "نقداً", bank: "بنك", sham_cash: "شام كاش" },
    lines: {
      earning: "راتب",
      one_time_earning: "مكافأة",
      overtime: "عمل إضافي",
      absence: "غياب",
      unpaid_leave: "إجازة بلا راتب",
      lateness: "تأخير",
      penalty: "عقوبة مالية",
      insurance_employee: "التأمينات الاجتماعية",
      income_tax: "ضريبة الدخل",
      income_tax_one_time: "ضريبة المكافآت",
      income_tax_employer: "ضريبة الدخل",
      income_tax_one_time_employer: "ضريبة المكافآت",
      advance_installment: "قسط سلفة",
      deduction: "استقطاع",
      retro: "فرق",
      end_of_service: "تعويض نهاية الخدمة",
      leave_encashment: "بدل إجازات",
    } as Record<string, string>,
  },
  en: {
    title: "Payslip",
    employee: "Employee",
    job: "Job title",
    payDate: "Pay date",
    reference: "Reference",
    earnings: "Earnings",
    deductions: "Deductions",
    borne: "Paid by the company for you",
    net: "Net",
    payments: "Paid by",
    rate: "Exchange rate",
    draft: "DRAFT",
    currency: { SYP: "SYP", USD: "$" },
    methods: { cash: "Cash", bank: "Bank", sham_cash: "Sham Cash" },
    lines: {
      earning: "Salary",
      one_time_earning: "Bonus",
      overtime: "Overtime",
      absence: "Absence",
      unpaid_leave: "Unpaid leave",
      lateness: "Lateness",
      penalty: "Penalty",
      insurance_employee: "Social insurance",
      income_tax: "Income tax",
      income_tax_one_time: "Tax on bonuses",
      income_tax_employer: "Income tax",
      income_tax_one_time_employer: "Tax on bonuses",
      advance_installment: "Advance installment",
      deduction: "Deduction",
      retro: "Difference",
      end_of_service: "End of service",
      leave_encashment: "Leave encashment",
    } as Record<string, string>,
  },
};

const figure = new Intl.NumberFormat("en-US", { maximumFractionDigits: 2 });
const isolated = (text: string) => `\u2066${text}\u2069`;

/** One page for each payslip. A draft says so across the page. */
export async function payslipPdf(
  { legalEntities, payrollRuns }: WithRuns,
  language: Language,
  title: string,
  slips: Payslip[],
  { isDraft = false } = {},
) {
  const pdf = await openPdf(language, title);
  for (const [index, slip] of slips.entries()) {
    if (index > 0) pdf.newPage();
    const entity = legalEntities.get(payrollRuns.get(slip.payrollRunId).legalEntityId);
    writeSlip(pdf, language, language === "ar" ? entity.nameAr : entity.nameEn, slip);
    if (isDraft) stamp(pdf, texts[language].draft);
  }
  return pdf.close();
}

function writeSlip(pdf: Pdf, language: Language, company: string | null, slip: Payslip) {
  const t = texts[language];
  const own = (ar: string | null, en: string | null) => (language === "ar" ? ar || en : en || ar) ?? "";
  const money = ({ amount, currency }: Money) => isolated(`${figure.format(Number(amount))} ${t.currency[currency]}`);
  const { employee } = slip;
  let y = pdf.edge;
  const line = (text: string, size: number, color?: string) => {
    for (const part of pdf.wrap(text, size)) {
      pdf.write(part, { y, size, color });
      y += size * 1.6;
    }
  };
  const pair = (name: string, value: string, { size = 11, color = "#111" } = {}) => {
    const room = pdf.room - pdf.widthOf(value, size) - 16;
    const lines = pdf.wrap(name, size, room);
    pdf.write(value, { y, size, color, align: "end" });
    for (const part of lines) {
      pdf.write(part, { y, size, color });
      y += size * 1.65;
    }
  };
  const rule = () => {
    pdf.document.rect(pdf.edge, y + 2, pdf.room, 0.7).fill("#BBB");
    y += 10;
  };

  line(company ?? "", 13, "#5A2F43");
  line(`${t.title} ${isolated(slip.period)}`, 18);
  rule();
  pair(t.employee, `${own(employee.nameAr, employee.nameEn)} ${isolated(employee.employeeCode)}`);
  pair(t.job, own(employee.jobTitleAr, employee.jobTitleEn));
  pair(t.payDate, printedDay(language, slip.payDate));
  if (slip.referenceNo) pair(t.reference, isolated(slip.referenceNo));
  if (slip.exchangeRate) pair(t.rate, isolated(`$1 = ${slip.exchangeRate.rate}`));

  const part = (name: string, lines: PayslipLine[], sums: Money[]) => {
    if (!lines.length) return;
    y += 12;
    pair(name, sums.map(money).join("  "), { size: 13, color: "#5A2F43" });
    rule();
    for (const { lineCode, labelAr, labelEn, month, amount } of lines) {
      const label = (language === "ar" ? labelAr : labelEn) || (t.lines[lineCode] ?? lineCode);
      pair(month ? `${label} ${isolated(month)}` : label, money(amount));
    }
  };
  part(t.earnings, slip.earnings, slip.totals.earnings);
  part(t.deductions, slip.deductions, slip.totals.deductions);
  part(t.borne, slip.employerBorneTax, []);
  y += 14;
  rule();
  pair(t.net, slip.totals.net.map(money).join("  "), { size: 16 });
  y += 10;
  for (const { method, institutionName, accountMasked, amount } of slip.payments) {
    const way = [t.methods[method], institutionName, accountMasked && isolated(accountMasked)]
      .filter(Boolean)
      .join(" · ");
    pair(`${t.payments}: ${way}`, money(amount), { color: "#555" });
  }
}

function stamp(pdf: Pdf, text: string) {
  const { width, height } = pdf.page;
  pdf.document.save().rotate(-35, { origin: [width / 2, height / 2] });
  pdf.write(text, { y: height / 2 - 60, size: 110, align: "center", color: "#E9D9DF" });
  pdf.document.restore();
}
