import type { PayComponent } from "../../src/contracts/pay-components";
import type { Fields } from "../core/table";

const component = (
  code: string,
  nameAr: string,
  nameEn: string,
  category: PayComponent["category"],
  more: Partial<PayComponent> = {},
): Fields<PayComponent> => ({
  code,
  nameAr,
  nameEn,
  kind: category === "deduction" ? "deduction" : "earning",
  category,
  taxable: category !== "deduction",
  inDayRateBase: category === "basic",
  prorate: category === "basic" || category === "allowance",
  inEndOfServiceBase: category === "basic",
  isSystem: category === "basic",
  archivedAt: null,
  ...more,
});

export const payComponentSeed = [
  component("basic", "الراتب الأساسي", "Basic salary", "basic"),
  component("cost_of_living", "تعويض معيشي", "Cost-of-living allowance", "allowance", { inDayRateBase: true }),
  component("transport", "بدل مواصلات", "Transport allowance", "allowance", { taxable: false }),
  component("responsibility", "تعويض مسؤولية", "Responsibility allowance", "allowance"),
  component("housing", "بدل سكن", "Housing allowance", "allowance"),
  component("food", "بدل طعام", "Food allowance", "allowance", { taxable: false }),
  component("phone", "بدل اتصالات", "Phone allowance", "allowance", { taxable: false, prorate: false }),
  component("sales_commission", "عمولة مبيعات", "Sales commission", "commission", { prorate: false }),
  component("solidarity_fund", "صندوق التكافل", "Solidarity fund", "deduction"),
  component("fuel", "بدل وقود", "Fuel allowance", "allowance", { archivedAt: "2025-12-31T09:00:00Z" }),
];
