/** A text that the server sends with line breaks, as one line. */
export const dealSymbol = (text: string | null | undefined): string => String(text ?? '').replace(/<br\/?>|[\n\r]/g, '；')
