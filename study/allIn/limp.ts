import type { HandRecord, ScriptAction } from '../../handHistory/handRecord';
import type { ClassWeights } from '../../poker/rangeText';
import { handGridNames } from '../../poker/startingHands';
import { shareOfDeals } from '../preflop/chartReading';
import { depthBbOf, preflopTable } from '../preflop/table';
import { solvedJam } from './deepJam';
import { ALL_IN_OR_FOLD_BB } from './heldHands';
import { equitiesAgainst } from './jamOrFold';

/** A limp from the small blind with few chips. */
export type Limp = {
  /** With these the big blind goes all-in over it. */
  shoves: ClassWeights;
  /** What a limp wins more than a fold with each hand, roughly, and what a call of that all-in does. */
  hands: Record<string, { winsBb: number; callBb: number }>;
};

/** The big blind goes all-in or checks. Null where anybody else is in, and with more chips. */
export function limpAt(hand: HandRecord, actionIndex: number, equities: ArrayLike<number>): Limp | null {
  const { playerIndex } = hand.actionScript[actionIndex] as ScriptAction;
  const table = preflopTable(hand, actionIndex);
  const { inFrontBb } = table.players[playerIndex]!;
  const depthBb = depthBbOf(table, playerIndex);
  const remaining = table.players.filter(({ did }) => did !== 'fold');
  const isBetweenBlinds = remaining.length === 2 && remaining.every(({ did }) => did === null);
  if (hand.playerChips[playerIndex]!.pos !== 'SB' || !isBetweenBlinds) return null;
  if (depthBb > ALL_IN_OR_FOLD_BB || depthBb <= 2) return null;
  const completesBb = 1 - inFrontBb;
  const potBb = table.potBb + completesBb;
  const caller = { riskBb: depthBb - 1, callBb: depthBb - 1, potBb, sideBb: 0, range: null };
  const { jams, calls } = solvedJam({ potBb, range: null, canCheck: true, callers: [caller] }, equities);
  const shoved = shareOfDeals(jams.range);
  const checked = Object.fromEntries(handGridNames.map(name => [name, 1 - (jams.range[name] ?? 0)]));
  const met = equitiesAgainst(checked, equities);
  const hands = handGridNames.map((name, place) => {
    const callBb = calls[0]!.evBb[place]!;
    const winsBb = shoved * Math.max(0, callBb) + (1 - shoved) * shareWon(met[place]!) * potBb - completesBb;
    return [name, { winsBb, callBb }];
  });
  return { shoves: jams.range, hands: Object.fromEntries(hands) };
}

/** Later bets bring a good hand more than its share of the pot, and a bad one less. */
const shareWon = (equity: number) => equity + (equity - 0.5);
