/** The price after a key: a key that would make it no price is ignored. */
export const withKey = (price: string, key: string): string => (/^\d+(\.\d{0,2})?$/.test(price + key) ? price + key : price)
