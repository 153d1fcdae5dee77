/*
 * Judges how well the found steps and the traces explain both the hand's most frequent action and
 * what it passes up. Coverage of these two branches gathers in one set: first from the steps, then
 * from the traces, then from lines that are hardly played or end the hand. Later rules look at
 * what is already covered, so the order of these phases matters. Reasons are collected along the
 * way, and the verdict is read last from the coverage and the reasons together.
 */
import { isSizedAggression, type Play } from '../../poker/actionCodes';
import { SOLVER_CHIPS_PER_BB } from '../../poker/numberFormats';
import type { BranchTrace } from '../record/branchTrace';
import type { StepChainRecord } from '../record/stepChainRecord';
import { actionWord, type FiringStepType, type FoundStep, type StepFacts, topWordOf } from './evidenceStep';
import { FEW_OUTS, MOSTLY_FOLDS, showdownShareOf } from './priceStep';

/** How far the evidence explains what is done and what isn't. */
export type ChainReadiness = {
  has_action_consequence: boolean;
  has_alternative_contrast: boolean;
  /**
   * Describes the traces alone. A branch can be covered by a step and still show 'none' here.
   */
  trace_quality: { chosen: TraceQuality; alternative: TraceQuality };
  /** What is missing, or settles it without evidence. */
  reasons: ReadinessReason[];
  verdict:
    | 'unsupported_by_available_tree'
    | 'trace_covered'
    | 'explanation_ready'
    | 'counterfactual_unresolved'
    | 'descriptive_only';
};
/**
 * Graded by the first point of a trace; without a point it is 'none'.
 */
export type TraceQuality = 'none' | 'aggregate' | 'detailed';

export type ReadinessReason =
  | 'realization_gap_resolved_dirty_outs'
  | 'realization_gap_within_mix_band'
  | 'realization_gap_unresolved'
  | 'fold_out_incentive_unresolved'
  | 'raise_line_not_live_pruned'
  | 'missing_raise_response'
  | 'bet_line_not_live_pure_check'
  | 'no_bet_subtree_in_library'
  | 'check_line_not_live_range_bet'
  | 'chosen_terminal_showdown'
  | 'alternative_terminal_showdown'
  | 'chosen_branch_untraced'
  | 'alternative_untraced'
  | 'trace_detail_aggregate_only';

/**
 * 'chosen' is the action the hand takes most, 'alternative' stands for everything else it could
 * do.
 */
type Branch = 'chosen' | 'alternative';

/** What a step says about one of the two ways, by what the hand does most. */
const COVERED_BY: { [Type in FiringStepType]?: (fact: StepFacts[Type], word: Play) => Branch[] } = {
  // One contrast can settle both branches, but only if it is known how often the hero is ahead,
  // and the contrast either backs the action taken or gives his equity against those who continue.
  BRANCH_CONTRAST: ({ hero_ahead_of_overlap, supports, hero_equity_vs_continuers }, word) =>
    hero_ahead_of_overlap !== null && (supports === word || hero_equity_vs_continuers !== null)
      ? ['chosen', 'alternative']
      : [],
  // This and the next two steps speak about betting. For a hand that mostly checks, the same step
  // therefore explains the alternative.
  RESPONSE: (_, word) => chosenIf(word === 'bet'),
  REMOVES: (_, word) => chosenIf(word === 'bet'),
  UNBLOCKS: (_, word) => chosenIf(word === 'bet'),
  RETAINS: (_, word) => chosenIf(word === 'check'),
  FUTURE_PRESSURE: (_, word) => chosenIf(word === 'call'),
};
const chosenIf = (isChosen: boolean): Branch[] => [isChosen ? 'chosen' : 'alternative'];

/**
 * With one of these present, even full coverage does not count as an explanation.
 */
const BLOCKING: readonly ReadinessReason[] = [
  'realization_gap_unresolved',
  'missing_raise_response',
  'fold_out_incentive_unresolved',
];

