/*
 * Writes the tags that carry measured figures, first for the range and then for the hand. The
 * shares and bands of the node read are held against fixed thresholds, and a tag appears only
 * where its threshold is met. Tags on who bets are left out where the range's mix has no sized bet
 * or raise, and a range that already counts as trapping is not told a second time that its top
 * bets less. The hand is then measured against the whole range and against its own class, by
 * expected value and by its most frequent action.
 */
import { roundTo } from '../../figures/rounding';
import { sumOf } from '../../figures/sums';
import { isSizedAggression } from '../../poker/actionCodes';
import { classAt, type NodeCombo, type ReadNode } from '../nodes/readNode';
import { aggressionOf, classifyNodeRead } from '../ranges/classifyNodeRead';
import type { ActionShare, NodeRead } from '../ranges/nodeRead';
import type { Tier } from '../ranges/regionTable';
import { allOf, firstOf, type SolverTag } from './solverTag';

/** Tags with figures: how the parts of a range play, and how a hand differs from its range and its class. */
export function exactTags(read: NodeRead, node: ReadNode, hero: NodeCombo | null): SolverTag[] {
  const { policy, price, checkRaise } = read;
  const { slowplay, price: priceAxis } = classifyNodeRead(read);
  // The band alone is not enough: the range must also check at least 35% of the time. The result
  // is passed on to the tier tags, where it silences TRAPS_TOP.
  const isTrap = slowplay.band === 'real' && (policy.checkShare ?? 0) >= 0.35;
  const canBet = policy.mix.some(isBet);
  return [
    ...allOf(
      isTrap && `[EXACT:TRAP_CHECK:${figure(slowplay.value!)}]`,
      price && `[EXACT:MDF:${SIDES[priceAxis!.band]}:${figure(price.mdf)}:${figure(price.continueShare)}]`,
    ),
    ...(canBet ? [...tierTags(read, isTrap), ...bettorTags(read)] : []),
    ...allOf(checkRaise !== null && checkRaise.share >= 0.12 && `[EXACT:CHECK_RAISE:${figure(checkRaise.share)}]`),
    ...(hero ? handTags(read, node, hero) : []),
  ];
}

const SIDES = { over_defends: 'OVER', overfolds: 'UNDER', at_price: 'AT' };

/** Always with two decimals. */
const figure = (value: number) => roundTo(value, 2).toFixed(2);
const isBet = ({ label }: ActionShare) => isSizedAggression(label);

/** Which tiers bet more than others. */
function tierTags({ tierPolicy }: NodeRead, isTrap: boolean): SolverTag[] {
  // Null means that the tier is missing or too small a part of the range to say anything. Air has
  // to fill 10% of it, the other tiers 5%.
  const aggressionIn = (tier: Tier, leastShare: number) => {
    const own = tierPolicy.find(one => one.tier === tier);
    return own && own.share >= leastShare ? aggressionOf(own.mix) : null;
  };
  const [strong, pair, draw] = (['strong', 'pair', 'draw'] as const).map(tier => aggressionIn(tier, 0.05));
  const air = aggressionIn('air', 0.1);
  // A missing tier gives no lead, so a lead of 0.15 proves that both figures are there. Rounding
  // keeps exact thresholds: 0.35 - 0.2 comes out just under 0.15 in floating point and would
  // otherwise fail.
  const leadOver = (one: number | null | undefined, other: number | null | undefined) =>
    one == null || other == null ? 0 : roundTo(one - other, 4);
  return allOf(
    !isTrap && leadOver(pair, strong) >= 0.15 && `[EXACT:TRAPS_TOP:${figure(strong!)}:${figure(pair!)}]`,
    leadOver(draw, pair) >= 0.15 && `[EXACT:DRAWS_LEAD:${figure(draw!)}:${figure(pair!)}]`,
    air !== null && air >= 0.35 && `[EXACT:AIR_BLUFFS:${figure(air)}]`,
    air !== null && air <= 0.1 && `[EXACT:AIR_GIVES_UP:${figure(air)}]`,
  );
}

