/*
 * Reads patterns out of the results and scores of a night: showdown against other winnings, the
 * shape of the running sum, large pots, play after a large loss, and a long stretch spent far
 * below the start. Each reader is a pure function over the hands or over figures already summed,
 * and returns numbers, mostly with a finished sentence. STACK_BB is the common measure of a large
 * result in three of them. Two readers depend on the hands being in the order of play, since they
 * look at what followed.
 */
import { meanOf, sumOf } from '../../../figures/sums';
import { pluralS } from '../../../words/forms';
import { bbText } from '../figures';
import type { SignalHand } from './nightHands';
import { giveBackOf } from './sessionArc';

/** What was won at showdowns, and what without them. */
export type RedLine = {
  showdownBb: number;
  nonShowdownBb: number;
  totalBb: number;
  showdownHands: number;
  nonShowdownHands: number;
  headline: string;
  bodyCopy: string;
};

export function readRedLine(hands: SignalHand[]): RedLine | null {
  if (hands.length === 0) return null;
  const showdowns = hands.filter(({ isShowdown }) => isShowdown);
  const others = hands.filter(({ isShowdown }) => !isShowdown);
  const showdownBb = sumOf(showdowns, ({ bb }) => bb);
  const nonShowdownBb = sumOf(others, ({ bb }) => bb);
  // Both sides must be more than 2 BB from zero, so that tiny sums do not count as a pattern.
  const isLeak = nonShowdownBb < -2 && showdownBb > 2;
  return {
    showdownBb,
    nonShowdownBb,
    totalBb: showdownBb + nonShowdownBb,
    showdownHands: showdowns.length,
    nonShowdownHands: others.length,
    headline: isLeak ? 'Your red line is the leak' : 'Showdown vs non-showdown',
    bodyCopy: redLineBody(isLeak, showdownBb, nonShowdownBb),
  };
}

/**
 * The two strong readings need opposite signs. All other splits, such as both won or both near
 * zero, get the neutral sentence.
 */
function redLineBody(isLeak: boolean, showdownBb: number, nonShowdownBb: number): string {
  const [showdown, nonShowdown] = [bbText(showdownBb), bbText(nonShowdownBb)];
  if (isLeak) {
    return `You won at showdown (${showdown}) but bled the non-showdown line (${nonShowdown}). The leak is in pots that never reached showdown: give-ups, missed bluffs, fold-too-much.`;
  }
  if (nonShowdownBb > 2 && showdownBb < -2) {
    return `Your non-showdown line is healthy (${nonShowdown}); the red ink came at showdown (${showdown}), which is mostly variance.`;
  }
  return `Showdown ${showdown} and non-showdown ${nonShowdown} split your result.`;
}

/** The course of a night in one word. */
export type ArcShape = {
  shape: Shape;
  peakBb: number;
  troughBb: number;
  finalBb: number;
  giveBackBb: number | null;
  /** What was won back since the lowest point. */
  recoveredBb: number | null;
  headline: string;
  bodyCopy: string;
};
type Shape = 'roller-coaster' | 'comeback' | 'blowup' | 'steady-climb' | 'steady-slide' | 'flat';

type Course = { peak: number; trough: number; final: number; swing: number };

const LARGE_SWING_BB = 60;
/**
 * A swing of 70 dwarfs a final of 15, as 4 * 15 is 60, but not one of 20. A final of 0 is dwarfed
 * by any swing above 0. The story uses the same test to check its wording.
 */
export const dwarfsResult = ({ swing, final }: Pick<Course, 'swing' | 'final'>) => swing > 4 * Math.abs(final);

// The first one that holds counts.
const SHAPES: { shape: Shape; when: (course: Course) => boolean }[] = [
  { shape: 'roller-coaster', when: c => c.swing > LARGE_SWING_BB && dwarfsResult(c) },
  { shape: 'comeback', when: c => c.trough < -15 && c.final >= c.trough + 25 && c.final > -5 },
  { shape: 'blowup', when: c => c.peak > 15 && c.final <= c.peak - 25 && c.final < c.peak / 2 },
  { shape: 'steady-climb', when: c => c.final > 12 && c.trough > -12 },
  { shape: 'steady-slide', when: c => c.final < -12 && c.peak < 12 },
  { shape: 'roller-coaster', when: c => c.swing > LARGE_SWING_BB },
  { shape: 'flat', when: () => true },
];

const SHAPE_TEXTS: Record<Shape, { headline: string; body: (arc: Omit<ArcShape, 'headline' | 'bodyCopy'>) => string }> =
  {
    comeback: {
      headline: 'You clawed it back',
      // The recovery cannot be null here: a comeback has a trough under -15 and ends at least 25
      // above it.
      body: arc =>
        `Down to ${bbText(arc.troughBb)} before clawing back to ${bbText(arc.finalBb)}. A ${bbText(arc.recoveredBb!)} recovery.`,
    },
    blowup: {
      headline: 'You gave back the lead',
      // The give-back cannot be null here: a blowup has a peak above 15 and ends at least 25 below
      // it. Loosening either rule in SHAPES would break these texts.
      body: arc =>
        `Up to ${bbText(arc.peakBb)} at the peak, then gave back ${arc.giveBackBb!.toFixed(1)} BB to finish ${bbText(arc.finalBb)}.`,
    },
    'steady-climb': { headline: 'A steady climb', body: arc => `A steady climb to ${bbText(arc.finalBb)}.` },
    'steady-slide': { headline: 'A steady slide', body: arc => `A steady slide to ${bbText(arc.finalBb)}.` },
    'roller-coaster': {
      headline: 'A roller-coaster night',
      body: arc =>
        `A swingy night between ${bbText(arc.troughBb)} and ${bbText(arc.peakBb)}, finishing ${bbText(arc.finalBb)}.`,
    },
    flat: { headline: 'A flat night', body: arc => `A flat session, finishing ${bbText(arc.finalBb)}.` },
  };

