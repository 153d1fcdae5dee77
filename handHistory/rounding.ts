/** Sums of amounts such as 0.1 and 0.2 without the dust that binary fractions leave. */
export const roundChips = (amount: number) => Math.round(amount * 1e6) / 1e6;

export const toOneDecimal = (value: number) => Math.round(value * 10) / 10;

/** Halves go away from zero. */
export const toTwoDecimals = (value: number) => Number(value.toFixed(2)) || 0;

/** An amount in big blinds, to one decimal. */
export const toBb = (amount: number, bigBlind: number) => Math.round((amount * 10) / bigBlind) / 10;
