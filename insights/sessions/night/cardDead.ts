import { sumOf } from '../../../figures/sums';
import type { Card } from '../../../poker/cards';
import { largestOf, type SignalHand } from './nightHands';

/** The longest stretch of hands in which the hero put no money in. */
export type CardDeadSignal = { longestFoldRun: number; vpipPct: number; fired: boolean; bodyCopy: string };

/** What came after such a stretch. */
export type CardDeadChapter = {
  run: number;
  windowHands: number;
  netBb: number;
  doubleUps: number;
  kind: 'doubled' | 'recovered' | 'collapsed';
  /** The hand that turned it. */
  pivot: { handId: number; heroCards: Card[]; bb: number } | null;
};

const LEAST_HANDS = 20;
export const LONG_FOLD_RUN = 12;

export function readCardDead(hands: SignalHand[]): CardDeadSignal | null {
  if (hands.length < LEAST_HANDS) return null;
  const longestFoldRun = Math.max(0, ...foldRunsOf(hands).map(({ run }) => run));
  const vpipPct = (100 * hands.filter(({ isVpip }) => isVpip).length) / hands.length;
  return {
    longestFoldRun,
    vpipPct,
    fired: longestFoldRun >= LONG_FOLD_RUN,
    bodyCopy: `Card-dead stretch of ${longestFoldRun} hands folded in a row (${vpipPct.toFixed(0)}% VPIP on the session). Patience, not a leak.`,
  };
}

type FoldRun = { run: number; end: number };

/** `end` is the place behind the last fold. */
function foldRunsOf(hands: SignalHand[]): FoldRun[] {
  const runs: FoldRun[] = [];
  let run = 0;
  for (const [place, { isVpip }] of hands.entries()) {
    if (!isVpip) run++;
    else if (run > 0) runs.push({ run, end: place });
    if (isVpip) run = 0;
  }
  return run > 0 ? [...runs, { run, end: hands.length }] : runs;
}

const WINDOW = { least: 3, most: 20 };
const DOUBLE_UP_BB = 90;

/** The stretch after which most happened. Null when nothing worth telling did. */
export function readCardDeadChapter(hands: SignalHand[], leastRun: number): CardDeadChapter | null {
  const candidates = foldRunsOf(hands)
    .filter(({ run }) => run >= leastRun)
    .map(({ run, end }) => {
      const after = hands.slice(end, end + WINDOW.most);
      const doubleUps = after.filter(({ bb }) => bb >= DOUBLE_UP_BB).length;
      return { run, after, doubleUps, netBb: sumOf(after, ({ bb }) => bb) };
    })
    .filter(({ after }) => after.length >= WINDOW.least)
    // Who doubled up and lost it all again has nothing to tell.
    .filter(({ netBb, doubleUps }) => Math.abs(netBb) >= DOUBLE_UP_BB || (doubleUps > 0 && netBb >= 0));
  const chapter = largestOf(candidates, ({ netBb, doubleUps }) => Math.max(Math.abs(netBb), 120 * doubleUps));
  if (!chapter) return null;

  const { run, after, doubleUps, netBb } = chapter;
  const kind = netBb < 0 ? 'collapsed' : doubleUps > 0 ? 'doubled' : 'recovered';
  const pivot = largestOf(
    after.filter(({ heroCards }) => heroCards.length === 2),
    ({ bb }) => (kind === 'collapsed' ? -bb : bb),
  );
  return {
    run,
    windowHands: after.length,
    netBb: Math.round(netBb),
    doubleUps,
    kind,
    pivot: pivot ? { handId: pivot.handId, heroCards: pivot.heroCards, bb: Math.round(pivot.bb) } : null,
  };
}
