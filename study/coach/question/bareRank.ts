import { RANK_WORDS } from '../../../reading/cardWords';
import { oneOfRank } from '../cards/flopChances';
import { betterThanMine, isSaidBetter } from './betterHands';
import { cardNamed } from './cardNamed';
import type { Holding } from './holdings';

const WORDS = Object.keys(RANK_WORDS)
  .filter(word => word !== 'two') // "any two", "the two of them"
  .join('|');
/** Of a ten or a 9 only what stands before it tells that it is a card. */
const HOLDING =
  '(?:ha(?:s|ve|d|ving)|got|hold(?:s|ing)?|with|fold(?:s|ing)?|call(?:s|ing)?|the|an?|no|any|all|every|his|her|their|better|bigger|higher)';
/** "I have ace", "on that queen" */
const NOT_HIS = '(?<!\\b(?:my|i have|i had|i hold|on|on the|on that|on an?) )';
/** "A queen comes", "the 9bb", "has ten outs" */
const NOT_HELD =
  '(?!\\.\\d|[- ]?(?:high|bb|big|blinds?|bets?|x|%|percent|times|outs?|cards?|hands?|combos?|pairs?|ways?|or|to|of|on|comes?|came|falls?|fell|hits?|kicker|turn|river|flop)\\b)';
const BARE_RANK = new RegExp(
  `${NOT_HIS}\\b(?:(ace|king|queen|jack)s?|(?<=\\b${HOLDING} )(${WORDS}|10|[2-9tjqk])(?:['’]?e?s)?)\\b${NOT_HELD}`,
  'gi',
);
const ONE_CARD = new RegExp(`\\b(?:${WORDS}) of (?:heart|spade|club|diamond)s\\b`, 'gi');

/** "He has 9 how often?", "All queens call?" Where no other hand is named, he means any with such a card. */
export function bareRanksIn(text: string): Holding[] {
  const cards = text.match(ONE_CARD)?.map(card => `the ${cardNamed(card)}${IN_HAND}`) ?? [];
  const ranks = [...text.toLowerCase().matchAll(BARE_RANK)].map(found => {
    const said = found[1] ?? found[2]!;
    const holding = oneOfRank(RANK_WORDS[said] ?? (said === '10' ? 'T' : said.toUpperCase()));
    return isSaidBetter(text.toLowerCase(), found) ? betterThanMine(holding) : holding;
  });
  return [...new Set(cards.length > 0 ? cards : ranks)];
}

const IN_HAND = ' in his hand';
/** "Does he call with the king of hearts?" Null for any other hand. */
export const cardHeld = (holding: Holding): string | null =>
  holding.endsWith(IN_HAND) ? holding.slice('the '.length, -IN_HAND.length) : null;
