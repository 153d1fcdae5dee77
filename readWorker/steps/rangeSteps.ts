/*
 * Builds four independent evidence steps from the record: what the faced range consists of, which
 * parts of it feed the hero's equity, how the tops of the two ranges differ, and how the villain's
 * line has filtered his hands. Every builder returns null when its source is missing or too slight
 * to tell anything. Otherwise it pairs a structured fact with a sentence drawn from the same
 * figures. The cut-offs decide what gets mentioned, so moving one changes which steps appear or
 * what they say.
 */
import { roundTo } from '../../figures/rounding';
import { sumOf } from '../../figures/sums';
import { formatPctShort as pct } from '../../poker/numberFormats';
import { otherSide } from '../../poker/solverNode';
import type { LineFilterRole } from '../ranges/line/lineFilter';
import { type StepBuilder, type StepFacts, withBlanks } from './evidenceStep';

const MATCHUP = ['decision_math.matchup_by_bucket'];

/** What the range is made of that the hero faces. */
export const rangeStep: StepBuilder = ({ decision_math }) => {
  // Sorted by share, so the six named in the prose are the largest. Sorting works on the fresh
  // array from Object.entries and leaves the record as it was.
  const buckets = Object.entries(decision_math.matchup_by_bucket).sort(([, a], [, b]) => b.share - a.share);
  if (buckets.length === 0) return null;
  // Sums all buckets, including those past the sixth that the prose does not name.
  const represented = roundTo(
    sumOf(buckets, ([, { share }]) => share),
    4,
  );
  // Rounded shares can add up to slightly more than 1; the clamp keeps the remainder from going
  // negative. A sum of 0.95 leaves 0.05, which is over 0.02 and gets mentioned.
  const other = roundTo(Math.max(0, 1 - represented), 4);
  const listed = buckets
    .slice(0, 6)
    .map(([name, { share, refs }]) => `${pct(share)} ${withBlanks(name)} (${refs[0]})`)
    .join(', ');
  const end =
    other > 0.02
      ? ` — covering ${pct(represented)} of live weight; ${pct(other)} remains in smaller/unlisted buckets.`
      : '.';
  return {
    type: 'RANGE',
    salience: 0.75,
    paths: MATCHUP,
    fact: {
      shown: Object.fromEntries(
        buckets.map(([name, { share, hero_equity_vs, refs }]) => [name, { share, eq: hero_equity_vs, refs }]),
      ),
      represented_share: represented,
      other_share: other,
    },
    prose: `The range hero faces is ${listed}${end}`,
  };
};

/** Whom the hand wins from, and whom it can hardly beat. */
export const matchupStep: StepBuilder = ({ decision_math }) => {
  const { matchup_by_bucket, equity_vs_live_range: equity } = decision_math;
  const buckets = Object.entries(matchup_by_bucket);
  const donors = buckets
    .filter(([, { equity_contribution }]) => equity_contribution > 0.02)
    .sort(([, a], [, b]) => b.equity_contribution - a.equity_contribution)
    .slice(0, 3);
  // Also keeps a null equity out of the division below.
  if (equity === null || donors.length === 0) return null;
  // Both conditions are needed: a hopeless bucket that makes up 0.05 of the range or less is not
  // worth a mention.
  const dead = buckets
    .filter(([, { hero_equity_vs, share }]) => hero_equity_vs < 0.12 && share > 0.05)
    .sort(([, a], [, b]) => b.share - a.share)
    .slice(0, 2);
  // The part of the whole equity that the top three donors bring in: contributions of 0.20, 0.10
  // and 0.06 out of 0.45 give 0.8.
  const donated = sumOf(donors, ([, { equity_contribution }]) => equity_contribution) / equity;
  const from = donors.map(([name, { hero_equity_vs }]) => `${withBlanks(name)} (${pct(hero_equity_vs)} vs it)`);
  const against = dead.map(([name, { share }]) => `the ${pct(share)} ${withBlanks(name)} region`).join(' and ');
  return {
    type: 'MATCHUP',
    salience: 0.8,
    paths: MATCHUP,
    fact: {
      donors: donors.map(([name, { hero_equity_vs, equity_contribution }]) => [
        name,
        hero_equity_vs,
        equity_contribution,
      ]),
      dead: dead.map(([name, { share }]) => [name, share]),
      donor_share_of_equity: roundTo(donated, 3),
    },
    prose: `Hero's equity comes ${pct(donated)} from ${from.join(', ')}${against && `; against ${against} hero is drawing near dead`}.`,
  };
};

/**
 * Smallest absolute difference between the two shares that counts as uneven. Reaching either this
 * or NUT_GAP is enough for the step to appear.
 */
const TOP_GAP = 0.05;
const NUT_GAP = 0.03;