export function readinessOf(record: StepChainRecord, steps: readonly FoundStep[]): ChainReadiness {
  const { hero, tags, where, traces, decision_math: math } = record;
  const word = topWordOf(record);
  const equity = showdownShareOf(record) ?? math.equity_vs_live_range;
  // The same surplus as in the price step, counted afresh from the record and unrounded. Null when
  // either side of it is missing.
  const surplus = equity !== null && math.required_equity !== null ? equity - math.required_equity : null;
  // Each raise size is tested by itself: two sizes at 0.10 each do not make the hand a raising
  // one.
  const isRaising = hero.actions.some(({ label, freq }) => actionWord(label) === 'raise' && freq > 0.15);

  const covered = new Set<Branch>();
  const cover = (...branches: Branch[]) => {
    for (const branch of branches) covered.add(branch);
  };
  for (const step of steps) {
    // The price needs the surplus and the raise flag, which the table's functions don't receive.
    // Step types without an entry cover nothing.
    if (step.type === 'PRICE') cover(...coveredByPrice(word, surplus, isRaising));
    else cover(...((COVERED_BY[step.type] as CoveredBy | undefined)?.(step.fact, word) ?? []));
  }
  // A fold ends the hand for the hero, so there is no consequence left to trace.
  if (word === 'fold') cover('chosen');
  // Must be copied before the traces are added. Comparing with it later shows which branches rest
  // on a trace and not on a step.
  const byEvidence = new Set(covered);
  const quality = { chosen: traceQuality(traces?.chosen), alternative: traceQuality(traces?.alternative) };
  const branches: Branch[] = ['chosen', 'alternative'];
  cover(...branches.filter(branch => quality[branch] !== 'none'));

  const reasons: ReadinessReason[] = [];
  if (word === 'fold' && surplus !== null && surplus > 0 && where.street !== 'river') {
    const reason = explainRealizationGap(record, steps);
    if (reason) reasons.push(reason);
  }
  if (hasOpenFoldOut(record, word)) reasons.push('fold_out_incentive_unresolved');
  // A raise counts as answered through the record's own response or through a trace of either
  // branch. The pruned reason does not block the verdict; the missing one does.
  if (isRaising && !record.raise_response && !branches.some(branch => isAnsweredRaise(traces?.[branch]))) {
    reasons.push(tags.raise_response_pruned ? 'raise_line_not_live_pruned' : 'missing_raise_response');
  }
  // Only an explicit false counts; an absent tag says nothing about the bet lines.
  const hasNoBets = tags.bet_lines_materialized === false;
  const checkShare = tags.node_check_share ?? null;
  const isPureCheck = checkShare !== null && checkShare >= 0.95;
  if (hasNoBets) {
    reasons.push(isPureCheck ? 'bet_line_not_live_pure_check' : 'no_bet_subtree_in_library');
    // When the node checks at least 0.95 of the time, betting is hardly an option, so its absence
    // explains itself. At 0.80 the alternative stays open and only the other reason is recorded.
    if (isPureCheck) cover('alternative');
  }
  // The mirror case, a node that bets nearly everything. It is skipped if the alternative is
  // covered already, so the reason appears only where it is needed.
  if (word === 'bet' && checkShare !== null && checkShare <= 0.05 && !covered.has('alternative')) {
    reasons.push('check_line_not_live_range_bet');
    cover('alternative');
  }
  if (where.street === 'river') {
    // On the river a fold or a call ends the hand, and so does a check in position. A check out of
    // position still leaves the villain to act.
    const endsHand = (other: Play) =>
      other === 'fold' || other === 'call' || (other === 'check' && where.to_act === 'ip');
    // Actions played 0.001 of the time or less don't count as real alternatives.
    const others = hero.actions.filter(({ freq }) => freq > 0.001).map(({ label }) => actionWord(label));
    const ends = { chosen: endsHand(word), alternative: others.some(other => other !== word && endsHand(other)) };
    for (const branch of branches) {
      // A branch explained earlier keeps that explanation and gets no showdown reason.
      if (covered.has(branch) || !ends[branch]) continue;
      cover(branch);
      reasons.push(`${branch}_terminal_showdown`);
    }
  }
  // From here on nothing adds coverage, so these checks see the final state.
  if (!covered.has('chosen')) reasons.push('chosen_branch_untraced');
  if (!covered.has('alternative')) reasons.push('alternative_untraced');
  const isAggregateOnly = branches.some(
    branch => !byEvidence.has(branch) && covered.has(branch) && quality[branch] === 'aggregate',
  );
  if (isAggregateOnly) reasons.push('trace_detail_aggregate_only');

  const verdict = (): ChainReadiness['verdict'] => {
    // Comes first, so that a missing bet subtree is reported even when both branches are covered.
    if (hasNoBets && !isPureCheck && covered.has('chosen')) return 'unsupported_by_available_tree';
    if (covered.size === 2 && !reasons.some(reason => BLOCKING.includes(reason))) {
      return isAggregateOnly ? 'trace_covered' : 'explanation_ready';
    }
    // Also reached with both branches covered but a blocking reason present; the result is then
    // 'descriptive_only', the same as with no coverage.
    return covered.size === 1 ? 'counterfactual_unresolved' : 'descriptive_only';
  };
  return {
    has_action_consequence: covered.has('chosen'),
    has_alternative_contrast: covered.has('alternative'),
    trace_quality: quality,
    reasons,
    verdict: verdict(),
  };
}

