/*
 * Builds the evidence that comes from the hero's own hand: where it stands on the board, whether a
 * river call meets its price, how far its two main actions lie apart, and which similar hand plays
 * another way. The builders share no state. Each reads the record, returns null if it has nothing
 * to tell, and otherwise packs the same findings into a fact and a sentence. The thresholds decide
 * both the wording and the salience, so moving one can change what is said and how early it is
 * told.
 */
import { roundTo } from '../../figures/rounding';
import { formatPctShort as pct } from '../../poker/numberFormats';
import type { Tier } from '../ranges/regionTable';
import { ranksOf } from '../record/partners';
import type { RunoutProfile } from '../record/runoutProfile';
import type { PartnerRecord, StepChainRecord } from '../record/stepChainRecord';
import { type StepBuilder, type StepFacts, topActionOf, withBlanks } from './evidenceStep';
import { hasDirtyOuts } from './priceStep';

/**
 * Both ends of the scale speak louder than the middle. The satisfies clause turns a band without
 * an entry into a type error and still keeps the literal types.
 */
const BANDS = {
  top_10pct: { words: 'top 10% of hands on this board', salience: 1 },
  top_30pct: { words: 'top 30%', salience: 0.6 },
  mid: { words: 'middling', salience: 0.25 },
  bottom: { words: 'bottom of the board', salience: 0.9 },
} satisfies Record<StepChainRecord['hero']['rel']['band'], { words: string; salience: number }>;

/** Where the hand sits on this board, and against the range that has bet. */
export const standingStep: StepBuilder = ({ hero, hero_vs_regions }) => {
  const { combo, desc, rel, profile, runouts } = hero;
  const { words, salience } = BANDS[rel.band];
  // A record without regions leaves the standing null. The sentence then rests on the board alone.
  const standing = hero_vs_regions?.vs_actual_range ?? null;
  const ahead = standing?.ahead ?? null;
  const { flushDraw, straightDraw, backdoorFlushDraw, backdoorStraightDraw } = profile.draws;
  // An absent draw leaves null in the list, which the filter takes out.
  const routes = [
    backdoorFlushDraw &&
      `${withBlanks(backdoorFlushDraw.label)} (${backdoorFlushDraw.runnerRunnerCombinationCount} runner-runner combos)`,
    backdoorStraightDraw &&
      `backdoor straight routes (${backdoorStraightDraw.cardCombinationCount} runner-runner combos)`,
  ].filter(route => route !== null);
  // Entries that don't apply become false or null and are filtered out before joining. Backdoor
  // routes are mentioned just for hands without a direct flush or straight draw, beside which they
  // would matter little.
  const parts = [
    `${combo} is ${desc} — ${words} (${pct(rel.pct)} percentile)`,
    ahead !== null && `and currently ahead of ${pct(ahead)} of the live range that took this line`,
    routes.length > 0 && !flushDraw && !straightDraw && `with ${routes.join(' plus ')}`,
    runouts && runoutWords(runouts),
  ];
  // The clearer of two signals wins. A middling hand has 0.25 from its band, but if it is ahead of
  // 90% of the live range it gets 2 * 0.4 = 0.8. At exactly half the range adds nothing.
  return {
    type: 'STANDING',
    salience: Math.max(salience, ahead === null ? 0 : 2 * Math.abs(ahead - 0.5)),
    paths: ['hero.rel', 'hero_vs_regions.vs_actual_range'],
    fact: { pct: rel.pct, band: rel.band, desc, vs_actual_range: standing },
    prose: `${parts.filter(Boolean).join(' ')}.`,
  };
};

/**
 * The tests run from the most specific to the most general, and the first match gives the wording.
 * Null means that the runouts are not worth a remark.
 */
