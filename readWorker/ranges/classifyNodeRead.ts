/*
 * Turns the figures of a node read into named bands, keeping beside each band the number it was
 * judged by. `classifyNodeRead` first reduces the policy to one aggression figure, which lean and
 * polarity share; the other axes draw on the tiers, the responses, the two compositions, the price
 * or the board. Bands are picked by ordered tests in which the first that holds decides, so moving
 * a test changes the outcome. Nothing is kept between calls.
 */
import { roundTo } from '../../figures/rounding';
import { sumOf } from '../../figures/sums';
import { actionKindOf, actionSizeOf, isBetOrRaise, isSizedAggression } from '../../poker/actionCodes';
import { type Card, countBySuit, uniqueRanks } from '../../poker/cards';
import { otherSide } from '../../poker/solverNode';
import { isStraightPossible, type TextureBand, textureBandOf } from '../../study/boardSummary';
import type { CompositionGroup } from '../../study/nodePolicy';
import type { ActionShare, NodePrice, NodeRead, TierPolicy } from './nodeRead';
import type { Tier } from './regionTable';
import type { ResponseRead } from './responses';

/** A node read in fourteen words. The bands are those by which the texts choose what to say. */
export type NodeReadClassification = {
  advantage: Axis<
    'advantage',
    'strong_hero' | 'slight_hero' | 'neutral' | 'slight_villain' | 'strong_villain',
    Record<'heroEq' | 'heroNut' | 'villNut', number | null> & Record<'heroStrong' | 'villStrong', number>
  >;
  advantageReason: Axis<
    'advantage_reason',
    'nut' | 'value' | 'none',
    { heroNut: number | null; villNut: number | null; strongAdv: number }
  >;
  lean: Axis<'lean', 'attack' | 'pressure' | 'balanced' | 'cautious' | 'defend'>;
  polarity: Axis<'polarity', 'polar' | 'merged' | 'flat', Partial<Record<Tier, number>>>;
  sorting: Axis<'sorting', 'committed' | 'mixed', { tier: Tier; action: string; share: number }>;
  /** Null, like the next, where the read has no such answer. */
  betPressure: Axis<
    'bet_pressure',
    'raise_live' | 'fold_heavy' | 'sticky' | 'quiet',
    Record<'fold' | 'raise' | 'call', number>
  > | null;
  checkPressure: Axis<'check_pressure', 'stab_heavy' | 'balanced' | 'passive'> | null;
  slowplay: Axis<'slowplay', 'real' | 'token' | 'none', { strongShare: number }>;
  composition: Axis<
    'composition',
    'value_heavy' | 'draw_heavy' | 'marginal_heavy' | 'air_heavy' | 'balanced',
    RangeValueShares
  >;
  villainShape: Axis<'villain_shape', 'capped' | 'polar' | 'condensed' | 'balanced', RangeValueShares>;
  sizing: Axis<'sizing', 'none' | 'small' | 'medium' | 'pot' | 'overbet', { label: string }>;
  price: Axis<'price', 'overfolds' | 'over_defends' | 'at_price', NodePrice> | null;
  spr: Axis<'spr', 'shallow' | 'medium' | 'deep' | 'very_deep'> | null;
  texture: BoardTexture | null;
};

/** `value` is what the band was chosen by, `detail` what is behind it. */
export type Axis<Id extends string, Band extends string, Detail = never> = {
  id: Id;
  band: Band;
  value: number | null;
  detail?: Detail;
};
export type BoardTexture = Axis<'texture', TextureBand, { paired: 0 | 1; connected: 0 | 1 }>;
export type RangeValueShares = Record<'value' | 'draw' | 'marginal' | 'air', number>;

/** The bands of an axis from the highest bound down. The first bound that a value reaches decides. */
type Bands<Band> = readonly (readonly [least: number, band: Band])[];
/**
 * The assertion holds because each table ends with `ELSE`, which any real number reaches. A table
 * without that row, or a NaN, would throw here.
 */
const bandOf = <Band>(bands: Bands<Band>, value: number): Band => bands.find(([least]) => value >= least)![1];
const ELSE = Number.NEGATIVE_INFINITY;

/**
 * Bounds belong to the upper band: 0.55 is pressure and 0.5499 is balanced. Rows must stay in
 * falling order, or a low bound would catch the high values too.
 */
