/** Times of the statistics are in UTC, without saying so. */
export const storedTimeMs = (text: string) => Date.parse(`${text.replace(' ', 'T')}Z`);

const CASE_DATE = new Intl.DateTimeFormat('en-US', { month: 'short', day: 'numeric', year: 'numeric' });

/** "Mar 5, 2025", by the player's own clock. */
export const caseDate = (text: string) => CASE_DATE.format(storedTimeMs(text));
export const localDate = (text: string) => new Date(storedTimeMs(text)).toLocaleDateString();