/**
 * Expects a peak of at least 0 and a trough of at most 0. With 40, -5 and a final 10 the swing of
 * 45 is too small for a roller-coaster, the final is 30 under the peak and below half of it, and
 * the shape is a blowup.
 */
export function readArcShape(peakBb: number, troughBb: number, finalBb: number): ArcShape {
  const course = { peak: peakBb, trough: troughBb, final: finalBb, swing: peakBb - troughBb };
  // The last entry accepts everything, so something is always found. It has to stay last, or the
  // entries after it would be out of reach.
  const { shape } = SHAPES.find(({ when }) => when(course))!;
  // A dip of 5 BB or less is no low point to recover from.
  const recoveredBb = troughBb < -5 && finalBb > troughBb ? finalBb - troughBb : null;
  const arc = { shape, peakBb, troughBb, finalBb, giveBackBb: giveBackOf(peakBb, finalBb), recoveredBb };
  const { headline, body } = SHAPE_TEXTS[shape];
  return { ...arc, headline, bodyCopy: body(arc) };
}

/** Much of a stack. */
const STACK_BB = 40;

/** The hands in which a stack, or much of one, changed hands. */
export type StackOff = { count: number; won: number; lost: number; netBb: number; fired: true; bodyCopy: string };

export function readStackOffs(hands: SignalHand[]): StackOff | null {
  // Goes by the size of the result alone, so a large pot counts whether or not anybody was all in.
  const pots = hands.filter(({ bb }) => Math.abs(bb) >= STACK_BB);
  if (pots.length === 0) return null;
  const won = pots.filter(({ bb }) => bb > 0).length;
  // No pot here can be 0, so whatever was not won was lost.
  const lost = pots.length - won;
  const netBb = sumOf(pots, ({ bb }) => bb);
  return {
    count: pots.length,
    won,
    lost,
    netBb,
    fired: true,
    bodyCopy: `${pots.length} all-in pot${pluralS(pots.length)} this session: ${won} won, ${lost} lost, netting ${bbText(netBb)}. These are the hands that decided the night.`,
  };
}

/** Whether the hero played worse after he lost a stack. */
export type TiltAfterLoss = {
  triggerCount: number;
  baselineMeanScore: number;
  postLossMeanScore: number;
  scoreDrop: number;
  fired: boolean;
  bodyCopy: string;
};

const HANDS_AFTER_LOSS = 15;

/** Null when too few hands were analysed. A hand after two losses counts for both. */
export function readTiltAfterLoss(hands: SignalHand[]): TiltAfterLoss | null {
  // Hands without a score are left out of the means instead of counting as 0.
  const scoresOf = (list: SignalHand[]) => list.flatMap(({ score }) => score ?? []);
  const scores = scoresOf(hands);
  const losses = hands.filter(({ bb }) => bb <= -STACK_BB);
  // The window is 15 hands long, analysed or not, and starts after the lost hand itself. It relies
  // on index being the hand's place in this list, so a filtered list would shift it.
  const after = losses.flatMap(({ index }) => scoresOf(hands.slice(index + 1, index + 1 + HANDS_AFTER_LOSS)));
  // Three scores after a loss also imply that there was a loss, so the texts below have one to
  // speak of.
  if (scores.length < 8 || after.length < 3) return null;

  // The baseline covers the whole night, including the hands after the losses. A mean of 74
  // against 66 after them is a drop of 8, which fires from 6 on.
  const baselineMeanScore = meanOf(scores, score => score);
  const postLossMeanScore = meanOf(after, score => score);
  const scoreDrop = baselineMeanScore - postLossMeanScore;
  const fired = scoreDrop >= 6;
  return {
    triggerCount: losses.length,
    baselineMeanScore,
    postLossMeanScore,
    scoreDrop,
    fired,
    bodyCopy: fired
      ? `After a stack-off loss your decision quality dropped ${scoreDrop.toFixed(0)} points across the next hands. That post-loss window is where the leak compounds.`
      : `Your decisions held steady after losing a stack (${losses.length} time${pluralS(losses.length)}). No measurable post-loss tilt this session.`,
  };
}

/** Whether the hero played on for long although he was stuck. */
export type NoStopLoss = { fired: boolean; depthBb: number; handsStuck: number };

/**
 * At a fifth of the night, the least of 40 asks for a night of 200 hands, and the most of 100 is
 * reached at 500.
 */
const STUCK_HANDS = { least: 40, most: 100, share: 0.2 };

export function readNoStopLoss(hands: SignalHand[]): NoStopLoss {
  const handsStuck = Math.min(STUCK_HANDS.most, Math.floor(hands.length * STUCK_HANDS.share));
  let total = 0;
  const totals = hands.map(({ bb }) => {
    total += bb;
    return total;
  });
  // Counted from the length because slice(-0) would take everything. With no hands to look at, the
  // maximum is -Infinity, and the test for the least number catches that.
  const highest = Math.max(...totals.slice(totals.length - handsStuck));
  // The highest sum of the stretch must be at -40 or lower, so one brief climb above that clears
  // the night.
  if (handsStuck < STUCK_HANDS.least || highest > -STACK_BB) return { fired: false, depthBb: 0, handsStuck: 0 };
  // The depth is the shallowest point of the stretch. If the last 60 of 300 hands ran between -90
  // and -45, it is 45.
  return { fired: true, depthBb: Math.round(-highest), handsStuck };
}
