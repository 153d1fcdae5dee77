/*
 * Explains why the two blinds answer the same open differently. It speaks only if the player sits
 * in one blind, asks about the other and faces a single raise from outside the blinds. The reasons
 * are fixed text, and the charts add how many hands go on from either seat, where both have one.
 */
import { seatName } from '../../../handHistory/positions';
import { chartBetween, gameOf } from '../../preflop/chartAtTable';
import { shareOfDeals } from '../../preflop/chartReading';
import { seatOf } from '../../preflop/chartSpot';
import { raisesBefore } from '../../preflop/table';
import type { PreflopFacts } from './preflopWorth';

/** "Why can I call in the big blind and not in the small?" Null where anything but an open of another seat is faced. */
export function blindsCompared({ hand, decision, question }: Omit<PreflopFacts, 'charts'>): string | null {
  const { subject, preflop, condition, isAboutOpponent } = question;
  const [open, ...others] = raisesBefore(hand, decision.actionIndex);
  const own = seatName(hand.playerChips[hand.info.heroSeatIndex]!.pos);
  const isOfBlinds = BLINDS.includes(own) && BLINDS.includes(preflop?.seat ?? '') && preflop?.seat !== own;
  if (subject !== 'comparison' || !isOfBlinds || condition || isAboutOpponent || !open || others.length > 0)
    return null;
  const opener = seatOf(hand, open.playerIndex);
  if (BLINDS.includes(opener.pos)) return null;
  // The order BB, SB has to match the names unpacked below. A blind without a chart adds nothing
  // to the list, so the second name is then undefined and the figures are left out, rather than
  // told for the wrong seat.
  const shares = ['BB', 'SB'].flatMap(blind => {
    const player = hand.playerChips.findIndex(({ pos }) => pos === blind);
    const game = gameOf(hand, decision.actionIndex);
    const charts = chartBetween('open', seatOf(hand, player), opener, game);
    // The shares of all plays in the chart are added up: 10% for one and 30% for another make 40%
    // of all hands.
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
