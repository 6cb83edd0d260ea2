// Lists that several families share. On their own, so that a page that offers one downloads no records for it.
export const genders = ["male", "female"] as const;
export const contractTypes = ["fixed", "indefinite"] as const;
export const custodyConditions = ["new", "used", "needs_repair"] as const;
