import { sumOf } from '../../figures/sums';
import { RANK_WORDS } from '../../reading/cardWords';
import { readSigns, type Sign } from '../../reading/signs';
import { cardCount } from './firstHand';
import { PLAY } from './notToRead';
import { splitAdditions } from './playersFix';

/** Of a text with more signs than can be read, the sentences that tell most of play, in their order, and all that was added since. */
export function tellingPart(description: string, mostSigns: number): string {
  if (readSigns(description).length <= mostSigns) return description;
  const { told, additions } = splitAdditions(description);
  const telling = told
    .split(/(?<=[.!?]\s|\n)/)
    .flatMap(sentence => sentence.match(PIECES) ?? [])
    .map((piece, place) => {
      const signs = readSigns(piece);
      return { piece, place, length: signs.length, share: sumOf(signs, weightOf) / Math.max(signs.length, SHORT) };
    })
    .filter(({ share }) => share > LEAST_SHARE);
  let left = mostSigns - readSigns(additions).length;
  const chosen = telling
    .toSorted((a, b) => b.share - a.share)
    .filter(({ length }) => {
      const hasRoom = length <= left;
      if (hasRoom) left -= length;
      return hasRoom;
    });
  const inOrder = chosen.toSorted((a, b) => a.place - b.place).map(({ piece }) => piece);
  return inOrder.join('') + additions;
}

/** Some need no full stops, and what is told by the way shouldn't come along. */
const PIECES = /.{1,100}(?:\s|$)/gs;
/** "Call?" tells little. */
const SHORT = 5;
/** One word of poker among a dozen others is talk. */
const LEAST_SHARE = 0.08;

/** How much a sign tells. No hand is told without cards, so these count more than words that any talk of poker has. */
function weightOf(sign: Sign): number {
  // "Two friends" may be no deuce.
  const isNumber = /[2-9T]/.test(RANK_WORDS[sign.text] ?? '');
  if (cardCount(sign) > 0 && !isNumber) return 2;
  return isNumber || sign.kind === 'figure' || PLAY.test(sign.text) ? 1 : 0;
}