const LEANS: Bands<NodeReadClassification['lean']['band']> = [
  [0.8, 'attack'],
  [0.55, 'pressure'],
  [0.35, 'balanced'],
  [0.15, 'cautious'],
  [ELSE, 'defend'],
];
const STABS: Bands<NonNullable<NodeReadClassification['checkPressure']>['band']> = [
  [0.55, 'stab_heavy'],
  [0.3, 'balanced'],
  [ELSE, 'passive'],
];
const SPRS: Bands<NonNullable<NodeReadClassification['spr']>['band']> = [
  [13, 'very_deep'],
  [6, 'deep'],
  [2, 'medium'],
  [ELSE, 'shallow'],
];

export function classifyNodeRead(read: NodeRead): NodeReadClassification {
  const { policy, tierPolicy, fineComp, responses, spr, pot } = read;
  const aggression = aggressionOf(policy.mix);
  const toCheck = responses.find(({ kind }) => kind === 'check');
  // Undefined when the read has no answer to a check. A share of 0 is a real answer and must stay
  // apart from that, which is why the axis below compares with undefined and doesn't test for
  // truth.
  const stabs = toCheck && answerShare(toCheck, 'stab');
  return {
    ...advantageOf(read),
    lean: { id: 'lean', band: bandOf(LEANS, aggression), value: aggression },
    polarity: polarityOf(tierPolicy, aggression),
    sorting: sortingOf(tierPolicy),
    betPressure: betPressureOf(responses),
    checkPressure: stabs === undefined ? null : { id: 'check_pressure', band: bandOf(STABS, stabs), value: stabs },
    slowplay: slowplayOf(tierPolicy),
    composition: compositionOf(rangeValueShares(fineComp.hero)),
    villainShape: villainShapeOf(rangeValueShares(fineComp.villain)),
    sizing: sizingOf(policy.mix, pot),
    price: read.price && priceAxis(read.price),
    spr: spr === null ? null : { id: 'spr', band: bandOf(SPRS, spr), value: spr },
    texture: classifyBoardTexture(read.board),
  };
}

/** How much of a mix bets, raises or goes all-in. */
export const aggressionOf = (mix: readonly ActionShare[]) =>
  roundTo(
    sumOf(mix, ({ label, freq }) => (isSizedAggression(label) ? freq : 0)),
    4,
  );

/** Whether one range clearly holds the best hands more often than the other. */
export const hasMoreNuts = (own: number | null, other: number | null): boolean =>
  own !== null && other !== null && own > 1.2 * other && roundTo(own - other, 4) >= 0.02;

/**
 * Judged from the side that acts, whereas the differences in the board map are always oop minus
 * ip. That is why they are worked out anew here.
 */
function advantageOf(read: NodeRead): Pick<NodeReadClassification, 'advantage' | 'advantageReason'> {
  const { actor, boardMap, rangeEquity: heroEq } = read;
  const [hero, villain] = [boardMap[actor], boardMap[otherSide(actor)]];
  const [heroStrong, villStrong] = [hero, villain].map(({ tiers }) => tiers.strong?.share ?? 0) as [number, number];
  const [heroNut, villNut] = [hero.pct_profile.nut_share, villain.pct_profile.nut_share];
  const strongAdv = roundTo(heroStrong - villStrong, 4);
  const nutDiff = heroNut === null || villNut === null ? null : roundTo(heroNut - villNut, 4);
  // Puts an equity on the scale of a difference: 0.5 becomes 0 and 0.52 becomes 0.04. Without an
  // equity the difference in strong hands stands in for it.
  const lead = heroEq === null ? strongAdv : 2 * heroEq - 1;
  // A nut difference below 0.04 either way is too small to tip a close spot.
  const tilt = nutDiff !== null && Math.abs(nutDiff) >= 0.04 ? Math.sign(nutDiff) : 0;
  // The tilt matters only while the lead is strictly between -0.03 and 0.03. A lead of 0.01 with a
  // nut difference of -0.05 is slight_villain, but a lead of 0.03 stays slight_hero whatever the
  // nuts say.
  const band = () => {
    if (lead >= 0.1) return 'strong_hero';
    if (lead >= 0.03 || (lead > -0.03 && tilt > 0)) return 'slight_hero';
    if (lead <= -0.1) return 'strong_villain';
    return lead <= -0.03 || tilt < 0 ? 'slight_villain' : 'neutral';
  };
  // The reason is judged apart from the band and looks only for what favours the hero. Nut shares
  // of 0.05 against 0.03 give "nut", though their difference of 0.02 is too small for the tilt. If
  // the villain has more nuts, the value is negative and no band names it.
  return {
    advantage: {
      id: 'advantage',
      band: band(),
      value: lead,
      detail: { heroEq, heroStrong, villStrong, heroNut, villNut },
    },
    advantageReason: {
      id: 'advantage_reason',
      band: hasMoreNuts(heroNut, villNut) ? 'nut' : strongAdv >= 0.06 ? 'value' : 'none',
      value: nutDiff ?? strongAdv,
      detail: { heroNut, villNut, strongAdv },
    },
  };
}

