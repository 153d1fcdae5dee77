import { roundTo } from '../figures/rounding';
import { sumOf } from '../figures/sums';
import { actionKindOf, type Play, playOf } from '../poker/actionCodes';
import { choiceOf } from './bestPlay';

/** An action of the solve, by its code, and what it earns in solver chips. The most played one comes first. */
type MixedAction = { label: string; freq: number; ev: number };

/** What the hand does most. All sizes of a bet are one action. */
export type SolversPlay = {
  /** The most played size. */
  code: string;
  play: Play;
  /** How often it is done, with any size. */
  share: number;
  /** What it earns more than the best other action, in solver chips. Null where the solve has no values. */
  gap: number | null;
  /** How clearly it decides: what it often does in another way is no clear one, whatever that costs. */
  clearness: Clearness;
  /** How plainly it is spoken of, which is also by what the others cost. */
  register: Clearness;
};
type Clearness = 'clear' | 'lean' | 'close';

/** Who does something so often has no doubt. */
export const CLEAR_SHARE = 0.9;
/** So few solver chips between two actions mean nothing: a solve is exact to a small part of the pot. */
export const evenGapIn = (potChips: number) => Math.max(1.5, 0.01 * potChips);

export function solversPlay(mix: readonly MixedAction[], isFacing: boolean, potChips: number): SolversPlay {
  const top = choiceOf(
    mix,
    ({ freq }) => freq,
    ({ label }) => actionKindOf(label),
  );
  if (!top) throw new Error('solversPlay: the hand has no actions');
  const play = playOf(top.label, isFacing);
  const same = mix.filter(({ label }) => playOf(label, isFacing) === play);
  const share = sumOf(same, ({ freq }) => freq);
  const others = mix.filter(action => !same.includes(action));
  const hasValues = others.length > 0 && mix.some(({ ev }) => ev !== 0);
  const gap = hasValues ? roundTo(top.ev - Math.max(...others.map(({ ev }) => ev)), 2) : null;
  const evenGap = evenGapIn(potChips);
  const clearness = clearnessOf(share, gap, evenGap);
  const isCostly = gap === null || Math.abs(gap) > 3 * evenGap;
  const register = clearness === 'lean' && isCostly ? 'clear' : clearness;
  return { code: top.label, play, share, gap, clearness, register };
}

/** Where the solve has no values, only how often something is done can tell. */
function clearnessOf(share: number, gap: number | null, evenGap: number): Clearness {
  if (share >= CLEAR_SHARE) return 'clear';
  return (gap === null ? share < 0.65 : Math.abs(gap) <= evenGap) ? 'close' : 'lean';
}
