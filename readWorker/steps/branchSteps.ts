/*
 * Turns the two parts of a record that look down the tree into evidence steps. One weighs the
 * villain hands that fold to a bet against those that stab after a check, and works out which
 * action this overlap speaks for. The other describes the first decision after the chosen action
 * and sets the alternative beside it when there is one. Both return null when their part is
 * missing, and otherwise give the same figures twice: as a structured fact and as prose.
 */
import { roundTo } from '../../figures/rounding';
import { formatPctShort as pct } from '../../poker/numberFormats';
import type { Tier } from '../ranges/regionTable';
import type { BranchTrace, TracePoint } from '../record/branchTrace';
import type { ResponseBucket, VillainResponse } from '../record/villainResponse';
import { betWords, type StepBuilder, topWordOf, withBlanks } from './evidenceStep';
import type { TraceSummary } from './traceSummary';

/** The villain's hands that fold to a bet and would have bet themselves after a check. */
export const branchContrastStep: StepBuilder = record => {
  const contrast = record.branch_contrast;
  if (!contrast || contrast.fold_and_stab_overlap < 0.02) return null;
  const { bet_label, fold_and_stab_overlap: overlap, hero_currently_ahead_of_overlap: ahead } = contrast;
  const { continues_vs_bet: continues, hero_equity_vs_continuers: equity, top_overlap_refs: refs } = contrast;
  // The first key of by_tier is taken as the leading tier, so the result depends on the order in
  // which that object was filled.
  const [top] = Object.entries(contrast.by_tier) as [Tier, { fold_and_stab: number }][];
  // Exactly half counts for the check. Without a figure the step takes no side.
  const supports = ahead === null ? null : ahead >= 0.5 ? 'check' : 'bet';

  const lead = top ? ` (led by ${top[0]} hands like ${refs.slice(0, 2).join(', ')})` : '';
  const aheadWords =
    ahead === null
      ? ''
      : ahead >= 0.5
        ? ` Hero currently beats ${pct(ahead)} of those fold-and-stab hands — the stabs a check induces pay off into a better hand.`
        : ` Hero currently beats only ${pct(ahead)} of those fold-and-stab hands — folding them out is the bluff's target, not value to induce.`;
  // Equities from 0.35 to 0.6 get no remark, since they argue neither way.
  const priced =
    equity === null
      ? ''
      : equity < 0.35
        ? ' — the fold-out incentive is priced by what calls'
        : equity > 0.6
          ? ' — a bet gets paid, not just folds'
          : '';
  // Told when the overlap speaks against the hero's most played action. If he beats 60% of the
  // overlap, that supports a check; should he mostly bet, the equity against the continuing hands
  // helps to explain why.
  const continuers =
    supports && supports !== topWordOf(record) && equity !== null
      ? ` Against the bet, ${pct(continues)} of the range continues, and hero has ${pct(equity)} equity against those continuing hands${priced}.`
      : '';
  // An overlap below 0.02 has already returned, so the salience runs from 0.92 to 0.99.
  return {
    type: 'BRANCH_CONTRAST',
    salience: 0.9 + Math.min(0.09, overlap),
    paths: ['branch_contrast'],
    fact: {
      bet_label,
      folds_to_bet: contrast.folds_to_bet,
      stabs_after_check: contrast.stabs_after_check,
      fold_and_stab_overlap: overlap,
      hero_ahead_of_overlap: ahead,
      supports,
      continues_vs_bet: continues,
      hero_equity_vs_continuers: equity,
      top_tier: top ? [top[0], top[1].fold_and_stab] : null,
      refs,
    },
    prose: `The branches diverge on the same villain hands: a ${betWords(bet_label)} folds out ${pct(contrast.folds_to_bet)} of villain's range, while after a check ${pct(contrast.stabs_after_check)} stabs — and ${pct(overlap)} of the range does BOTH${lead}: hands a bet folds out that a check keeps in and induces to bet.${aheadWords}${continuers}`,
  };
};

/** Where the chosen line leads, beside the other one. */
export const branchTraceStep: StepBuilder = ({ traces }) => {
  const { chosen, alternative } = traces ?? {};
  if (!chosen) return null;
  // The description starts in lower case because the alternative's is placed in mid-sentence. The
  // chosen one gets its capital when the prose is put together.
  const line = describeTraceLine(chosen);
  const other = alternative ? ` VS the alternative: ${describeTraceLine(alternative)}.` : '';
  return {
    type: 'BRANCH_TRACE',
    salience: 0.85,
    paths: ['traces.chosen', ...(alternative ? ['traces.alternative'] : [])],
    fact: { chosen: summaryOf(chosen), alternative: alternative ? summaryOf(alternative) : null },
    prose: `${line[0]!.toUpperCase()}${line.slice(1)}.${other}`,
  };
};

