import { seatName } from '../../../handHistory/positions';
import { chartBetween, gameOf } from '../../preflop/chartAtTable';
import { CHART_FAMILIES, shareOfDeals } from '../../preflop/chartReading';
import { seatOf } from '../../preflop/chartSpot';
import { raisesBefore } from '../../preflop/table';
import type { PreflopFacts } from './preflopWorth';

/** "Why can I call in the big blind and not in the small?" */
export function blindsCompared({ hand, decision, question }: Omit<PreflopFacts, 'charts'>): string | null {
  const { subject, preflop, condition, isAboutOpponent } = question;
  const last = raisesBefore(hand, decision.actionIndex).at(-1);
  const own = seatName(hand.playerChips[hand.info.heroSeatIndex]!.pos);
  const isOfBlinds = BLINDS.includes(own) && BLINDS.includes(preflop?.seat ?? '') && preflop?.seat !== own;
  if (subject !== 'comparison' || !isOfBlinds || condition || isAboutOpponent || !last) return null;
  const family = CHART_FAMILIES[raisesBefore(hand, decision.actionIndex).length]!;
  const shares = ['BB', 'SB'].flatMap(blind => {
    const player = hand.playerChips.findIndex(({ pos }) => pos === blind);
    const game = gameOf(hand, decision.actionIndex);
    const charts = chartBetween(family, seatOf(hand, player), seatOf(hand, last.playerIndex), game);
    return charts ? charts.plays.reduce((sum, { weights }) => sum + shareOfDeals(weights), 0) : [];
  });
  const [big, small] = shares.map(share => `${Math.round(share * 100)}%`);
  const told =
    big && small
      ? ` The charts go on with ${big} of all hands from there, and with ${small} from the small blind.`
      : '';
  return `**In the big blind a call is cheaper, and nobody can raise behind it.** The small blind pays half a big blind more, may be raised by the other blind, and acts first on every street.${told}`;
}
const BLINDS: readonly string[] = ['SB', 'BB'];