/** Which of the two ranges has more of the best hands. */
export const rangeShapeStep: StepBuilder = ({ board_map, where }) => {
  // The hero is whichever side is to act, so the profiles swap with the position and every gap
  // below reads hero minus villain.
  const [hero, villain] = [where.to_act, otherSide(where.to_act)].map(side => board_map[side].pct_profile) as [
    StepFacts['RANGE_SHAPE']['hero'],
    StepFacts['RANGE_SHAPE']['villain'],
  ];
  if (hero.top10_share === null || villain.top10_share === null) return null;
  const [heroNuts, villainNuts] = [hero.nut_share ?? 0, villain.nut_share ?? 0];
  // Rounding comes before the thresholds on purpose of the comparison: 0.30 - 0.25 is a hair under
  // 0.05 in floating point and would otherwise miss TOP_GAP.
  const [top, nuts] = [roundTo(hero.top10_share - villain.top10_share, 4), roundTo(heroNuts - villainNuts, 4)];
  const [isTopWide, isNutWide] = [Math.abs(top) >= TOP_GAP, Math.abs(nuts) >= NUT_GAP];
  if (!isTopWide && !isNutWide) return null;

  // Opposite signs make the product negative. A top gap of 0.08 with a nut gap of -0.04 is split;
  // if either gap is below its threshold, it is not.
  const isSplit = isTopWide && isNutWide && top * nuts < 0;
  const sideOf = (gap: number) => (gap > 0 ? 'hero' : 'villain');
  // The near-nut gap names the side whenever it isn't 0; the top-decile gap decides only when the
  // nut gap is exactly 0.
  const advantage = sideOf(nuts || top);
  const end = isSplit
    ? ` — split advantage: overall top-decile density favors ${sideOf(top)} while the near-nut region favors ${sideOf(nuts)}.`
    : ` — the range hero ${advantage === 'hero' ? 'holds' : 'faces'} has the nut advantage.`;
  // Gaps of 0.08 and 0.04 give 0.67; the cap holds the salience at 0.85.
  return {
    type: 'RANGE_SHAPE',
    salience: 0.55 + Math.min(0.3, Math.abs(top) + Math.abs(nuts)),
    paths: ['board_map.oop.pct_profile', 'board_map.ip.pct_profile'],
    fact: { hero, villain, top10_diff: top, nut_diff: nuts, advantage: isSplit ? 'split' : advantage },
    prose: `Range shapes are asymmetric here: hero's range holds ${pct(hero.top10_share)} top-decile hands vs villain's ${pct(villain.top10_share)} (near-nut density ${pct(heroNuts)} vs ${pct(villainNuts)})${end}`,
  };
};

const ROLE_WORDS = {
  customer: '(hands that pay)',
  made_worse: '(made hands hero beats)',
  responder: '(hands that answer the bet)',
  top: '(the top of this board)',
  threat: '(hands that beat hero)',
} satisfies Record<LineFilterRole, string>;

/** How the villain's line has thinned out each class of his hands. */
export const lineFilterStep: StepBuilder = ({ line_filter: filter }) => {
  // A class stays if it was noticeable at either end of the line. One that falls from 0.02 to
  // nothing is kept, since its disappearance is what the step tells. A class without a rung at its
  // index is dropped.
  const classes = (filter?.classes ?? []).flatMap(one => {
    const rung = one.ladder[one.biggest_relative_filter];
    return rung && (one.could_have >= 0.005 || one.arrives >= 0.005) ? { ...one, rung } : [];
  });
  // The first class left supplies the story key and the rarity figure, so the order of
  // `filter.classes` matters.
  const [story] = classes;
  if (!filter || !story) return null;

  const { rung } = story;
  // The logarithm puts "4x more" and "4x less" equally far from 1, both at about 1.39, which gives
  // a salience of 0.939. A missing survival enters as 1 and adds no distance.
  const furthest = Math.max(
    ...classes.map(({ relative_survival: survival }) => Math.abs(Math.log(Math.max(1e-6, survival || 1)))),
  );
  const told = classes.map(
    ({ word, role, could_have, arrives, rung, relative_survival }) =>
      `${word} ${ROLE_WORDS[role]}: ${pct(could_have)} of his range before the line, ${pct(arrives)} of what arrives; the ${rung.street} ${rung.took} kept ${pct(rung.kept)} of it, ${survivalWords(relative_survival)}`,
  );
  const rare =
    rung.range_kept < 0.1
      ? ` The ${rung.street} ${rung.took} is itself a rare action: only ${pct(rung.range_kept)} of his range takes it.`
      : '';
  return {
    type: 'LINE_FILTER',
    salience: roundTo(0.8 + Math.min(0.19, furthest / 10), 3),
    paths: ['line_filter', 'hero_vs_regions'],
    fact: {
      basis: filter.basis,
      spot: filter.spot,
      hero_class: filter.hero_class,
      consistency: filter.consistency,
      action_rarity: rung.range_kept,
      story_key: story.key,
      classes,
      totals: filter.totals,
      last_card: filter.last_card,
    },
    prose: `${told.join('. ')}.${rare}`,
  };
};

/**
 * Turns a ratio to the whole range into words: 2.5 becomes "2.5x more readily", 0.25 becomes "4.0x
 * less often". Below 0.2 the decimal is dropped, so 0.15 reads "7x".
 */
function survivalWords(survival: number | null): string {
  if (!survival) return 'none took the line';
  if (survival >= 1) return `${survival.toFixed(1)}x more readily than his range as a whole`;
  return `${(1 / survival).toFixed(survival < 0.2 ? 0 : 1)}x less often than his range as a whole`;
}
