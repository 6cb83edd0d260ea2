/** Leads to an employee's file: `<AnchorLink {...employeeLink(id)}>`, or the `link` of a row. */
export const employeeLink = (employeeId: string) => ({ to: "/employees/$employeeId", params: { employeeId } }) as const;