function runoutWords(runouts: RunoutProfile): string | null {
  const { improve_share: improves, degrade_share: degrades, best_cards, worst_cards, equity } = runouts;
  const listed = (word: string, cards: readonly string[]) => (cards.length > 0 ? ` (${word} ${cards.join(', ')})` : '');
  // The assertion rests on hasDirtyOuts being true just where equity is present. If the dirty
  // share is missing it counts as 1 and passes.
  if (hasDirtyOuts(runouts) && (equity!.dirty_improver_share ?? 1) >= 0.5) {
    return `— its improving cards are mostly dirty: hand strength rises on ${pct(improves)} of cards but equity vs the arriving range rises on only ${pct(equity!.improve_share)}`;
  }
  // Rounding comes before the comparison because binary fractions fall short: 0.35 - 0.3 gives
  // 0.04999999999999999, which would miss the threshold.
  if (equity && roundTo(equity.improve_share - improves, 3) >= 0.05) {
    return `— it has live outs beyond its strength class: equity vs the arriving range improves on ${pct(equity.improve_share)} of cards (vs ${pct(improves)} by hand strength)${listed('best', equity.best_cards)}`;
  }
  // Both shares have to be low. A hand that seldom improves but often gets worse goes on to the
  // fragile case.
  if (improves < 0.05 && degrades < 0.15) return `— static across runouts (improves on ${pct(improves)} of cards)`;
  if (improves >= 0.15) return `— volatile upward: improves on ${pct(improves)} of cards${listed('best', best_cards)}`;
  return degrades >= 0.3 ? `— fragile: ${pct(degrades)} of cards degrade it${listed('worst', worst_cards)}` : null;
}

/**
 * A tier counts as beaten, or as lost to, from this part upwards. One that splits 60 to 40 is in
 * neither list.
 */
const MOSTLY = 0.75;
/**
 * Tiers up to this share of the range are too thin to name.
 */
const LEAST_TIER = 0.02;
/** So near to the price a card or two in the hero's hand decide. */
const NEAR_PRICE = 0.06;

/** A call on the river is plain arithmetic: no card comes any more. */
export const showdownPriceStep: StepBuilder = record => {
  const { where, hero_vs_regions: regions, decision_math: math, removal_attribution: removal } = record;
  // What is left after taking out vs_actual_range is read as tiers. Another key of a different
  // kind in the regions would need to be taken out here as well.
  const { vs_actual_range: standing, ...tiers } = regions ?? {};
  const required = math.required_equity;
  const ahead = standing?.ahead ?? null;
  // Other streets still have cards to come, so comparing the present standing with the price would
  // not settle the call.
  if (where.street !== 'river' || where.line !== 'facing_bet' || ahead === null || required === null) return null;

  const [tie, behind] = [standing!.tie, standing!.behind];
  // A chop returns half the pot, so ties count at half: 0.30 ahead and 0.10 tied make 0.35.
  // Against a required 0.33 the margin is 0.02.
  const effective = ahead + (tie ?? 0) / 2;
  const margin = effective - required;
  const cannotLose = (behind ?? 0) <= 0.005;
  // Reads the same tiers from either side. The shares returned are parts of the betting range, not
  // the part that is beaten.
  const mostly = (how: 'currently_ahead' | 'currently_behind') =>
    Object.entries(tiers).flatMap(([tier, one]): [Tier, number][] =>
      (one[how] ?? 0) >= MOSTLY && one.share > LEAST_TIER ? [[tier as Tier, one.share]] : [],
    );
  const [beats, deadTo] = [mostly('currently_ahead'), mostly('currently_behind')];
  // The order matters: a hand that can't lose gets its own verdict even if the margin is thin.
  // Within 0.03 either way the call is named close, and only beyond that does the sign decide.
  const verdict = cannotLose
    ? 'Hero cannot lose the call outright. The worst case is a chop.'
    : Math.abs(margin) <= 0.03
      ? 'The geometry and the price nearly cancel. This is indifference territory.'
      : margin > 0
        ? 'Counting chops at half, the geometry clears the price.'
        : 'The betting range holds hero beat too often for this price.';
  // Ties under 5% go unmentioned here, though they still count in the effective equity.
  const split =
    (tie ?? 0) >= 0.05
      ? `, and ${pct(tie!)} shows down the identical five-card hand for a split pot (counted at half: ${pct(effective)} effective)`
      : '';
  // An empty list gives an empty string, which also drops the clause built around it in the prose.
  const beaten = beats.map(([tier, share]) => `${tier} (${pct(share)} of the bet)`).join(', ');
  const dead = deadTo.map(([tier, share]) => `${tier} (${pct(share)})`).join(', ');
  // The margin is rounded for the fact, while the verdict and the removal sentence compare the
  // unrounded value.
  return {
    type: 'SHOWDOWN_PRICE',
    salience: 0.9,
    paths: ['hero_vs_regions', 'decision_math', 'removal_attribution'],
    fact: {
      ahead_vs_bet_range: ahead,
      required_equity: required,
      margin: roundTo(margin, 4),
      effective_equity: roundTo(effective, 4),
      cannot_lose: cannotLose,
      tie_vs_bet_range: tie,
      behind_vs_bet_range: behind,
      tiers: showdownTable(record),
      beats,
      dead_to: deadTo,
      ...(removal && {
        removed_value: removal.removed_value,
        removed_bluff: removal.removed_bluff,
        beat_share_vs_bet_range: removal.beat_share_vs_bet_range,
      }),
    },
    prose: `Showdown geometry: no cards to come. At showdown hero beats ${pct(ahead)} of the range that bet${split}, needing ${pct(required)}${beaten && `; the beaten share is ${beaten}`}${dead && `; drawing dead to ${dead}`}. ${verdict}${Math.abs(margin) <= NEAR_PRICE ? removalWords(removal) : ''}`,
  };
};

