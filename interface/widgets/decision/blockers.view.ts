/*
 * Judges what the hero's cards remove from the other range and puts it into words, free of any
 * markup. Whether he faces a bet decides which verdict fits, as blocking means different things
 * for a call and for a bet. Verdicts name tones that the components translate into colours. The
 * advice goes further and looks at the kinds of hands blocked most and at the board.
 */
import type { DecisionBlockers, DecisionBoard, DecisionSnapshot } from '../../../study/decisionSnapshot';
import { getDecisionContext } from '../../replay';
import { whole } from './figures';
import { handFeatureLabel } from './handFeatureLabel';

type BlockedClass = NonNullable<DecisionBlockers['topBlocked']>[number];
export type BlockerTone = 'good' | 'fair' | 'bluff' | 'quiet' | 'poor';
export type BlockerVerdict = {
  /** Parts in the colour of what they are about. */
  line: { text: string; tone?: BlockerTone }[];
  value: BlockerTone;
  bluffs: BlockerTone;
  centre: BlockerTone;
};

/** Against a bet one wants to take value hands away from the other range and leave its bluffs. */
export function isCalling(snapshot: DecisionSnapshot | null | undefined): boolean {
  const scenario = getDecisionContext(snapshot)?.scenario;
  return scenario === 'facing_bet' || scenario === 'facing_raise';
}

/** Whether the hand may be called a bluff-catcher. Tags that say what the solver does with it can deny that. */
function mayCatchBluffs(snapshot: DecisionSnapshot | null | undefined): boolean {
  // With no action tags the name is allowed. Once there are some, one of them must be exactly the
  // bluff-catching call.
  const actions = (snapshot?.solverTags ?? []).filter(tag => tag.startsWith('[ACTION:'));
  return actions.length === 0 || actions.includes('[ACTION:CALL:BLUFF_CATCH]');
}

export function callingVerdict(
  { valueBlockedPct: valuePct = 0, bluffsUnblockedPct: bluffsPct = 0 }: DecisionBlockers,
  snapshot: DecisionSnapshot | null | undefined,
): BlockerVerdict {
  // Each figure is coloured by its own threshold, independent of the overall verdict.
  const tones = { value: valuePct >= 10 ? 'good' : 'quiet', bluffs: bluffsPct >= 70 ? 'good' : 'quiet' } as const;
  const line = (text: string) => [{ text }];
  // 12 percent of value and 75 of bluffs make an excellent bluff-catcher, unless the tags deny it.
  // With 65 of bluffs, or a denial, the verdict is "fair".
  if (valuePct >= 10) {
    return bluffsPct >= 70 && mayCatchBluffs(snapshot)
      ? {
          ...tones,
          centre: 'good',
          line: line(`Excellent bluff-catcher — blocks ${whole(valuePct)}% of value, bluffs remain`),
        }
      : { ...tones, centre: 'fair', line: line(`Blocks ${whole(valuePct)}% of villain's value range`) };
  }
  // Reached only below 10 percent of value. 55 percent unblocked reads as "Blocking 45% of
  // bluffs".
  if (bluffsPct < 60) {
    const text = `Blocking ${whole(100 - bluffsPct)}% of bluffs — calling less attractive`;
    return { ...tones, centre: 'poor', line: line(text) };
  }
  return { ...tones, centre: 'quiet', line: line('Minor blocker effects for this call') };
}

/** For a bet it matters who calls. Where only a solve without a read is there, its value hands stand for them. */
export function bettingVerdict({ valueBlockedPct = 0, callsBlockedPct }: DecisionBlockers): BlockerVerdict {
  // A given 0 counts as an answer and does not fall back. Below 8 favours value, from 15 favours
  // bluffing, and 8 up to 15 is neutral.
  const blockedPct = callsBlockedPct ?? valueBlockedPct;
  if (blockedPct < 8) {
    return {
      value: 'good',
      bluffs: 'quiet',
      centre: 'good',
      line: [
        { text: 'Unblocks calling hands — good for ' },
        { text: 'value', tone: 'good' },
        { text: ', poor for ' },
        { text: 'bluffing', tone: 'bluff' },
      ],
    };
  }
  if (blockedPct >= 15) {
    return {
      value: 'bluff',
      bluffs: 'quiet',
      centre: 'bluff',
      line: [
        { text: 'Blocks calling hands — good for ' },
        { text: 'bluffing', tone: 'bluff' },
        { text: ', poor for ' },
        { text: 'value', tone: 'quiet' },
      ],
    };
  }
  const text = 'Neutral card removal — neither helps nor hurts significantly';
  return { value: 'quiet', bluffs: 'quiet', centre: 'quiet', line: [{ text }] };
}

