import { roundTo } from '../figures/rounding';
import { sumOf } from '../figures/sums';
import { type ActionKind, actionKindOf, findActionKind, isBetOrRaise, type Play, playOf } from '../poker/actionCodes';

/**
 * What the solver does most. Its sizes are one play: who bets in three sizes bets, however rare each is beside the check. An all-in
 * is a play of its own, and nobody is told to put his stack in where the solver does so less than every second time.
 */
export function choiceOf<Play>(
  plays: readonly Play[],
  shareOf: (play: Play) => number,
  kindOf: (play: Play) => ActionKind | null | undefined,
): Play | undefined {
  const mostOf = (some: readonly Play[]) =>
    some.reduce<Play | undefined>((most, play) => (most && shareOf(most) >= shareOf(play) ? most : play), undefined);
  const half = sumOf(plays, shareOf) / 2;
  const named = plays.filter(play => kindOf(play) !== 'all-in' || shareOf(play) > half);
  const sized = named.filter(play => ['bet', 'raise'].includes(kindOf(play) ?? ''));
  const other = mostOf(named.filter(play => !sized.includes(play)));
  const lead = sumOf(sized, shareOf) - (other ? shareOf(other) : 0);
  return mostOf(lead > 0 ? sized : lead < 0 ? [other!] : named);
}

/** How often the solver plays so. A bet or a raise counts in every size. */
export const shareInAnySize = (plays: readonly { actionId: string; frequency: number }[], asked: string) =>
  plays
    .filter(({ actionId }) => actionId === asked || (isBetOrRaise(asked) && isBetOrRaise(actionId)))
    .reduce((sum, { frequency }) => sum + frequency, 0);

/** A play as the solver sees it with one hand. */
type SolvedPlay = {
  actionId?: string;
  /** From 0 to 1. */
  frequency: number;
  evBb: number;
  /** What it gives up against the solver's choice. 0 where the solve can't tell them apart, missing where it can't judge. */
  lossBb?: number;
  isSlowPlay?: true;
};

/** What the solver plays less often is no advice, whatever it seems to win: nobody has learned to answer it. */
const ADVISED_FROM = 0.05;

/**
 * The play that a good player would name, which is what the solver does most; those that are as good; and the best of the others.
 * Where the hand is strong enough to wait, nothing else is worth comparing.
 */
export function bestPlayOf<Play extends SolvedPlay>(plays: readonly Play[]) {
  const isSized = ({ actionId = '' }: SolvedPlay) => isBetOrRaise(actionId);
  const best = choiceOf(
    plays,
    ({ frequency }) => frequency,
    ({ actionId }) => findActionKind(actionId),
  );
  const others = plays.filter(play => play !== best).sort((a, b) => b.frequency - a.frequency);
  const worse = others.flatMap(play => (play.lossBb ? { ...play, lossBb: play.lossBb } : []));
  const slowPlay = others.find(({ isSlowPlay }) => isSlowPlay);
  worse.sort((a, b) => a.lossBb - b.lossBb);
  return {
    best,
    // Who may raise may call: that needs nobody to answer it.
    equals: others.filter(
      play =>
        play.lossBb === 0 &&
        (play.frequency >= ADVISED_FROM || (play.actionId === 'C' && isSized(best!))) &&
        play !== slowPlay,
    ),
    slowPlay,
    // Another size says little about a bet.
    next: slowPlay ? undefined : (worse.find(play => !(best && isSized(best) && isSized(play))) ?? worse[0]),
  };
}

/** The same of an answer to the player's question. Older ones don't say what a play gives up, so what earns the most is best. */
export function answeredPlayOf<Play extends SolvedPlay>(plays: readonly Play[]): ReturnType<typeof bestPlayOf<Play>> {
  if (plays.some(({ lossBb }) => lossBb !== undefined)) return bestPlayOf(plays);
  const [best, next] = plays.toSorted((a, b) => b.evBb - a.evBb);
  return { best, equals: [], slowPlay: undefined, next: next && { ...next, lossBb: best!.evBb - next.evBb } };
}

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
/** Who does something less often does the other, too. */
const LEAN_SHARE = 0.65;
/** In solver chips. */
const [CLOSE_GAP, LEAN_GAP] = [1.5, 4];

export function solversPlay(mix: readonly MixedAction[], isFacing: boolean): SolversPlay {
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
  const clearness = clearnessOf(share, gap);
  const isCostly = gap === null || Math.abs(gap) > LEAN_GAP;
  const register = clearness === 'lean' && isCostly ? 'clear' : clearness;
  return { code: top.label, play, share, gap, clearness, register };
}

function clearnessOf(share: number, gap: number | null): Clearness {
  if (share >= CLEAR_SHARE) return 'clear';
  return share < LEAN_SHARE || (gap !== null && Math.abs(gap) <= CLOSE_GAP) ? 'close' : 'lean';
}
