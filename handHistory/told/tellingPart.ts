import { sumOf } from '../../figures/sums';
import { readSigns, type Sign } from '../../reading/signs';
import { cardCount } from './firstHand';
import { PLAY } from './notToRead';
import { splitAdditions } from './playersFix';

type TellingPart = {
  text: string;
  /** Something that may tell of play had no room either. */
  isCut: boolean;
};

/** Of a text with more signs than can be read, the sentences that tell most of play, in their order, and all that was added since. */
export function tellingPart(description: string, mostSigns: number): TellingPart {
  if (readSigns(description).length <= mostSigns) return { text: description, isCut: false };
  const { told, additions } = splitAdditions(description);
  const telling = told
    .split(/(?<=[.!?]\s|\n)/)
    .flatMap(sentence => (sentence.length > LONGEST_SENTENCE ? sentence.split(/(?<=,)/) : sentence))
    .map((sentence, place) => {
      const signs = readSigns(sentence);
      return { sentence, place, length: signs.length, share: sumOf(signs, weightOf) / Math.max(signs.length, SHORT) };
    })
    .filter(({ share }) => share > 0);
  let left = mostSigns - readSigns(additions).length;
  const chosen = telling
    .toSorted((a, b) => b.share - a.share)
    .filter(({ length }) => {
      const hasRoom = length <= left;
      if (hasRoom) left -= length;
      return hasRoom;
    });
  const inOrder = chosen.toSorted((a, b) => a.place - b.place).map(({ sentence }) => sentence);
  return {
    text: inOrder.join('') + additions,
    isCut: chosen.length < telling.length,
  };
}

/** In letters. Who needs no full stops has his text parted at commas. */
const LONGEST_SENTENCE = 400;
/** "Call?" tells little. */
const SHORT = 5;

/** How much a sign tells. No hand is told without cards, so these count more than words that any talk of poker has. */
const weightOf = (sign: Sign) => (cardCount(sign) > 0 ? 2 : sign.kind === 'figure' || PLAY.test(sign.text) ? 1 : 0);
