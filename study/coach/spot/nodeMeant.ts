import { type ActionKind, actionKindOf, actionSizeOf, isSizedAggression } from '../../../poker/actionCodes';
import { otherSide, type SolveSide } from '../../../poker/solverNode';
import { BIG_BLIND_CHIPS, type StreetNode } from '../../../solver/street';
import type { Asked, SupposedPlay } from '../question/asked';
import { kindOf, SIZED } from '../question/deeds';
import type { AskedSize } from '../question/sizes';

/** A line of play on a street, what can be done behind it, and the pot there. */
type Line = Pick<StreetNode, 'history' | 'menu' | 'pot'>;

type Meant = Pick<Asked, 'supposed' | 'plays'> & {
  /** What was done on the street, as the solve has it. */
  played: readonly string[];
  /** The player's side. */
  side: SolveSide;
};

/** What is supposed is hardly ever left out. */
const LEFT_OUT = 5;
/** A bet is no raise, and where an all-in is meant, the largest size comes nearest. An all-in itself is a raise, too. */
const OTHER_KIND = { bet: 2, 'all-in': 1.2, isAllIn: 0.3 };
/** What can't be done there can't be asked about. */
const IMPOSSIBLE = 3;
/** A bet or raise of his own is what he would have spoken of. */
const OWN_RAISE = 1;
/** Where a line ends before what was played. */
const CUT_SHORT = 0.4;

/** The lines that a question may lead to: those that are least far from what was played and from what it supposes. */
export function nearestLines<Some extends Line>(lines: readonly Some[], meant: Meant): Some[] {
  const distances = lines.map(line => distanceOf(line, meant));
  const least = Math.min(...distances);
  return lines.filter((_, place) => distances[place] === least);
}

function distanceOf({ history, menu, pot }: Line, { supposed, plays, played, side }: Meant): number {
  let distance = 0;
  let behind = history.length;
  // The last play that is supposed stands last, and the others somewhere before it.
  for (const play of supposed.toReversed()) {
    const place = history.findLastIndex((code, at) => at < behind && isSuch(play, code, moverAt(at) === side));
    if (place < 0) {
      distance += play.isTold ? 0 : LEFT_OUT;
      continue;
    }
    const code = history[place]!;
    const size = distanceOfSize(play.size, { code, played: played[place], potChips: potBefore(history, place, pot) });
    distance += size + distanceOfKind(kindOf(play.deed), code) + (behind - place - 1);
    behind = place;
  }
  // Nobody has spoken of the plays before that, so they are those that were played.
  const shared = sharedBy(history, played);
  const unspoken = supposed.length > 0 ? behind : history.length;
  distance += Math.max(0, unspoken - shared) + (played.length - shared) * CUT_SHORT;
  const isOwnRaise = (code: string, at: number) => isSizedAggression(code) && moverAt(shared + at) === side;
  distance += history.slice(shared, unspoken).filter(isOwnRaise).length * OWN_RAISE;
  return distance + (plays.length === 0 || plays.some(deed => canPlay(kindOf(deed), menu)) ? 0 : IMPOSSIBLE);
}

const isSuch = ({ isOwn, deed }: SupposedPlay, code: string, isOwnCode: boolean) =>
  isOwn === isOwnCode &&
  (actionKindOf(code) === kindOf(deed) || (isSizedAggression(code) && SIZED.includes(kindOf(deed))));

function canPlay(kind: ActionKind, menu: readonly string[]): boolean {
  if (!SIZED.includes(kind)) return menu.some(code => actionKindOf(code) === kind);
  return menu.some(isSizedAggression) && (kind === 'all-in' || (kind === 'raise') === menu.includes('F'));
}

function distanceOfKind(kind: ActionKind, code: string): number {
  const other = actionKindOf(code);
  if (other === kind) return 0;
  if (kind === 'all-in') return OTHER_KIND['all-in'] + 1 / (1 + actionSizeOf(code));
  return other === 'all-in' ? OTHER_KIND.isAllIn : OTHER_KIND.bet;
}

function distanceOfSize(
  size: AskedSize | null,
  { code, played, potChips }: { code: string; played: string | undefined; potChips: number },
): number {
  const chips = actionSizeOf(code);
  const playedChips = actionSizeOf(played ?? '');
  if (!size || !Number.isFinite(chips) || chips === 0) return code === played ? 0 : 0.1;
  if ('than' in size) return playedChips > 0 && (size.than === 'larger') === chips > playedChips ? 0 : 0.5;
  // Who names a size means it.
  return 2 * timesApart(chips, chipsOf(size, { potChips, otherChips: playedChips })!);
}

/** The pot before one of the plays that led to it. */
export function potBefore(history: readonly string[], place: number, potChips: number): number {
  const putIn = (plays: readonly string[]) => {
    const chips: Record<SolveSide, number> = { oop: 0, ip: 0 };
    for (const [at, code] of plays.entries()) {
      const [mover, other] = [moverAt(at), otherSide(moverAt(at))];
      chips[mover] = isSizedAggression(code)
        ? actionSizeOf(code)
        : actionKindOf(code) === 'call'
          ? chips[other]
          : chips[mover];
    }
    return chips.oop + chips.ip;
  };
  return Math.max(1, potChips - putIn(history) + putIn(history.slice(0, place)));
}

/** Null for "bigger". */
export function chipsOf(size: AskedSize, beside: { potChips: number; otherChips: number }): number | null {
  if ('than' in size) return null;
  if ('potShare' in size) return size.potShare * beside.potChips;
  const isOfOther = size.unit === 'times' || size.unit === 'asMuch';
  return size.bb * (isOfOther ? beside.otherChips : BIG_BLIND_CHIPS);
}

/** 0 for two bets of the same size. */
export const timesApart = (oneChips: number, otherChips: number) => Math.abs(Math.log(oneChips / otherChips)) || 0;

/** The first of a street is out of position, and then they take turns. */
export const moverAt = (place: number): SolveSide => (place % 2 === 0 ? 'oop' : otherSide('oop'));

/** So many plays two lines have in common. */
export function sharedBy(one: readonly string[], other: readonly string[]): number {
  const parted = one.findIndex((code, place) => code !== other[place]);
  return parted < 0 ? one.length : parted;
}
