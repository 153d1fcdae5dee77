import { amountAt } from '../../reading/figures';
import type { Sign } from '../../reading/signs';

type SizedDeed = 'bet' | 'raise';
type Signs = readonly Sign[];

const BETS =
  /^(?:(?:over|down|c|donk)?bet(?:s|ting)?|(?:over|c|donk)?bett?ed|lead(?:s|ing)?|led|fire[sd]?|firing|barrel(?:s|l?ed)?|stab(?:s|bed)?|bombs?|bombed|blocks?|goes|go|went|puts?|size[sd]?|continues?|continued|donks?|donked|probes?)$/;
const RAISES = /^(?:(?:re|check)?rais(?:es?|ed|ing)|xr|makes?|made|pops?|popped|bumps?|bumped|clicks?|clicked)$/;
const BET_NOUN = /^(?:(?:c|over|donk)?bet|lead|stab|barrel|probe)$/;
const SHARE_WORDS = /^(?:half|thirds?|quarters?|pot|full|fifth)$/;
/** What may stand between a deed and its size. */
const FILLERS =
  /^(?:an?|the|about|around|like|just|it|for|to|of|me|him|out|up|again|another|with|small|big|tiny|cheap|only|in|at|turn|flop|river|full|,|-|~|=|@)$/;
/** "A third barrel", "pot odds", "half a minute" */
const NO_SIZE =
  /^(?:barrel|time|bullet|player|street|pair|ace|odds|control|committed|equity|blind|an?|hour|clubs?|hearts?)$/;
/** What else belongs to a share of the pot: "two-thirds of the pot". */
const PARTS = /^(?:%|percent|pot|-|sized?|of|the|c|cont|flop|turn|river|thirds?|quarters?|\/|\d)$/;

const textAt = (signs: Signs, at: number) => signs[at]?.text ?? '';

/** The deed in front of a size: "he bets 12", "I make it about 3x". The figure in "a 3-bet pot" has none. */
function deedBefore(signs: Signs, at: number): SizedDeed | null {
  let place = at - 1;
  while (place > at - 5 && FILLERS.test(textAt(signs, place))) place -= 1;
  const before = textAt(signs, place - (textAt(signs, place - 1) === '-' ? 2 : 1));
  const verb = textAt(signs, place);
  if (verb === 'bet' && /^(?:[3-6]|three|four|five)$/.test(before)) return null;
  if (RAISES.test(verb)) return 'raise';
  return BETS.test(verb) ? 'bet' : null;
}

/** "He bets 33%", "two-thirds pot", "I make it 3x": a size that counts without the blinds, and for what deed it is told. */
export function shareTold(signs: Signs, at: number): { deed: SizedDeed; unit: 'pot' | 'times' } | null {
  const [text, next, behind] = [0, 1, 2].map(step => textAt(signs, at + step)) as [string, string, string];
  if (NO_SIZE.test(next) || /^of (?:the )?time/.test(`${next} ${behind} ${textAt(signs, at + 3)}`)) return null;
  const isMinRaise = /^min(?:-?raise[sd]?|r)$/.test(text) || (text === 'min' && /^-? ?raise/.test(`${next} ${behind}`));
  if (isMinRaise) return { deed: 'raise', unit: 'times' };
  const deed = deedBefore(signs, at);
  if (/^\d(?:\.\d+)?x$/.test(text) && next !== 'pot') return deed === 'raise' ? { deed, unit: 'times' } : null;

  const share = amountAt(signs, at, 'pot');
  const isPart = (next === '/' && /^[2-5]$/.test(behind)) || (next === '-' && /^(?:thirds?|quarters?)$/.test(behind));
  const isShare = text.includes('%') || isPart || /^(?:%|percent|pot|thirds|quarters)$/.test(next);
  if (share === null || share > 4 || !(isShare || SHARE_WORDS.test(text))) return null;
  if (deed) return { deed, unit: 'pot' };
  // "A 33% c-bet", "pot-sized bet", "J: half, call"
  const rest = signs.slice(at + 1, at + 7).map(sign => sign.text);
  const end = rest.find(word => !PARTS.test(word)) ?? '';
  const isAlone = /^[.,:;(\n]?$/.test(textAt(signs, at - 1)) && /^[.,;)\n]?$/.test(end) && text !== 'full';
  return BET_NOUN.test(end) || isAlone ? { deed: 'bet', unit: 'pot' } : null;
}

/** The shares and multiples that a text tells and nobody points at. */
export function sharesLeft(signs: Signs, isPointed: (at: number) => boolean): number[] {
  const isTaken = (at: number): boolean => isPointed(at) || (PARTS.test(textAt(signs, at)) && isTaken(at - 1));
  return signs.flatMap((_, at) => (shareTold(signs, at) && !isTaken(at) ? [at] : []));
}
