/** An order number is "S", a date, and the order's id. */
export const orderIdIn = (reason: unknown): string | undefined =>
  /S[1-9]\d{3}(?:0[1-9]|1[0-2])(?:0[1-9]|[12]\d|3[01])(\d+)/.exec(String(reason))?.[1]