/** Which of the hero's cards tips the scale. */
function removalWords(removal: StepChainRecord['removal_attribution']): string {
  // Gives an empty string when there is nothing to say, so the caller can append the result as it
  // is.
  if (!removal) return '';
  // Needs at least one card, since the reduce has no starting value. On a tie the earlier card
  // stays.
  const most = (key: 'removes_value' | 'removes_bluff') =>
    removal.cards.reduce((best, card) => (card[key] > best[key] ? card : best));
  // The two searches are independent, so one card can lead both and appear in both clauses.
  const [value, bluff] = [most('removes_value'), most('removes_bluff')];
  // A clause needs a removal of at least 2% and at least one example hand to show for it.
  const clauses = [
    value.removes_value >= 0.02 &&
      value.value_refs.length > 0 &&
      `the ${value.card} blocks better hands (${value.value_refs.join(', ')}), lifting the catch`,
    bluff.removes_bluff >= 0.02 &&
      bluff.bluff_refs.length > 0 &&
      `the ${bluff.card} removes worse hands it beats (${bluff.bluff_refs.join(', ')}), which is self-defeating, since those are the hands it needs villain to still hold`,
  ].filter(Boolean);
  if (clauses.length === 0) return '';
  // Weighs the totals of the removal record and not the two leading cards, so the net can go
  // against the louder clause. Equal totals count as value.
  const net =
    removal.removed_value >= removal.removed_bluff
      ? 'more value than worse hands (leans call)'
      : 'more worse hands than value (leans fold)';
  return ` At this indifference edge removal is the tipper: ${clauses.join('; ')}. Net, hero blocks ${net}.`;
}

/** What the hand beats, ties and loses to, class by class. */
const showdownTable = ({ decision_math }: StepChainRecord): StepFacts['SHOWDOWN_PRICE']['tiers'] =>
  Object.entries(decision_math.matchup_by_bucket)
    .filter(([, { share }]) => share > 0.005)
    .map(([t, { share, currently_ahead: beat, hero_equity_vs: equity }]) => {
      // Equity is the share beaten plus half the ties, so the ties are twice the difference. With
      // 0.6 beaten and an equity of 0.7 they are 0.2, which leaves 0.2 lost. The clamp keeps the
      // result between zero and what is not beaten.
      const tie = Math.max(0, Math.min(1 - beat, 2 * (equity - beat)));
      return { t, share, beat: roundTo(beat, 4), tie: roundTo(tie, 4), lose: roundTo(Math.max(0, 1 - beat - tie), 4) };
    });

