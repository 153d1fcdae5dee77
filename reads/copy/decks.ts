import chips from '../data/chips.json';
import leads from '../data/leads.json';
import legacyLeads from '../data/legacyLeads.json';
import outlook from '../data/outlook.json';
import rangeReads from '../data/rangeReads.json';
import reads from '../data/reads.json';
import words from '../data/words.json';

/**
 * Every text of the reads by its key, in all its wordings. A clause brings its own blanks and commas. Keys stay as they are, old
 * words in them too: tools outside replace texts by them.
 */
export const COPY_DECKS = { ...reads, ...leads, ...legacyLeads, ...words, ...chips, ...outlook, ...rangeReads };
export type CopyKey = keyof typeof COPY_DECKS;

type KeyBefore<End extends string> = CopyKey extends infer Key
  ? Key extends `${infer Start}${End}`
    ? Start
    : never
  : never;
/** A clause that either names something or does without. */
export type NamingClause = KeyBefore<'.named'> & KeyBefore<'.generic'>;