/** The two classes that make most of the bets. */
function bettorTags({ policy, fineComp }: NodeRead): SolverTag[] {
  // A class counts by its share of the range times how often it bets: a share of 0.2 that bets
  // half the time has a mass of 0.1. If the two largest masses are 0.1 and 0.08 and all together
  // make 0.3, their part is 0.6 and the tag is written. Where the range bets less than 15% or more
  // than 85% of the time there is no tag.
  const aggression = aggressionOf(policy.mix);
  const bettors = fineComp.hero
    .map(({ desc, share, act }) => ({
      desc,
      mass: share * aggressionOf(Object.entries(act).map(([label, freq]) => ({ label, freq }))),
    }))
    .filter(({ mass }) => mass > 0)
    .sort((a, b) => b.mass - a.mass);
  const [first, second] = bettors;
  if (aggression < 0.15 || aggression > 0.85 || !first || !second) return [];
  const share = (first.mass + second.mass) / sumOf(bettors, ({ mass }) => mass);
  return allOf(share >= 0.5 && `[EXACT:BET_BY:${first.desc},${second.desc}:${figure(share)}]`);
}

/**
 * Must run from high to low, because the first bound that is reached wins. The 0 at the end
 * catches what is left.
 */
const RANKS: readonly (readonly [least: number, band: string])[] = [
  [0.85, 'TOP'],
  [0.6, 'UPPER_MID'],
  [0.4, 'MID'],
  [0.2, 'LOWER_MID'],
  [0, 'BOTTOM'],
];

function handTags({ checkRaise, evAvailable, fineComp, pot }: NodeRead, node: ReadNode, hero: NodeCombo): SolverTag[] {
  const { combo, freqs } = hero;
  // What a hand is worth as it is really played: the value of each action weighted by its
  // frequency. The combo must be one the node knows.
  const evOf = (other: string) => {
    const held = node.byCombo.get(other)!;
    return sumOf([...held.freqs.keys()], i => held.freqs[i]! * held.evs[i]!);
  };
  const raises = checkRaise?.byCombo[combo] ?? 0;
  const range = fineComp.hero.flatMap(({ combos }) => combos);
  // Only hands worth strictly less count, so neither the hand itself nor its equals do. The best
  // of 10 different hands beats 9 and gets 0.9, which is TOP. An empty range gives NaN here, which
  // the length check below keeps out of the tag.
  const beaten = range.filter(other => evOf(other) < evOf(combo)).length / range.length;

  const kind = fineComp.hero.find(({ desc }) => desc === classAt(node, hero).desc);
  const own = mostPlayed(node.menu.map(({ label }, i) => ({ label, freq: freqs[i]! })));
  // What the class does most, to set against what this hand does most. Both need a frequency of
  // 0.6, and the class three combos, before a difference counts as an exception.
  const usual = kind && mostPlayed(node.menu.map(({ label }) => ({ label, freq: kind.act[label]! })));
  const isException =
    !!usual && kind.combos.length >= 3 && own.freq >= 0.6 && usual.freq >= 0.6 && own.label !== usual.label;

  const byEv = (kind?.combos ?? []).toSorted((a, b) => evOf(b) - evOf(a));
  // The distance from best to worst as a part of the pot: values of 12 and 8 in a pot of 100 give
  // 0.04, which is over the 0.03 asked for. The divisor is at least 1, so an empty pot can't break
  // it. Classes under four combos get 0 and thus no tag for best or worst.
  const spread = byEv.length >= 4 ? (evOf(byEv[0]!) - evOf(byEv.at(-1)!)) / Math.max(1, pot) : 0;
  const isApart = evAvailable && spread >= 0.03;
  return [
    ...allOf(
      raises >= 0.35 && `[EXACT:COMBO_CHECK_RAISE:${figure(raises)}]`,
      evAvailable &&
        range.length >= 10 &&
        `[EXACT:RANK:${RANKS.find(([least]) => beaten >= least)![1]}:${figure(beaten)}]`,
      isException && `[EXACT:EXCEPTION:${kind.desc}:${own.label}:${usual.label}:${figure(usual.freq)}]`,
    ),
    ...firstOf(
      isApart && byEv[0] === combo && `[EXACT:BEST_OF_KIND:${kind!.desc}:${figure(spread)}]`,
      isApart && byEv.at(-1) === combo && `[EXACT:WORST_OF_KIND:${kind!.desc}:${figure(spread)}]`,
    ),
  ];
}

/** If two actions are played equally often, the first one. */
const mostPlayed = (mix: readonly ActionShare[]) =>
  mix.reduce((most, action) => (action.freq > most.freq ? action : most));
