import { chipsToBb } from '../../../poker/numberFormats';
import type { SolveReach, SolveSide } from '../../../poker/solverNode';
import { handClassOfCombo } from '../../../poker/startingHands';
import { cardsOf, type ReplayHand } from '../../replay';
import type { StudyState } from '../../solves/studyStore';
import { studyHandKey } from '../../solves/useStudyDecisionLoader';
import { sidesOf } from '../preflop/chartRange';
import { betSizesText, DEFAULT_BET_SIZES } from './betSizes';
import { chartLabel, chartScenarioLabel } from './chartNames';
import { matchSummary } from './solveMatch';
import { type SubstitutionNote, substitutionNotes } from './substitutionNote';

type RangeEntry = SolveReach & { root_weight?: number };

export type MethodSide = {
  side: SolveSide;
  seat: string;
  isHero: boolean;
  /** By starting hand, from 0 to 1. */
  weights: Record<string, number>;
  /** "BTN open · 42% of hands" */
  title: string;
  chart: string | null;
};

export type SolveMethod = {
  isExact: boolean;
  sides: MethodSide[];
  /** "5.5bb pot · 97.5bb effective · Th 7d 2h board" */
  geometry: string;
  /** "Flop 33 · 66 · raises 3x" */
  sizes: string;
  match: string[];
  notes: SubstitutionNote[];
};

type Study = Pick<StudyState, 'handId' | 'status' | 'solverRef' | 'rootRef' | 'graph' | 'heroSide' | 'playedArtifacts'>;

/** From what a hand was solved, and where that differs from how it was played. Null until it is known. */
export function solveMethodView(study: Study, hand: ReplayHand | null): SolveMethod | null {
  const { status, graph, playedArtifacts } = study;
  if (String(study.handId) !== String(studyHandKey(hand))) return null; // the hand before was solved, this one wasn't
  const ref = study.rootRef ?? study.solverRef;
  // The first street that was solved is what ranges, pot and stacks belong to.
  const source = ref && (graph.artifacts[ref.solveKey] ?? playedArtifacts[ref.solveKey]);
  const shown = source ?? (graph.rootArtifactId === null ? undefined : graph.artifacts[graph.rootArtifactId]);
  if (status !== 'ready' || !ref || !shown) return null;

  const { positions, pot, stack_oop, stack_ip, board } = shown.root;
  const start = source?.job.result?.viewer.nodes[0];
  const ranges: Record<SolveSide, RangeEntry[] | undefined> = {
    oop: start?.range_oop ?? undefined,
    ip: start?.range_ip ?? undefined,
  };
  const heroSide = ref.heroSeat ?? study.heroSide;
  const ownCards = cardsOf(hand?.preflopSummary?.cards);
  const handClass = ownCards.length === 2 ? handClassOfCombo(ownCards.join('')) : null;
  const heroRange = (heroSide && ranges[heroSide]) ?? [];

  const sides = sidesOf(heroSide ?? undefined).map((side): MethodSide => {
    const chart = ref.rangeCharts?.[side];
    const { classes, share } = rangeClassWeights(ranges[side] ?? []);
    const played = (chart && chartScenarioLabel(chart)) ?? 'Preflop chart';
    return {
      side,
      seat: (positions[side] || side).toUpperCase(),
      isHero: side === heroSide,
      weights: classes,
      title: ranges[side] ? `${played} · ${Math.round(share * 100)}% of hands` : played,
      chart: chartLabel(chart),
    };
  });
  const bb = (chips: number) => `${chipsToBb(chips).toFixed(1)}bb`;
  return {
    isExact: !matchSummary(ref).showBadge,
    sides,
    geometry: [
      `${bb(pot)} pot`,
      `${bb(Math.min(stack_oop, stack_ip))} effective`,
      ...(board.length > 0 ? [`${board.join(' ')} board`] : []),
    ].join(' · '),
    sizes: betSizesText(shown.job.result?.metadata?.bet_sizes ?? DEFAULT_BET_SIZES),
    match: matchLines(matchSummary(ref)),
    notes: substitutionNotes(ref.assumptions ?? [], {
      seat: heroSide && (positions[heroSide] || heroSide).toUpperCase(),
      handClass,
      classCombos: heroRange.filter(({ combo, reach }) => reach > 0 && handClassOfCombo(combo) === handClass).length,
    }),
  };
}

/** That the flop leaves: as a part of them a range is as wide as its chart. */
const COMBOS = (49 * 48) / 2;

/** The part of each starting hand that a range has on the flop, and of all hands. */
export function rangeClassWeights(entries: readonly RangeEntry[]) {
  const sums = new Map<string, { weight: number; combos: number }>();
  let total = 0;
  for (const { combo, root_weight = 0 } of entries) {
    const sum = sums.get(handClassOfCombo(combo)) ?? { weight: 0, combos: 0 };
    sums.set(handClassOfCombo(combo), { weight: sum.weight + root_weight, combos: sum.combos + 1 });
    total += root_weight;
  }
  const classes = Object.fromEntries(Array.from(sums, ([name, { weight, combos }]) => [name, weight / combos]));
  return { classes, share: total / COMBOS };
}

function matchLines({ badge, rows, offerExactSolve }: ReturnType<typeof matchSummary>): string[] {
  if (rows.length === 0 && !offerExactSolve) return [];
  const differences = rows.map(
    ({ label, usedBb, actualBb }) => `${label.toLowerCase()} ${usedBb} bb rather than ${actualBb}`,
  );
  return [
    ...(badge ? [`${badge} match`] : []),
    ...(rows.length > 0 ? [`Solved at ${differences.join(', ')}`] : []),
    ...(offerExactSolve ? ['The library had no solve for this geometry, so a close one is standing in.'] : []),
  ];
}

const FIGURES = /(\b[\d.]+(?:bb|x\b|%|-max)|(?<!\w)(?:SB|BB|UTG\+1|UTG1|UTG|LJ|HJ|MP|CO|BTN)(?!\w))/;

/** The text in pieces, every second one a figure or a seat. */
export const emphasizeFigures = (text: string): string[] => text.split(FIGURES);
