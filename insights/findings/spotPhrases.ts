/*
 * Finds the words for a spot inside a sentence, from the most exact source to the loosest. A
 * phrase for the spot's number comes first, then one for its label, and at last one is built from
 * the label itself.
 */
import { withoutArticle } from '../../words/forms';
import labelPhrases from './data/labelPhrases.json';
import spotPhrases from './data/spotPhrases.json';
import type { InsightFinding } from './finding';

/** Names spots inside a sentence, such as "when they c-bet". */

const SPOT_PHRASES = new Map(Object.entries(spotPhrases));
/**
 * The label is read as a pattern and must match from start to end, in any case, so special
 * characters in the data keep their meaning there.
 */
const LABEL_PHRASE_PATTERNS = labelPhrases.map(phrases => ({
  ...phrases,
  matches: new RegExp(`^${phrases.label}$`, 'i'),
}));

export function spotPhrase({ subject, target }: InsightFinding): string {
  const phrases = SPOT_PHRASES.get(String(target.spotTypeId));
  if (phrases) return subject === 'villain' ? phrases.villain : phrases.hero;
  // Used only where no bet is faced; otherwise the facing phrase is taken, whoever the subject is.
  const doing = subject === 'villain' ? 'villain' : 'doing';
  return spotPhraseFromLabel(target.spotLabel, target.isFacing ? 'facing' : doing);
}

/** The hero does it, the hero faces it, or an opponent does it. */
export type PhraseMode = 'doing' | 'facing' | 'villain';

export function spotPhraseFromLabel(label: string, mode: PhraseMode): string {
  // The ending is taken off before the lookup, so the table needs no multiway entries.
  const withoutOthers = label.replace(/\s+multiway$/i, '');
  if (withoutOthers !== label) return `${spotPhraseFromLabel(withoutOthers.trim(), mode)} in multiway pots`;
  const phrases = LABEL_PHRASE_PATTERNS.find(({ matches }) => matches.test(label));
  if (phrases) return phrases[mode];

  const words = label.toLowerCase();
  if (mode === 'facing') return words;
  const isAnswer = /facing|blind defense/.test(words);
  if (mode === 'doing') return isAnswer ? `when ${words}` : `when you play ${words}`;
  return isAnswer ? `when they face ${withoutArticle(words.replace(/^facing /, ''))}` : `when they play ${words}`;
}
