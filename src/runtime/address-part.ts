/** A value as part of an address. Half a character, as a server's own cut may leave, becomes the replacement mark. */
export const encodePart = (value: unknown): string => encodeURIComponent(String(value).replace(/\p{Surrogate}/gu, '\ufffd'))
