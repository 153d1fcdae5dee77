/*
 * Turns the action shares recorded for each family of hands into rows for display, either as
 * answers to a bet or raise or as what follows a check. Both builders first boil a family's
 * actions down to a few numbers, sort by them, and then lay their own note and detail over the
 * base that rowOf gives. Shares are fractions of 1, and those of 2% or less are mostly left out of
 * the wording.
 */
import { sumOf } from '../../figures/sums';
import { type ActionKind, actionKindOf } from '../../poker/actionCodes';
import { formatPct } from '../../poker/numberFormats';
import { RANGE_BUCKETS, type RangeBucket, rangeBucketOf } from '../../poker/rangeBuckets';
import type { TraceSummary } from '../../readWorker/steps/traceSummary';
import { copyText } from '../copy/copy';
import { handFamilyName } from '../phrases/handNames';
import { BEATS_EQUITY_CUTOFF } from '../range/rangeRoles';
import { betsIn, foldCallRaise, type VillainAnswer } from '../readDecision';

/** What one family of his hands does. */
export type FamilyRow = {
  label: string;
  /** The family. Null for the rest of his range. */
  key: string | null;
  /** What the player's hand wins against it. */
  eq: number | null;
  role: RangeBucket;
  fill: string;
  note: string;
  detail: string;
  /**
   * Empty for the row that stands for the rest of the range.
   */
  mix: ActionShare[];
};
export type ActionShare = { kind: ActionKind; verb: string; freq: number };
/** With up to four arrows for how often it bets. */
export type StabRow = FamilyRow & { arrows: number };

type Family = NonNullable<TraceSummary['by_family']>[number];

/** His answers to a bet or raise. Who goes on most comes first. */
export function buildFamilyRows(families: readonly Family[] | undefined, isFacing: boolean): FamilyRow[] {
  if (!families?.length) return [];
  // The sort counts a raise twice and a call once. Raise 0.4 with call 0.1 scores 0.9 and so comes
  // before a pure call of 0.8.
  const rows = families
    .map(family => ({ family, answer: foldCallRaise(family.actions) }))
    .sort((a, b) => 2 * b.answer.raise + b.answer.call - (2 * a.answer.raise + a.answer.call))
    .map(({ family, answer }) => ({
      ...rowOf(family),
      note: familyResponseNote(answer, isFacing),
      detail: familyResponseDetail(answer, isFacing),
    }));
  // A family without a share counts as 0. If 0.7 is known, a row for the other 0.3 is added; from
  // 0.85 on the gap is left untold, and at 0 there is nothing to measure it against.
  const known = sumOf(families, ({ share }) => share ?? 0);
  return known > 0 && known < 0.85 ? [...rows, restRow(1 - known)] : rows;
}

/** What he does after a check. Who bets most comes first. */
export const buildStabRows = (families: readonly Family[] | undefined): StabRow[] =>
  (families ?? [])
    .map(family => ({ family, bets: betsIn(family.actions) }))
    .sort((a, b) => b.bets - a.bets)
    .map(({ family, bets }) => ({
      ...rowOf(family),
      arrows: bets <= 0.02 ? 0 : Math.min(4, Math.max(1, Math.round(bets / 0.25))),
      note: stabNote(bets),
      detail: bets > 0.02 ? `bets ${formatPct(bets)} after your check` : 'checks behind',
    }));

/** "usually bets" */
export const stabNote = (bets: number) => STAB_NOTES.find(([least]) => bets >= least)![1];
/**
 * Must run from the highest bound down, because stabNote takes the first that fits. The closing 0
 * is what lets it assert a match. A rate of 0.6 reads "usually bets" and, as 0.6 / 0.25 rounds to
 * 2, gets two arrows.
 */
const STAB_NOTES: [least: number, note: string][] = [
  [0.85, 'almost always bets'],
  [0.6, 'usually bets'],
  [0.4, 'bets about half the time'],
  [0.15, 'sometimes bets'],
  [0.02, 'rarely bets'],
  [0, 'checks it through'],
];

