import type { HandRecord, ScriptAction } from '../../../handHistory/handRecord';
import { isSizedAggression } from '../../../poker/actionCodes';
import type { Card } from '../../../poker/cards';
import { handGridNames, liveCombosOfClass } from '../../../poker/startingHands';
import type { WeightedCombo } from '../../../poker/weightedCombos';
import { handArchetypeOf, isValueArchetype } from '../../archetype';
import { preflopAdvice } from '../../preflop/advice';
import { callWorthOf } from '../../preflop/callWorth';
import { raisersBefore } from '../../preflop/table';

/** Whoever comes in cheaply, or calls, where the charts would not, has hands between these worths, by the number of raises before. */
const CALLED = [
  { from: 0.25, below: 0.54 },
  { from: 0.39, below: 0.72 },
  { from: 0.43, below: 0.72 },
];
/** Who limps with others than the blinds behind him has better hands than that. */
const LIMPED_EARLY_FROM = 0.35;
/** Of hands with which nobody goes on gladly, so many do. */
const SELDOM = 0.2;

/**
 * What a player is likely to hold at an action after the flop, where no chart knows the pot: what one plays before the flop as he did, and of
 * that what goes on as he did on the streets before this one. A few do so with nothing.
 */
export function likelyRange(
  hand: HandRecord,
  player: number,
  actionIndex: number,
  board: readonly Card[],
): WeightedCombo[] {
  const { street } = hand.actionScript[actionIndex] as ScriptAction;
  const deeds = hand.actionScript.slice(0, actionIndex).flatMap((entry, index) => {
    const isHis = !entry.isNewStreet && entry.playerIndex === player && entry.street !== street;
    return isHis ? { ...entry, index } : [];
  });
  const classes = deeds
    .filter(deed => deed.street === 'preflop')
    .reduce<readonly string[]>((left, deed) => {
      const such = playedSo(hand, deed, deed.index, left);
      return such.length > 0 ? such : left;
    }, handGridNames);
  const later = (['flop', 'turn'] as const).map(name => ({
    types: deeds.filter(deed => deed.street === name).map(({ action }) => action.type),
    board: board.slice(0, LYING[name]),
  }));
  return classes
    .flatMap(name => liveCombosOfClass(name, board))
    .map(combo => ({
      combo,
      weight: later.reduce((weight, { types, board }) => weight * keptOf(types, combo, board), 1),
    }));
}
const LYING = { flop: 3, turn: 4 };

/** How much of a hand is left after what he did on a street. */
function keptOf(types: readonly string[], combo: string, board: readonly Card[]): number {
  if (!types.some(type => type === 'call' || isSizedAggression(type))) return 1;
  const archetype = handArchetypeOf(combo, board);
  const isDrawing = archetype.drawFlags.some(flag => flag !== 'BACKDOOR_FD' && flag !== 'GUTSHOT');
  const isWeakPair = archetype.madeTier === 'Pair' && !isValueArchetype(archetype);
  return isDrawing || isValueArchetype(archetype) || (isWeakPair && !types.includes('raise')) ? 1 : SELDOM;
}

/** The hands with which people do before the flop what was done at a place of the script. */
export function playedSo(
  hand: HandRecord,
  { action, playerIndex }: ScriptAction,
  index: number,
  classes: readonly string[] = handGridNames,
): string[] {
  const adviceOn = (name: string) => preflopAdvice(hand, index, null, name)?.play ?? '';
  if (isSizedAggression(action.type)) return classes.filter(name => /raise|bet|all-in/.test(adviceOn(name)));
  if (action.type !== 'call') return classes.filter(name => adviceOn(name) !== 'raise');
  const raises = raisersBefore(hand, index).length;
  const { from: least, below } = CALLED[raises] ?? CALLED.at(-1)!;
  const from = raises === 0 && !isBlind(hand, playerIndex) ? LIMPED_EARLY_FROM : least;
  const called = classes.filter(name => adviceOn(name).includes('call'));
  const isWorthy = (name: string) => callWorthOf(name) >= from && callWorthOf(name) < below;
  // Who limps does so with more than what is right.
  if (raises === 0) return classes.filter(name => called.includes(name) || isWorthy(name));
  return called.length >= FEWEST ? called : classes.filter(isWorthy);
}
const isBlind = ({ playerChips }: HandRecord, player: number) => ['SB', 'BB'].includes(playerChips[player]!.pos);
/** Who calls although nearly nothing should has other hands than these. */
const FEWEST = 12;
