/** The demo server of the test that runs. What a page still asks an earlier one for is never answered. */
export const current: { server: unknown } = { server: null };