/**
 * Throws for a role that RANGE_BUCKETS does not list.
 */
const colorOf = (role: RangeBucket) => RANGE_BUCKETS.find(({ key }) => key === role)!.color;

function rowOf({ family, hero_eq: eq, actions }: Family): Omit<FamilyRow, 'note' | 'detail'> {
  // It is his family that is ahead here: the player's equity against it is under the cutoff.
  // Unknown equity counts as not ahead, so the role then comes from the family itself.
  const isAhead = eq !== null && eq < BEATS_EQUITY_CUTOFF;
  return {
    label: handFamilyName(family),
    key: family,
    eq,
    role: isAhead ? 'beats' : rangeBucketOf(family),
    fill: colorOf(isAhead ? 'beats' : 'pairs'),
    mix: familyActionMix(actions),
  };
}

const restRow = (remainder: number): FamilyRow => ({
  label: copyText('outlook.family_row.rest_label'),
  key: null,
  eq: null,
  role: 'rest',
  fill: colorOf('rest'),
  note: copyText('outlook.family_row.rest_note'),
  detail: copyText('outlook.family_row.rest_detail', { remainder: formatPct(remainder) }),
  mix: [],
});

type Answer = readonly [share: number, verb: string];

/** "mostly folds, some calls" */
function familyResponseNote({ fold, call, raise }: VillainAnswer, isFacing: boolean): string {
  // The cast promises at least one entry. That holds while the three shares add up to about 1,
  // since the largest is then at least a third.
  const [top, second] = (
    [
      [fold, 'folds'],
      [call, 'calls'],
      [raise, isFacing ? 're-raises' : 'raises'],
    ] as const
  )
    .filter(([share]) => share > 0.02)
    .sort(([a], [b]) => b - a) as [Answer, Answer?];
  const words = { tw: top[1], sec: second?.[1] };
  const next = second?.[0] ?? 0;
  // Tested from the clearest case to the closest: 0.9 is dominant, 0.48 against 0.40 is a split,
  // and 0.6 against 0.25 is "mostly" with the larger tail. A second share under 0.08 gets no tail.
  if (top[0] >= 0.85) return copyText('outlook.family_row.dominant', words);
  if (top[0] < 0.5 && next >= 0.3) return copyText('outlook.family_row.split', words);
  const tail = next >= 0.2 ? 'tail_some' : next >= 0.08 ? 'tail_little' : null;
  return copyText('outlook.family_row.mostly', words) + (tail ? copyText(`outlook.family_row.${tail}`, words) : '');
}

/**
 * Keeps the order fold, call, raise, whereas the note puts the largest share first.
 */
const familyResponseDetail = ({ fold, call, raise }: VillainAnswer, isFacing: boolean) =>
  [
    { verb: 'folds', share: fold },
    { verb: 'calls', share: call },
    { verb: isFacing ? 're-raises' : 'raises', share: raise },
  ]
    .filter(({ share }) => share > 0.02)
    .map(({ verb, share }) => `${verb} ${formatPct(share)}`)
    .join(', ');

const ACTION_VERB_WORDS: Record<ActionKind, string> = {
  fold: 'Fold',
  call: 'Call',
  check: 'Check',
  bet: 'Bet',
  raise: 'Raise',
  'all-in': 'All-in',
};

/** All sizes together, the most played first. */
function familyActionMix(actions: Record<string, number>): ActionShare[] {
  const shares = new Map<ActionKind, number>();
  for (const [code, share] of Object.entries(actions)) {
    const kind = actionKindOf(code);
    shares.set(kind, (shares.get(kind) ?? 0) + share);
  }
  // Small shares are dropped after the summing, so three sizes of one kind at 0.003 each stay in
  // as 0.009.
  return [...shares]
    .filter(([, freq]) => freq > 0.005)
    .map(([kind, freq]) => ({ kind, verb: ACTION_VERB_WORDS[kind], freq }))
    .sort((a, b) => b.freq - a.freq);
}
