/** An amount as it may be typed: above zero, with at most four decimals and nothing between its digits. */
export const isAmount = (typed: string) => /^\d{1,14}(\.\d{1,4})?$/.test(typed.trim()) && /[1-9]/.test(typed);

/** For a form's field: 150.0000 is 150. */
export const trimTrailingZeros = (decimal: string) => (decimal.includes(".") ? decimal.replace(/\.?0+$/, "") : decimal);
