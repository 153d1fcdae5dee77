/** "pokerstars" becomes "Pokerstars". The other letters stay as they are. */
export const capitalized = (text: string) => text.charAt(0).toUpperCase() + text.slice(1);

/** "a flush" becomes "flush". */
export const withoutArticle = (text: string) => text.replace(/^an? /, '');

/** "1 hand", "12,000 hands" */
export const countOf = (count: number, one: string, many = `${one}s`) =>
  `${count.toLocaleString()} ${count === 1 ? one : many}`;

/** "1st", "12th", "23rd" */
export const ordinal = (count: number) =>
  count + (Math.floor((count % 100) / 10) === 1 ? 'th' : (['th', 'st', 'nd', 'rd'][count % 10] ?? 'th'));

/** What turns "pot" into the word for so many of them. */
export const pluralS = (count: number) => (count === 1 ? '' : 's');

/** "a check, a bet of 3bb or a bet of 5bb" */
export const eitherOf = (names: readonly string[]) => joinedBy(' or ', names);

/** "a pair, a flush draw and a gutshot" */
export const allOf = (names: readonly string[]) => joinedBy(' and ', names);

const joinedBy = (word: string, names: readonly string[]) =>
  [names.slice(0, -1).join(', '), ...names.slice(-1)].filter(Boolean).join(word);