/**
 * The pattern recognises a draw the name already mentions, so that it isn't added twice.
 */
const DRAW_NAMES = [
  { flag: 'FLUSH_DRAW', short: 'FD', words: /flush/i },
  { flag: 'OESD', short: 'OESD', words: /oesd|straight/i },
  { flag: 'GUTSHOT', short: 'GS', words: /gutshot/i },
];

/** "Top Pair + FD+GS" */
export function blockedClassName({ name, archetype }: BlockedClass): string {
  if (!name) return 'Unknown';
  const words = name.replace(/\bw\//g, 'with');
  // "Top Pair w/ Flush Draw" with flags for flush draw and gutshot becomes "Top Pair with Flush
  // Draw + GS". Unknown flags drop out.
  const draws = (archetype?.drawFlags ?? []).flatMap(flag => {
    const draw = DRAW_NAMES.find(known => known.flag === flag);
    return draw && !draw.words.test(words) ? draw.short : [];
  });
  return draws.length > 0 ? `${words} + ${draws.join('+')}` : words;
}

/**
 * Accepts numbers written as text; what is missing or not a number counts as 0, which keeps sums
 * and sorting sound.
 */
export const percentageOf = ({ percentage }: BlockedClass) => Number(percentage) || 0;

/** The classes that lose most. Those of one name count as one. */
export function keyBlocks(topBlocked: BlockedClass[]) {
  // Merging comes before ranking, so two entries of 3 percent under one label outrank a single one
  // of 5.
  const groups = new Map<string, { label: string; combos: number; percentage: number }>();
  for (const blocked of topBlocked) {
    const label = blocked.archetype ? handFeatureLabel(blocked.archetype) : (blocked.name ?? 'Unknown');
    const { combos = 0, percentage = 0 } = groups.get(label) ?? {};
    groups.set(label, {
      label,
      combos: combos + (blocked.combosBlocked ?? 0),
      percentage: percentage + percentageOf(blocked),
    });
  }
  return [...groups.values()].sort((a, b) => b.percentage - a.percentage).slice(0, 3);
}

/** What the blockers ask for. Null when they say nothing in particular. */
export function blockerAdvice(impact: DecisionBlockers, snapshot: DecisionSnapshot): string | null {
  const board = snapshot.solver?.boardAnalysis;
  const { valueBlockedPct: value = 0, bluffsUnblockedPct: bluffs = 0, topBlocked = [] } = impact;
  if (topBlocked.length === 0) return null;
  // Sorts a copy, leaving the snapshot's order alone. A class without an archetype becomes an
  // empty object that matches none of the tests below.
  const most = topBlocked
    .toSorted((a, b) => percentageOf(b) - percentageOf(a))
    .slice(0, 3)
    .map(({ archetype }) => archetype ?? {});
  // Above 20 percent one of these lines is returned in any case, the strongest hands being tested
  // first, so the later rules see only 20 or less.
  if (value > 20) {
    if (most.some(({ madeTier }) => madeTier === 'Trips')) {
      return `Blocking sets on this ${board?.highCard || 'board'} - villain's nutted range is limited`;
    }
    if (most.some(({ madeTier }) => madeTier === 'TwoPair')) {
      return 'Blocking two pairs - villain has fewer strong value hands';
    }
    return most.some(({ pairSubtype }) => pairSubtype === 'OverPair')
      ? 'Blocking overpairs - good spot to represent strength'
      : 'Blocking significant value combinations - consider aggressive play';
  }
  if (value > 15 && board?.flushPossible && most.some(({ drawFlags = [] }) => drawFlags.includes('FLUSH_DRAW'))) {
    return 'Blocking key flush draws - villain has fewer flushes if it completes';
  }
  if (bluffs > 85 && isWet(board) && mayCatchBluffs(snapshot)) {
    return 'Not blocking draws on this wet board - excellent bluff-catching spot';
  }
  // 6 percent of value and 60 of bluffs bring the warning; 12 and 75 bring null.
  return value < 10 && bluffs < 70 ? 'Blocking more bluffs than value - be cautious with bluff-catches' : null;
}

/**
 * Matches the whole word, case included: "Wet" and "Very Wet" only. A missing board is not wet.
 */
export const isWet = (board: DecisionBoard | null | undefined) => /^(Very )?Wet$/.test(board?.wetness ?? '');
