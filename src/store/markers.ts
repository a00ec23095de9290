/** Whether a text of markers, such as "[zone],[live]", has one. Records may lack the text. */
export const hasMarker = (text: unknown, marker: string): boolean => typeof text === 'string' && text.includes(marker)
