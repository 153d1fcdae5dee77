import { groupBy } from '../../figures/groupBy';
import { roundTo } from '../../figures/rounding';
import { sumOf } from '../../figures/sums';
import { type Play, playOf } from '../../poker/actionCodes';
import type { ChainPolicy } from '../steps/stepChain';

/** What the hand does most. All sizes of a bet are one action. */
export type PlayedAction = {
  /** The most played size. */
  code: string;
  play: Play;
  /** How often it is done, with any size. */
  share: number;
  /** What it earns more than the best other action, in solver chips. Null where the solve has no values. */
  gap: number | null;
  register: Register;
};
/** How clearly the solver decides. */
type Register = 'clear' | 'lean' | 'close';

/** Who does something so often has no doubt. */
export const CLEAR_SHARE = 0.9;
/** So few solver chips between two actions mean nothing: a solve is exact to a small part of the pot. */
export const evenGapIn = (potChips: number) => Math.max(1.5, 0.01 * potChips);

export function playedAction({ mix }: Pick<ChainPolicy, 'mix'>, isFacing: boolean, potChips: number): PlayedAction {
  const byPlay = [...groupBy(mix, ({ label }) => playOf(label, isFacing))].map(([play, same]) => ({
    play,
    same,
    share: sumOf(same, ({ freq }) => freq),
  }));
  const [most] = byPlay.sort((a, b) => b.share - a.share);
  if (!most) throw new Error('playedAction: the hand has no actions');
  const { play, same, share } = most;
  const top = same[0]!;
  const others = mix.filter(action => !same.includes(action));
  const hasValues = others.length > 0 && mix.some(({ ev }) => ev !== 0);
  const gap = hasValues ? roundTo(top.ev - Math.max(...others.map(({ ev }) => ev)), 2) : null;
  return { code: top.label, play, share, gap, register: registerOf(share, gap, evenGapIn(potChips)) };
}

/** Where the solve has no values, only how often something is done can tell. */
function registerOf(share: number, gap: number | null, evenGap: number): Register {
  if (share >= CLEAR_SHARE) return 'clear';
  if (gap === null) return share < 0.65 ? 'close' : 'clear';
  if (Math.abs(gap) <= evenGap) return 'close';
  return Math.abs(gap) <= 3 * evenGap ? 'lean' : 'clear';
}
