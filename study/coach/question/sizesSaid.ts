import { isSizedAggression } from '../../../poker/actionCodes';
import type { CoachQuestion } from './coachQuestion';
import { besideAllInIn, otherWayIn, twoSizesIn } from './sizes';
import { OF_OWN_PLAY } from './wording/reading';

const RAISE_SAID = /\bpre|\bopen|\braise|\bsqueez|\b[2-5]-? ?bet/i;
/** "7 or 14, which one?", "Shove or 30bb?" Null where it names no two sizes of his own. */
export function sizesSaid({ subject, actions, size, holdings, isAboutOpponent, preflop }: CoachQuestion, text: string) {
  const isOfBet = (size !== null || actions.some(isSizedAggression)) && holdings.length === 0 && !isAboutOpponent;
  if (!isOfBet || !OF_OWN_PLAY.includes(subject)) return null;
  const besideAllIn = actions.join() === 'all-in' && size === null ? besideAllInIn(text) : null;
  if (besideAllIn) return { size: besideAllIn, otherSize: besideAllIn, depthBb: null };
  const sizes = twoSizesIn(text);
  const otherWay = !sizes && size && !('than' in size) ? otherWayIn(text) : null;
  if (otherWay) return { otherSize: otherWay };
  if (!sizes) return null;
  const named = { size: sizes[0], otherSize: sizes[1] };
  // "11 or 32?" is no 3-bet unless it says so.
  return preflop && !RAISE_SAID.test(text)
    ? { ...named, preflop: null, streets: [], actions: ['bet' as const] }
    : named;
}