/** How far the two most played actions are apart. */
export const marginStep: StepBuilder = ({ hero }) => {
  // A fold with next to no frequency would otherwise take second place and give a meaningless gap.
  // The filter makes a new array, so the sort leaves the record's order alone.
  const [top, second] = hero.actions
    .filter(({ label, freq }) => label !== 'F' || freq > 0.001)
    .sort((a, b) => b.freq - a.freq);
  if (!top || !second) return null;
  // Negative when the more frequent action has the lower EV. The tests and the prose use its size,
  // and the fact keeps the sign.
  const gap = roundTo(top.ev - second.ev, 2);
  // Both actions have to pass 15%. An 88 to 12 split counts as one choice.
  const isMixed = top.freq > 0.15 && second.freq > 0.15;
  const isClose = Math.abs(gap) < 1;
  // A small gap is worth telling when the hand really mixes. After this line a close gap implies a
  // mix, which the prose below relies on.
  if (isClose && !isMixed) return null;
  const chips = Math.abs(gap);
  // For an unmixed hand the salience grows with the gap: 3 chips give 0.5, and from 5 chips on it
  // stays at 0.7.
  return {
    type: 'MARGIN',
    salience: isMixed ? 0.5 : Math.min(0.7, 0.2 + chips / 10),
    paths: ['hero.actions'],
    fact: {
      top: [top.label, top.freq, top.ev],
      second: [second.label, second.freq, second.ev],
      ev_gap: gap,
      mixed: isMixed,
    },
    prose: isClose
      ? `This is a true mix, not a blunder-margin spot: ${top.label} (${pct(top.freq)}) and ${second.label} (${pct(second.freq)}) are within ${chips} chips of EV.`
      : `${top.label} is the solver's choice at ${pct(top.freq)}, worth ${chips} chips over ${second.label}.`,
  };
};

/**
 * Taken from what contrastTo returns, so a field added there shows up here by itself.
 */
type Contrast = ReturnType<typeof contrastTo>;

/** A hand much like the hero's that plays another way. */
export const contrastStep: StepBuilder = ({ hero, tags }, partners) => {
  const own = { hero, tags };
  // Leaves out the hero's own combo and partners whose frequencies differ by less than 0.25.
  // Starting from null lets the reduce end without a result when no partner remains.
  const best = partners
    .filter(partner => partner.hero.combo !== hero.combo)
    .map(partner => contrastTo(own, partner))
    .filter(({ divergence }) => divergence >= 0.25)
    .reduce<Contrast | null>((most, one) => (most === null || isCloser(one, most) ? one : most), null);
  if (!best) return null;

  const { partner, divergence, isSameRanks, isSameFamily, difference, kind } = best;
  const [heroTop, partnerTop] = [topActionOf(hero.actions), topActionOf(partner.hero.actions)];
  const plays = `plays it differently (${partnerTop.label} ${pct(partnerTop.freq)} vs hero's ${heroTop.label} ${pct(heroTop.freq)})`;
  const other = partner.hero.combo;
  // The wording claims less as the comparison gets looser: suits alone, then the same made family,
  // then any other hand in the spot. Even for suit variants with no named difference it says that
  // the cause stays open.
  const prose = isSameRanks
    ? `The suit variant ${other} — same ranks, same node — ${plays}; the visible difference is ${difference}. A controlled comparison: only suits differ.${kind === 'other' ? ' Suits can change several removal effects at once — WHICH effect drives the split is not identified by this comparison alone.' : ''}`
    : isSameFamily
      ? `${other} makes the same ${familyOf(hero.desc)} and still ${plays}. The action boundary runs inside the class; the visible difference is ${difference}. Semi-controlled: same made family, other differences (kicker, suits, draws) may contribute.`
      : `In the same spot ${other} ${plays}; a visible difference is ${difference} — an uncontrolled comparison, other differences may matter.`;
  // Loose comparisons depend on how far the play differs: a divergence of 0.25 gives about 0.63,
  // and 1 gives about 0.88.
  return {
    type: 'CONTRAST',
    salience: isSameRanks ? 0.85 : isSameFamily ? 0.78 : 0.55 + divergence / 3,
    paths: ['hero.actions'],
    tag: `partner:${other}`,
    fact: {
      partner: other,
      hero_top: [heroTop.label, heroTop.freq],
      partner_top: [partnerTop.label, partnerTop.freq],
      visible_difference: difference,
      difference_kind: kind,
      same_rank_variant: isSameRanks,
      controlled_match: isSameRanks,
      same_class: isSameFamily,
      hero_desc: hero.desc,
      partner_desc: partner.hero.desc,
    },
    prose,
  };
};

