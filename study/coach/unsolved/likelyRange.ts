import type { HandRecord, ScriptAction } from '../../../handHistory/handRecord';
import { type ActionKind, isSizedAggression } from '../../../poker/actionCodes';
import type { Card } from '../../../poker/cards';
import { handGridNames, liveCombosOfClass } from '../../../poker/startingHands';
import { orderedCombo } from '../../../solver/hands';
import type { StreetReach } from '../../../solver/street';
import { callWorthOf } from '../../preflop/callWorth';
import { decisionsBefore, raisersBefore } from '../../preflop/table';
import { preflopAdvice } from '../../preflopAdvice';
import { type Deed, shareOfDeed } from './playedAfterFlop';

/** Whoever comes in cheaply, or calls, where the charts would not, has hands between these worths, by the number of raises before. */
const CALLED = [
  { from: 0.25, below: 0.54 },
  { from: 0.39, below: 0.72 },
  { from: 0.43, below: 0.72 },
];
/** Who limps with others than the blinds behind him has better hands than that. */
const LIMPED_EARLY_FROM = 0.35;

/**
 * What a player is likely to hold at an action after the flop, where no chart knows the pot: what one plays before the flop as he did, and of
 * that what is played as he did since then. `root_weight` is what he came to this street with.
 */
export function likelyRange(
  hand: HandRecord,
  player: number,
  actionIndex: number,
  { board, deeds }: { board: readonly Card[]; deeds: readonly Deed[] },
): StreetReach[] {
  const { street } = hand.actionScript[actionIndex] as ScriptAction;
  const classes = decisionsBefore(hand, actionIndex)
    .filter(({ playerIndex }) => playerIndex === player)
    .reduce<readonly string[]>((left, deed) => {
      const such = playedSo(hand, deed, deed.index, left);
      return such.length > 0 ? such : left;
    }, handGridNames);
  /** How much of each hand is left after what he did on this street, or on those before it. */
  const leftOf = (isNow: boolean) => {
    const shares = deeds
      .filter(deed => deed.playerIndex === player && (deed.street === street) === isNow)
      .map(deed => shareOfDeed(deed, board.slice(0, LYING[deed.street])));
    return (combo: string) => shares.reduce((left, shareOf) => left * shareOf(combo), 1);
  };
  const [before, since] = [leftOf(false), leftOf(true)];
  return classes
    .flatMap(name => liveCombosOfClass(name, board))
    .map(one => {
      const combo = orderedCombo(one);
      const came = before(combo);
      return { combo, root_weight: came, reach: came * since(combo) };
    });
}
const LYING: Record<string, number> = { flop: 3, turn: 4, river: 5 };

/** The hands with which people do before the flop what was done at a place of the script. */
export function playedSo(
  hand: HandRecord,
  { action, playerIndex }: ScriptAction,
  index: number,
  classes: readonly string[] = handGridNames,
): string[] {
  const isAdvised = (name: string, ...some: ActionKind[]) =>
    preflopAdvice(hand, index, null, name)?.plays.some(play => some.includes(play)) ?? false;
  if (isSizedAggression(action.type)) return classes.filter(name => isAdvised(name, 'raise', 'all-in'));
  if (action.type !== 'call') return classes.filter(name => !isAdvised(name, 'raise'));
  const raises = raisersBefore(hand, index).length;
  const { from: least, below } = CALLED[raises] ?? CALLED.at(-1)!;
  const from = raises === 0 && !isBlind(hand, playerIndex) ? LIMPED_EARLY_FROM : least;
  const called = classes.filter(name => isAdvised(name, 'call'));
  const isWorthy = (name: string) => callWorthOf(name) >= from && callWorthOf(name) < below;
  // Who limps does so with more than what is right.
  if (raises === 0) return classes.filter(name => called.includes(name) || isWorthy(name));
  return called.length >= FEWEST ? called : classes.filter(isWorthy);
}
const isBlind = ({ playerChips }: HandRecord, player: number) => ['SB', 'BB'].includes(playerChips[player]!.pos);
/** Who calls although nearly nothing should has other hands than these. */
const FEWEST = 12;
