/** Demo figures, no law: what a month's pay is worked out by. Amounts are pounds. */
export const payRules = {
  version: "2026.1",
  /** A month counts as this many days, a day as this many hours. */
  dayDivisor: 30,
  hoursPerDay: 8,
  overtimeFactor: 1.5,
  /** No month takes more of a penalty than this many days' pay. */
  penaltyCapDays: 5,
  insurance: { employee: 0.07, employer: 0.17 },
  /** Income tax is counted on what is left after insurance and these allowances. */
  familyAllowance: { spouse: 1000, child: 500 },
  taxBrackets: [
    { from: 8400, rate: 0.05 },
    { from: 25_000, rate: 0.08 },
    { from: 60_000, rate: 0.12 },
  ],
  oneTimeTaxRate: 0.05,
};
export type PayRules = typeof payRules;