/**
 * Measures divergence on the hero's top action alone. If he bets 0.9 and the partner makes that
 * same bet 0.4 of the time, it is 0.5.
 */
function contrastTo(own: PartnerRecord, partner: PartnerRecord) {
  const top = topActionOf(own.hero.actions);
  // An action that the partner doesn't have counts as played at zero, which gives the widest
  // divergence.
  const partnerFreq = partner.hero.actions.find(({ label }) => label === top.label)?.freq ?? 0;
  const isSameRanks = ranksOf({ cards: own.tags.hole }) === ranksOf({ cards: partner.tags.hole });
  // A suit variant is not also marked as the same family, so at most one of the two flags is set.
  return {
    partner,
    divergence: Math.abs(top.freq - partnerFreq),
    isSameRanks,
    isSameFamily: !isSameRanks && familyOf(own.hero.desc) === familyOf(partner.hero.desc),
    ...visibleDifference(own, partner),
  };
}

/** The same ranks come first, then the same hand class, then who plays most differently. */
function isCloser(one: Contrast, other: Contrast): boolean {
  // The flags are compared before divergence, so a suit variant wins over a looser partner that
  // plays more differently.
  if (one.isSameRanks !== other.isSameRanks) return one.isSameRanks;
  if (one.isSameFamily !== other.isSameFamily) return one.isSameFamily;
  // Strictly greater, so of two equal partners the earlier one is kept.
  return one.divergence > other.divergence;
}

/**
 * Looks for the plainest difference first and stops at the first one found: the description, then
 * the draws, then the band, then the origin of the made hand. If these all agree, suits and
 * removal are what is left to name.
 */
function visibleDifference(
  own: PartnerRecord,
  partner: PartnerRecord,
): { difference: string; kind: StepFacts['CONTRAST']['difference_kind'] } {
  // Null means that both hands read the same, which lets the caller move on to the next feature.
  const both = (read: (record: PartnerRecord) => string) => {
    const [mine, theirs] = [read(own), read(partner)];
    return mine === theirs ? null : `${mine} vs ${theirs}`;
  };
  const desc = both(({ hero }) => hero.desc);
  if (desc) return { difference: desc, kind: 'desc' };
  const routes = both(({ hero }) => drawRoutes(hero.profile));
  if (routes) return { difference: `draw routes: ${withBlanks(routes)}`, kind: 'draw_routes' };
  const other = both(({ hero }) => hero.rel.band) ?? both(({ tags }) => tags.made_origin);
  return { difference: other ?? 'suits/removal only', kind: 'other' };
}

function drawRoutes({ draws }: PartnerRecord['hero']['profile']): string {
  const { flushDraw, straightDraw, backdoorFlushDraw, backdoorStraightDraw } = draws;
  // The order is fixed, so two hands with the same draws give equal strings and don't count as
  // different.
  const routes = [
    flushDraw?.label,
    straightDraw?.type,
    backdoorFlushDraw?.label,
    backdoorStraightDraw && 'backdoor_straight_draw',
  ].filter(Boolean);
  // A hand without draws still gets a word, so that the comparison has something to show on both
  // sides.
  return routes.join('+') || 'no_draw_route';
}

/**
 * The text before the first comma. A description without a comma is its own family, so two hands
 * then match just when their texts are equal.
 */
const familyOf = (desc: string) => desc.split(',')[0]!;