/**
 * Needs a trace with at least one point. The figures come from the first point, and just the depth
 * counts the later ones.
 */
function summaryOf({ action, points }: BranchTrace): TraceSummary {
  const [first] = points as [TracePoint];
  const { actor, street, n_nodes, pot } = first;
  // Stays empty for a hero decision and for a villain decision that carries no buckets of its own.
  // by_family is then left out altogether.
  const families = first.actor === 'villain' && first.by_bucket ? namedBuckets(first.by_bucket) : [];
  // Sorting in place does no harm to the record, because namedBuckets returns a new array. Where a
  // bucket has no hero_equity_vs, currently_ahead stands in for it in hero_eq.
  return {
    action,
    depth: points.length,
    actor,
    street,
    n_nodes,
    pot,
    aggregate: first.actor === 'villain' ? first.aggregate : null,
    hero_action_mix: first.actor === 'hero' ? first.hero_action_mix : null,
    ...(families.length > 0 && {
      by_family: families
        .sort(([, a], [, b]) => b.share - a.share)
        .slice(0, 4)
        .map(([family, { share, hero_equity_vs, currently_ahead, actions }]) => ({
          family,
          share,
          hero_eq: hero_equity_vs ?? currently_ahead,
          actions: Object.fromEntries(Object.entries(actions).map(([label, freq]) => [label, roundTo(freq, 4)])),
        })),
    }),
  };
}

/** Speaks of the first decision on the way. */
function describeTraceLine({ action, points }: BranchTrace): string {
  // The cast drops the empty case from the type, so a trace without points would fail on the next
  // line.
  const [first] = points as [TracePoint];
  const { street, n_nodes: nodes } = first;
  // There are three shapes of first point: a hero decision, a villain answer with buckets, and
  // villain play spread over several next cards. The last has no by_bucket of its own and is told
  // through sample cards.
  if (first.actor === 'hero') {
    const cards = nodes > 1 ? `, ${nodes} cards` : '';
    return `on the ${action} line hero's next decision (${street}${cards}): ${sharesOf(first.hero_action_mix).join(' / ')}`;
  }
  const aggregate = sharesOf(first.aggregate).join(' / ');
  if (first.by_bucket) {
    // Taking the first two gives the largest families because villainResponseAt writes its buckets
    // in order of live weight.
    const families = namedBuckets(first.by_bucket)
      .slice(0, 2)
      .map(([name, { share, hero_equity_vs: equity, currently_ahead: ahead, actions }]) => {
        // Names the measure it uses, since being ahead now and winning in the end are different
        // figures.
        const standing = equity === undefined ? `hero ahead ${pct(ahead)}` : `hero eq ${pct(equity)}`;
        return `${withBlanks(name)} (${pct(share)}, ${standing}) ${sharesOf(actions).slice(0, 3).join(' / ')}`;
      });
    return `facing the ${action}, villain responds ${aggregate}; by hand family: ${families.join('; ')}`;
  }
  // Two cards with two families each keep the sentence short. The aggregate before them covers the
  // whole set of cards.
  const cards = first.representative_cards.slice(0, 2).map(({ card, by_bucket }) => {
    const families = namedBuckets(by_bucket)
      .slice(0, 2)
      .map(([name, { actions }]) => `${withBlanks(name)} ${sharesOf(actions).slice(0, 2).join(' ')}`);
    return `${card} (${families.join('; ')})`;
  });
  return `after the ${action} (${street}, ${nodes} cards weighted by hero's arrival), villain's next-street behavior: ${aggregate}; on representative cards: ${cards.join(', ')}`;
}

/**
 * Keeps the order of the object's keys, so callers that cut the list get its first entries and not
 * its largest.
 */
const sharesOf = (shares: Record<string, number>) =>
  Object.entries(shares).map(([key, share]) => `${key} ${pct(share)}`);

/**
 * The pooled group has no class that a sentence could name. The order of the others is kept.
 */
const namedBuckets = (buckets: VillainResponse['by_bucket']): [string, ResponseBucket][] =>
  Object.entries(buckets).filter(([name]) => name !== '_other');
