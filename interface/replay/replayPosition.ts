import { roundChips } from '../../figures/rounding';
import { sumOf } from '../../figures/sums';
import type { ActionScriptEntry, ScriptStreet } from '../../handHistory/handRecord';
import type { Card } from '../../handHistory/parsedHand';
import { boardOf, displayUnit, isAction, type ReplayHand } from './hand/replayHand';

/** Where a replay stands. Before the first entry the blinds are shown, or an empty table before the flop. */
export type ReplayPosition = {
  hand: ReplayHand | null;
  /** The last entry of the script that is shown; -1 is before the first. */
  currentActionIndex: number;
  showBlindsPhase: boolean;
};
export type ReplayStreet = 'blinds' | 'posts' | ScriptStreet;

export const isInBlindsPhase = ({ currentActionIndex, showBlindsPhase }: ReplayPosition) =>
  currentActionIndex === -1 && showBlindsPhase;

export const shownEntries = ({ hand, currentActionIndex }: ReplayPosition): ActionScriptEntry[] =>
  hand?.actionScript?.slice(0, currentActionIndex + 1) ?? [];

export function streetAt(replay: ReplayPosition): ReplayStreet {
  if (replay.hand && isInBlindsPhase(replay)) return 'blinds';
  return shownEntries(replay).findLast(entry => entry.isNewStreet)?.street ?? 'preflop';
}

export function isShowdownAt(replay: ReplayPosition): boolean {
  const shown = shownEntries(replay);
  const last = shown.at(-1);
  if (!replay.hand || !last) return false;
  if (last.street === 'showdown') return true;
  if (streetAt(replay) === 'river' && shown.length === replay.hand.actionScript?.length) return true;
  return boardOf(replay.hand).length === 5 && shown.some(isCollect);
}

const CARDS_DEALT: Partial<Record<ReplayStreet, number>> = { flop: 3, turn: 4, river: 5, showdown: 5 };

export const boardAt = (replay: ReplayPosition): Card[] =>
  replay.hand ? boardOf(replay.hand).slice(0, CARDS_DEALT[streetAt(replay)] ?? 0) : [];

export const isCollect = (entry: ActionScriptEntry | undefined) => isAction(entry) && entry.action.type === 'collect';

/** What everybody posted, or the blinds where the hand tells no posts. */
function blindsTotal({ posts = [], header }: ReplayHand): number {
  if (posts.length === 0) return (header?.sb || 0) + (header?.bb || 0);
  return roundChips(sumOf(posts, ({ amount }) => Number(amount) || 0));
}

/** The pot with everything that lies in front of the players. Null while it is being paid out. */
export function potAt(replay: ReplayPosition): number | null {
  const shown = shownEntries(replay);
  if (!replay.hand || isCollect(shown.at(-1))) return null;
  return lastPot(shown) || blindsTotal(replay.hand);
}

const lastPot = (shown: ActionScriptEntry[]) =>
  shown.reduce((pot, entry) => Math.max(0, (isAction(entry) && entry.action.potAfter) || 0) || pot, 0);

/** The pot as a text with two decimals, "0" before the first action. */
export function potTextAt(replay: ReplayPosition, displayAsBB: boolean): string | null {
  const { hand } = replay;
  const shown = shownEntries(replay);
  if (!hand || isCollect(shown.at(-1))) return null;
  const last = shown.filter(isAction).findLast(({ action }) => action.potAfter != null);
  const pot = isInBlindsPhase(replay) ? blindsTotal(hand) : last?.action.potAfter;
  return pot == null ? '0' : (Math.max(0, pot) / displayUnit(hand, displayAsBB)).toFixed(2);
}

/** Where each street begins in the script. Null for a street that was never reached. */
export function streetIndicesOf(hand: ReplayHand | null) {
  const script = hand?.actionScript ?? [];
  const indexOf = (street: ScriptStreet) => {
    const index = script.findLastIndex(entry => entry.isNewStreet && entry.street === street);
    return index === -1 ? null : index;
  };
  return {
    blindsIndex: -1,
    preflopIndex: indexOf('preflop') ?? (script.length > 0 ? 0 : null),
    flopIndex: indexOf('flop'),
    turnIndex: indexOf('turn'),
    riverIndex: indexOf('river'),
    showdownIndex: indexOf('showdown'),
  };
}
