/** "effStackBB" becomes "eff stack b b". */
export const camelCaseToWords = (name: string) => name.replace(/[A-Z]/g, ' $&').toLowerCase().trim();
