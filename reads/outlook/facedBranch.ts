/*
 * Builds what the reader is told once a bet has been made: a caption for that bet, one for calling
 * it, and a block for raising. buildFacedBranch hands the one ReadDecision to a small function for
 * each part, and each of them picks a text by comparing recorded shares with fixed limits. They
 * share no state, so their order is free. Data that is not there leads to null or to a fallback
 * sentence.
 */
import { TIER_WORDS } from '../../poker/handClassWords';
import { formatPct as pct } from '../../poker/numberFormats';
import type { StepFacts } from '../../readWorker/steps/evidenceStep';
import { copyText } from '../copy/copy';
import type { RangeBucketRow } from '../range/rangeBuckets';
import { betsIn, type ReadDecision, type VillainAnswer } from '../readDecision';
import { buildFamilyRows, type FamilyRow } from './familyRows';
import { LEAST_TOLD_LOSS, showdownOf } from './showdown';

/** Somebody has bet: what he bets with, and what a call and a raise lead to. */
export type FacedBranch = {
  mode: 'faced';
  lenses: FacedLens[];
  /**
   * Null when there are buckets but showdownOf finds nothing to tell; an empty bucket list gets
   * its own sentence instead.
   */
  stabCaption: string | null;
  callCaption: string;
  /** Nobody has followed the call as far as his next action. */
  callUnwalked: boolean;
  /**
   * Null without an answer to the raise. Inside, threeBet is null and caption is empty when the
   * share behind them is 2% or less.
   */
  raise: { foldsLine: string; threeBet: string | null; rows: FamilyRow[]; caption: string } | null;
  pruned: boolean;
};
type FacedLens = 'stab' | 'call' | 'raise' | 'pruned';
export function buildFacedBranch(decision: ReadDecision, buckets: readonly RangeBucketRow[]): FacedBranch {
  const { isPruned, comingStreet, traces, canBet } = decision;
  // False on the river as well, which is why callUnwalked tests comingStreet again: there is no
  // next action to follow there.
  const isWalked = comingStreet !== null && !!traces.call?.aggregate;
  return {
    mode: 'faced',
    lenses: ['stab', 'call', ...(canBet ? [isPruned ? ('pruned' as const) : ('raise' as const)] : [])],
    stabCaption: buckets.length > 0 ? stabCaption(decision) : copyText('outlook.stab_caption.no_record'),
    callCaption: callCaption(decision),
    callUnwalked: comingStreet !== null && !isWalked,
    raise: raisePart(decision),
    pruned: isPruned,
  };
}

/** How the hand stands at showdown against his bet. Null before the river, where his range tells it. */
function stabCaption({ facts }: ReadDecision): string | null {
  const showdown = showdownOf(facts.SHOWDOWN_PRICE);
  if (!showdown) return null;
  const { ahead, tie, lose } = showdown;
  // The same limit works at both ends: too small a chance of winning or chopping drops the
  // figures, and a chance of losing that is not above it gets the clean tail.
  if (ahead + tie < LEAST_TOLD_LOSS) return copyText('outlook.stab_caption.beaten');
  return copyText('outlook.stab_caption.showdown', {
    ahead: pct(ahead),
    chopClause: tie > 0.05 ? copyText('outlook.showdown_chop', { tie: pct(tie) }) : '',
    tailClause: copyText(lose > LEAST_TOLD_LOSS ? 'outlook.showdown_tail_beat' : 'outlook.showdown_tail_clean'),
  });
}

function callCaption({ comingStreet: street, traces, facts }: ReadDecision): string {
  if (!street) return copyText('outlook.call_caption.river');
  const aggregate = traces.call?.aggregate;
  if (!aggregate) return copyText('outlook.call_caption.no_walk');
  const pressure = facts.FUTURE_PRESSURE;
  // A counterfactual record makes this false, which `??` lets through. The typeof test below keeps
  // it out; without that test, false would compare as 0 and pass `<= 0.05`.
  const folds = (pressure && !pressure.counterfactual && pressure.hero_folds_to_next_barrel) ?? null;
  return copyText('outlook.call_caption.barrel', {
    street,
    barrelPct: pct(betsIn(aggregate)),
    neverFoldTail:
      typeof folds === 'number' && folds <= 0.05 ? copyText('outlook.call_caption_barrel_never_fold') : '.',
  });
}

/** "His weakest hands give up; the rest call" */
function foldsLine({ fold, raise }: VillainAnswer, response: StepFacts['RAISE_RESPONSE'] | undefined): string {
  // With fold 0.4 and raise 0.03 the second test answers; only a raise share above 0.05 gets as
  // far as the tier.
  if (fold < 0.02) return copyText('outlook.raise_folds.none');
  if (raise <= 0.05) return copyText('outlook.raise_folds.calls');
  const [tier] = response?.top_reraise ?? ['-'];
  return tier === '-'
    ? copyText('outlook.raise_folds.slice')
    : copyText('outlook.raise_folds.named', { reName: `his ${TIER_WORDS[tier]}` });
}

function raisePart({ answer, isPruned, traces, truths, facts }: ReadDecision): FacedBranch['raise'] {
  if (!answer) return null;
  // Needs truths.bet to be set whenever answer is, or this line throws.
  const { continues } = truths.bet!;
  const rows = isPruned ? [] : buildFamilyRows(traces.bet?.by_family, true);
  return {
    foldsLine: foldsLine(answer, facts.RAISE_RESPONSE),
    threeBet: answer.raise > 0.02 ? pct(answer.raise) : null,
    rows,
    caption: continues.share > 0.02 ? copyText('outlook.raise_caption', { eq: pct(continues.equity) }) : '',
  };
}
