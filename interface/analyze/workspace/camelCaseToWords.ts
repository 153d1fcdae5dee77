/** "effStackBB" becomes "eff stack bb". What is no text stays as it is. */
export const camelCaseToWords = <Name>(name: Name) =>
  typeof name === 'string'
    ? name
        .replace(/[A-Z]+/g, ' $&')
        .toLowerCase()
        .trim()
    : name;