type CoveredBy = (fact: unknown, word: Play) => Branch[];

function coveredByPrice(word: Play, surplus: number | null, isRaising: boolean): Branch[] {
  // The price compares only calling with folding, so it cannot settle a hand that also raises.
  // Otherwise it explains the alternative where it agrees with the action: a fold at -0.05 or a
  // call at 0 or more.
  if (isRaising || surplus === null) return [];
  return (word === 'fold' && surplus < 0) || (word === 'call' && surplus >= 0) ? ['alternative'] : [];
}

/** A hand that folds although it wins often enough: does anything say why? Null where the next street does. */
function explainRealizationGap(
  { hero, decision_math: math }: StepChainRecord,
  steps: readonly FoundStep[],
): ReadinessReason | null {
  const { future_pressure: pressure, pot_bb } = math;
  const { runouts, actions } = hero;
  const isProven = (pressure?.hero_folds_to_next_barrel ?? 0) >= MOSTLY_FOLDS;
  const hasDrawContrast = steps.some(
    step =>
      step.type === 'CONTRAST' &&
      step.fact.same_rank_variant &&
      (step.fact.difference_kind === 'draw_routes' ||
        (step.fact.difference_kind === 'desc' && step.fact.visible_difference.includes('draw'))),
  );
  const isFew = runouts !== null && runouts.improve_share < FEW_OUTS;
  const isDirty = runouts?.equity !== undefined && runouts.equity.improve_share < FEW_OUTS;
  // Needs a pressure figure for the untaken call, a villain who bets at least 0.4 of the time, and
  // cards that seldom help, by strength or by equity.
  const isPressed = !!pressure?.counterfactual && (pressure.villain_bets_again_freq ?? 0) >= 0.4 && (isFew || isDirty);
  // Tested before the null return, so dirty outs are named even if another explanation holds too.
  // Improving on 0.18 of cards but gaining equity on 0.06, against a bet frequency of 0.5, ends
  // here; with 0.05 in place of 0.18 the result is null.
  if (isPressed && isDirty && !isFew) return 'realization_gap_resolved_dirty_outs';
  if (isProven || hasDrawContrast || isPressed) return null;

  const evOf = (word: Play) => actions.find(({ label }) => actionWord(label) === word)?.ev;
  const [callEv, foldEv] = [evOf('call'), evOf('fold')];
  // Call and fold count as a mix when their EVs lie within 1.5% of the pot, which is 0.3bb in a
  // 20bb pot. The pot check stops two equal EVs in an empty pot from passing. If either EV is
  // missing, the gap stays unresolved.
  const isMix =
    callEv !== undefined &&
    foldEv !== undefined &&
    Math.abs(callEv - foldEv) <= 0.015 * pot_bb * SOLVER_CHIPS_PER_BB &&
    pot_bb > 0;
  return isMix ? 'realization_gap_within_mix_band' : 'realization_gap_unresolved';
}

/** The contrast speaks for the other action, and nothing says what the hand wins from those who go on. */
function hasOpenFoldOut({ branch_contrast: contrast }: StepChainRecord, word: Play): boolean {
  const ahead = contrast?.hero_currently_ahead_of_overlap ?? null;
  if (!contrast || ahead === null || contrast.hero_equity_vs_continuers !== null) return false;
  // Being ahead of at least half the overlap speaks for checking, less speaks for betting. A hand
  // that is ahead 0.7 of the time and still bets leaves the question open.
  return (ahead >= 0.5 ? 'check' : 'bet') !== word;
}

/**
 * The first point has to be the villain's, as that is his answer to the raise.
 */
const isAnsweredRaise = (trace: BranchTrace | undefined) =>
  !!trace && isSizedAggression(trace.action) && trace.points[0]?.actor === 'villain';

function traceQuality(trace: BranchTrace | undefined): TraceQuality {
  const [first] = trace?.points ?? [];
  if (!first) return 'none';
  // Any one of the three is enough: a hero decision, a split by bucket or sample cards.
  return first.actor === 'hero' || first.by_bucket || first.representative_cards.length > 0 ? 'detailed' : 'aggregate';
}
