/** The colour of a change of price: on this market a rise is red, and all else green. */
export const trendColour = (change: unknown): string => (Number(change) > 0 ? '#D80606' : '#10BC56')