/** Whether the strong hands and the draws bet while the pairs check. */
function polarityOf(tiers: readonly TierPolicy[], aggression: number): NodeReadClassification['polarity'] {
  const played = new Map(tiers.map(({ tier, share, mix }) => [tier, { share, aggression: aggressionOf(mix) }]));
  const [strong, pair, draw] = (['strong', 'pair', 'draw'] as const).map(tier => played.get(tier));
  // A tier that the range lacks doesn't stand in the way. The least joint share of 0.15 below
  // keeps a range with neither strong hands nor draws from passing.
  const isAttacking = (tier: typeof strong) => !tier || tier.aggression >= 0.55;
  const areEndsAttacking =
    isAttacking(strong) && isAttacking(draw) && (strong?.share ?? 0) + (draw?.share ?? 0) >= 0.15;
  const isMiddlePassive = !!pair && pair.share >= 0.2 && pair.aggression <= 0.4;
  const all = [...played.values()].map(tier => tier.aggression);
  // Polar is tested before merged and doesn't look at the spread. Strong hands betting 0.8, draws
  // 0.6 and pairs 0.2 have a spread of 0.6; they are polar if the shares suffice and the whole
  // range bets at least 0.25. Below that aggression everything is flat, however even the tiers
  // are.
  const spread = roundTo(Math.max(...all) - Math.min(...all), 4);
  return {
    id: 'polarity',
    band:
      aggression >= 0.25 && areEndsAttacking && isMiddlePassive
        ? 'polar'
        : aggression >= 0.25 && spread <= 0.25
          ? 'merged'
          : 'flat',
    value: spread,
    detail: Object.fromEntries([...played].map(([tier, own]) => [tier, own.aggression])),
  };
}

/** A large tier that always does the same. */
function sortingOf(tiers: readonly TierPolicy[]): NodeReadClassification['sorting'] {
  // The first tier that qualifies is told, in the order given, even if a later one is larger or
  // purer.
  for (const { tier, share, mix } of tiers) {
    // Each mix needs at least one action, since the reduction has no start value. Of equal
    // frequencies the earlier action stays.
    const { label, freq } = mix.reduce((most, action) => (action.freq > most.freq ? action : most));
    if (share < 0.2 || freq < 0.9) continue;
    return { id: 'sorting', band: 'committed', value: freq, detail: { tier, action: label, share } };
  }
  return { id: 'sorting', band: 'mixed', value: null };
}

/** How much of his range answers so. */
export const answerShare = ({ regions }: Pick<ResponseRead, 'regions'>, answer: string) =>
  roundTo(
    sumOf(regions, ({ tag, share }) => (tag.startsWith(`${answer}:`) ? share : 0)),
    4,
  );

function betPressureOf(responses: readonly ResponseRead[]): NodeReadClassification['betPressure'] {
  const toBet = responses.find(({ kind }) => kind === 'bet');
  if (!toBet) return null;
  const [fold, raise, call] = ['fold', 'raise', 'call'].map(answer => answerShare(toBet, answer)) as [
    number,
    number,
    number,
  ];
  // Raises come first: with 0.15 raising and 0.6 folding the band is raise_live, while the value
  // is still the fold share. Quiet is what lies between 0.3 and 0.5 folding.
  const band = raise >= 0.15 ? 'raise_live' : fold >= 0.5 ? 'fold_heavy' : fold <= 0.3 ? 'sticky' : 'quiet';
  return { id: 'bet_pressure', band, value: fold, detail: { fold, raise, call } };
}

/** Whether the best hands check. */
function slowplayOf(tiers: readonly TierPolicy[]): NodeReadClassification['slowplay'] {
  const strong = tiers.find(({ tier }) => tier === 'strong');
  const strongShare = strong?.share ?? 0;
  const checks = sumOf(strong?.mix ?? [], ({ label, freq }) => (actionKindOf(label) === 'check' ? freq : 0));
  // A strong tier under 0.05 of the range is too thin to speak of slowplay, even if it always
  // checks. The value keeps its check frequency all the same.
  const band = strongShare < 0.05 || checks < 0.15 ? 'none' : checks >= 0.4 ? 'real' : 'token';
  return { id: 'slowplay', band, value: checks, detail: { strongShare } };
}

