import type { CoachQuestion } from './coachQuestion';
import { readHoldings } from './holdings';
import { SENTENCE_END } from './sentences';

/** What a message may have meant, in words that the player can choose from. */
export type Offered = { words: string; questions: CoachQuestion[] };

const YES = /^(?:yes+|yeah+|yea|ye|yh|ya|yep|jep|yup+|aye)\b/;
const YES_ALONE = /^(?:(?:y|exactly|right|correct|sure|that|this|one|pls|please)(?: |$))+$/;
/** "The second one", "2nd, just tell me". A "second barrel" is none of them. */
const ordinal = (words: string) =>
  new RegExp(`^(?:no,? )?(?:the )?(?:${words})(?: (?:one|option)\\b|\\s*(?:[,.;:!?-]|$))`);
const ORDINALS = ['first|1st|former|1', 'second|2nd|latter|other|2', 'third|3rd|3'].map(ordinal);
const LAST = ordinal('last');
const SUPPOSES = /\b(?:if|when) (?:i|he|she|they)\b/;
/** "Yes, and how much?" asks for something else. */
const GOES_ON = /^(?:and|but|what if|also)\b/;
/** So many of the player's words stand in what he was offered. */
const SAME_WORDS = 0.75;
/** Who says so much more than "yes" with hardly any of them asks for something else. */
const MANY_WORDS = 4;
const SOME_WORDS = 0.4;

/** "Yes", "the second one", and its very words choose among what was asked back. */
export function chosenIn(text: string, offered: readonly Offered[]): Offered | undefined {
  const said = plain(text);
  if (!said) return undefined;
  const typed = text.trim().toLowerCase();
  // "It's the same for me. First one."
  const end = typed
    .split(SENTENCE_END)
    .findLast(sentence => sentence.trim())!
    .trim();
  const place = ORDINALS.findIndex(one => one.test(typed) || one.test(end));
  // "The first, if I check and he goes all-in?" says more than which one.
  if (place >= 0) return SUPPOSES.test(typed) ? undefined : offered[place];
  if (LAST.test(typed)) return offered.at(-1);
  const rest = said.replace(YES, '').trim();
  if (!rest || YES_ALONE.test(rest)) return offered[0];
  const isYes = rest !== said;
  // "How these figures come about. I thought 46% is plenty."
  const first = typed.includes('?') ? '' : plain(typed.split(SENTENCE_END)[0]!);
  // "What to do with K9s" is no choice of "what to do with K5o or K9s".
  const hands = readHoldings(text);
  const isOfThese = ({ words }: Offered) =>
    hands.length === 0 || readHoldings(words).every(hand => hands.includes(hand));
  const [nearest] = offered
    .filter(isOfThese)
    .map(one => ({ one, share: Math.max(sharedWords(rest, plain(one.words)), sharedWords(first, plain(one.words))) }))
    .toSorted((a, b) => b.share - a.share);
  if (nearest && nearest.share >= SAME_WORDS) return nearest.one;
  // "Ya, that, and the weakest one that calls"
  const isMore =
    GOES_ON.test(rest) ||
    (rest.split(' ').length >= MANY_WORDS && nearest?.share !== undefined && nearest.share < SOME_WORDS);
  return isYes && !isMore ? nearest?.one : undefined;
}

const plain = (text: string) =>
  text
    .toLowerCase()
    // "What its worth"
    .replace(/\b(it|that)['’]?s\b/g, '$1 is')
    .replace(/[^a-z0-9 ]/g, '')
    .trim();

/** A single word is no choice: "fold" may ask for more. */
function sharedWords(said: string, offered: string): number {
  const [words, known] = [said, offered].map(text => text.split(/\s+/));
  return words!.length < 2 ? 0 : words!.filter(word => known!.includes(word)).length / words!.length;
}
