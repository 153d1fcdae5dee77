/** "effStackBB" becomes "eff stack bb". */
export const camelCaseToWords = (name: string) =>
  name
    .replace(/[A-Z]+/g, ' $&')
    .toLowerCase()
    .trim();
