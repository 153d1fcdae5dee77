import type { HandRecord } from '../../handHistory/handRecord';
import { seatName } from '../../handHistory/positions';
import { remainingDeck } from '../../poker/cards';
import { liveCombosOfClass } from '../../poker/startingHands';
import { allOf } from '../../words/forms';
import { seatChartsOf } from '../preflop/chartRanges';
import { normalizePositionName } from '../seatLabels';
import type { AskedDecision } from './decisionSpot';
import type { WeighedHand } from './makeUp';
import { percent } from './mix';

/** What an opponent brings to the flop by the charts. Without a seat it is all that somebody can hold. */
export type BroughtRange = { seat: string | null; hands: WeighedHand[] };

/** Of everybody who is still in at a decision, or of the named seat alone. */
export function rangesBrought(
  hand: HandRecord,
  { input, actionIndex }: AskedDecision,
  named: string | null,
): BroughtRange[] {
  const { card1, card2 } = hand.preflopSummary.cards!;
  const known = [card1, card2, ...input.board];
  const isOut = (player: number) =>
    hand.actionScript
      .slice(0, actionIndex)
      .some(entry => !entry.isNewStreet && entry.playerIndex === player && entry.action.type === 'fold');
  const others = [...hand.playerChips.keys()].filter(player => player !== hand.info.heroSeatIndex && !isOut(player));
  const isNamed = (player: number) => normalizePositionName(hand.playerChips[player]!.pos) === named;
  const players = others.some(isNamed) ? others.filter(isNamed) : others;
  const charts = seatChartsOf(hand, players);
  if (!charts) return [{ seat: null, hands: allCombosOf(remainingDeck(known)) }];
  return players.map(player => ({
    seat: seatName(hand.playerChips[player]!.pos),
    hands: Object.entries(charts.get(player)!.range).flatMap(([handClass, weight]) =>
      weight > 0 ? liveCombosOfClass(handClass, known).map(combo => ({ combo, weight })) : [],
    ),
  }));
}

/** "5% of the hands that BTN brings to this flop by the charts, and 3% of BB's" */
export const sharesWords = (ranges: readonly BroughtRange[], shares: readonly number[]) =>
  allOf(
    ranges.map(({ seat }, place) => {
      const share = `**${percent(shares[place]!)}** of`;
      if (seat === null) return `${share} all hands that somebody can hold`;
      return place === 0 ? `${share} the hands that ${seat} brings to this flop by the charts` : `${share} ${seat}'s`;
    }),
  );

const allCombosOf = (deck: readonly string[]): WeighedHand[] =>
  deck.flatMap((card, place) => deck.slice(place + 1).map(other => ({ combo: card + other, weight: 1 })));