/**
 * The name must start the description or follow a plus or an underscore, but may go on after it.
 * This lifts such a hand to value even where its tier is pair or draw.
 */
export const isValueClass = ({ desc, tier }: Pick<CompositionGroup, 'desc' | 'tier'>) =>
  tier === 'strong' || /(^|[+_])(top_pair|overpair)/.test(desc);

/** A range by what its hands are worth: top pair and better is value, weaker pairs are marginal. */
export function rangeValueShares(classes: readonly Pick<CompositionGroup, 'desc' | 'tier' | 'share'>[]) {
  // The shares are added up without rounding, and each class goes into exactly one kind, so
  // together they make what the classes made.
  const shares: RangeValueShares = { value: 0, draw: 0, marginal: 0, air: 0 };
  for (const { desc, tier, share } of classes) {
    const kind = isValueClass({ desc, tier })
      ? 'value'
      : tier === 'pair'
        ? 'marginal'
        : tier === 'draw'
          ? 'draw'
          : 'air';
    shares[kind] += share;
  }
  return shares;
}

function compositionOf(shares: RangeValueShares): NodeReadClassification['composition'] {
  const { value, draw, marginal, air } = shares;
  // The bounds differ by kind, so the band needn't name the largest share. With value 0.35, draw
  // 0.26, marginal 0.2 and air 0.19 it is draw_heavy, yet the axis value is 0.35.
  const band =
    value > 0.4
      ? 'value_heavy'
      : draw > 0.25
        ? 'draw_heavy'
        : marginal > 0.3
          ? 'marginal_heavy'
          : air > 0.4
            ? 'air_heavy'
            : 'balanced';
  return { id: 'composition', band, value: Math.max(value, draw, marginal, air), detail: shares };
}

function villainShapeOf(shares: RangeValueShares): NodeReadClassification['villainShape'] {
  const { value, marginal, air } = shares;
  const isPolar = value > 0.22 && air > 0.22 && marginal < 0.3;
  // Too little value settles it first: at 0.07 the range is capped even if half of it is marginal.
  // Marginal shares from 0.3 to 0.32 are neither polar nor condensed and end as balanced.
  const band = value < 0.08 ? 'capped' : isPolar ? 'polar' : marginal > 0.32 ? 'condensed' : 'balanced';
  return { id: 'villain_shape', band, value, detail: shares };
}

/** The size that is bet most. All-ins don't count. */
function sizingOf(mix: readonly ActionShare[], pot: number): NodeReadClassification['sizing'] {
  // The filter makes a new array, so sorting leaves the order of the caller's mix alone.
  const [main] = mix.filter(({ label }) => isBetOrRaise(label)).sort((a, b) => b.freq - a.freq);
  // Size and pot must be in the same unit: 33 into 100 is 0.33, a small bet. Without a positive
  // pot there is no share and the band is none, though the detail still names the bet.
  const share = main && pot > 0 ? actionSizeOf(main.label) / pot : null;
  // Upper bounds, unlike the tables above, and they include their own value: 0.38 is still small.
  // Beyond 1.1 nothing is found and it is an overbet.
  const sizes = [
    [0.38, 'small'],
    [0.72, 'medium'],
    [1.1, 'pot'],
  ] as const;
  return {
    id: 'sizing',
    band: share === null ? 'none' : (sizes.find(([most]) => share <= most)?.[1] ?? 'overbet'),
    value: share,
    ...(main && { detail: { label: main.label } }),
  };
}

function priceAxis(price: NodePrice): NodeReadClassification['price'] {
  // Rounded before it is compared, so that float noise can't cross a bound: 0.3 less 0.4 comes out
  // a hair below -0.1, but counts as -0.1 and stays at_price.
  const value = roundTo(price.continueShare - price.mdf, 4);
  return {
    id: 'price',
    band: value < -0.1 ? 'overfolds' : value > 0.1 ? 'over_defends' : 'at_price',
    value,
    detail: { ...price },
  };
}

/** How many draws a board allows. Pairs don't change the band. Null without a board. */
export function classifyBoardTexture(board: readonly Card[]): BoardTexture | null {
  // A null band ends it here, before a largest suit is looked for. Otherwise the value is the
  // number of cards in the most frequent suit, so 3 means three of one suit.
  const band = textureBandOf(board);
  return (
    band && {
      id: 'texture',
      band,
      value: Math.max(...Object.values(countBySuit(board))),
      detail: {
        paired: uniqueRanks(board).length < board.length ? 1 : 0,
        connected: isStraightPossible(board) ? 1 : 0,
      },
    }
  );
}
