import type { Money } from "../../src/contracts/values";
import { makePool } from "./pool";

/** Something that changes what a person is paid for a month, and the record that it comes from. */
export type PayInput = {
  /** As the payroll's lines are called: `overtime`, `unpaid_leave`, `penalty`. */
  code: string;
  /** What it adds, or takes when it is negative; or how much of something payroll puts the price on. */
  value: Money | { minutes: number } | { days: string };
  /** What an hour or day of it counts, where that is not the whole: `0.3` of a day of leave paid at 70%. */
  factor?: string;
  source: { entityType: string; entityId: string };
};

/** Every area with money gives its own here, `payInputs.give(…)`; payroll alone adds them up. */
export const makePayInputs = () => makePool<{ employeeId: string; month: string }, PayInput>();
