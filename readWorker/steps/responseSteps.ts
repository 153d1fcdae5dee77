/*
 * Turns a decision record into explanation steps about how villain's range answers a bet, a check
 * or a raise. Each builder returns one step with its fact, prose, paths and salience, or null when
 * the record lacks the data or the numbers are too small to tell anything. The three builders
 * about a bet get it from mainBet, so they speak of the same size. Region rows carry tags such as
 * "call:pair", and the code reads the response before the colon and the tier after it. No state is
 * kept between calls, so the builders can run in any order.
 */
import { roundTo } from '../../figures/rounding';
import { sumOf } from '../../figures/sums';
import { formatPctShort as pct } from '../../poker/numberFormats';
import type { RegionRow, Response, Tier } from '../ranges/regionTable';
import type { StepChainRecord, VillainBetRead } from '../record/stepChainRecord';
import { betWords, type StepBuilder, topWordOf } from './evidenceStep';

/** How the villain answers the bet that the hand makes most. */
export const responseStep: StepBuilder = record => {
  const main = mainBet(record);
  if (!main) return null;
  const { label, read, paths } = main;
  // The cast to a triple holds because answersIn returns one answer for each response asked, in
  // the same order. A response without rows comes back as a total of 0 with the tier "-".
  const [fold, call, raise] = answersIn(read.regions, 'fold', 'call', 'raise') as [Answer, Answer, Answer];
  return {
    type: 'RESPONSE',
    salience: record.hero.bet_total! > 0.2 ? 0.8 : 0.45,
    paths,
    fact: {
      size: label,
      fold: fold.total,
      call: call.total,
      raise: raise.total,
      top_fold: fold.top,
      top_call: call.top,
      by_resp: { fold: fold.byTier, call: call.byTier, raise: raise.byTier },
    },
    prose: `A ${betWords(label)} folds out ${pct(fold.total)} of villain's range (mostly ${fold.top[0]}, ${pct(fold.top[1])}), gets called by ${pct(call.total)} (led by ${call.top[0]}, ${pct(call.top[1])}) and raised by ${pct(raise.total)}.`,
  };
};

/** What the hero's own cards take out of the hands that would go on. */
export const removesStep: StepBuilder = record => {
  // A null from removedAnswers is final: the tiers are looked at only when the hand has no bet at
  // all.
  const main = mainBet(record);
  return main ? removedAnswers(record, main) : removedTier(record);
};

function removedAnswers({ hero, tags }: StepChainRecord, { read, paths }: MainBet): ReturnType<StepBuilder> {
  // The added 0.3 keeps small regions in the running. Removing 0.2 of a region with share 0.5
  // scores 0.16, and removing 0.4 of one with share 0.05 still scores 0.14.
  const scoreOf = ({ removed_share, share }: RegionRow) => removed_share * (0.3 + share);
  const [region] = read.regions
    .filter(({ tag }) => /^(call|raise)/.test(tag))
    .filter(({ share, removed_share }) => share > 0.03 || removed_share > 0.15)
    .sort((a, b) => scoreOf(b) - scoreOf(a) || b.removed_share - a.removed_share);
  // A big region can win the score with little removed: 0.09 of share 0.8 scores 0.099, ahead of
  // 0.2 of share 0.1 with 0.08. The step is then dropped, and the runner-up isn't tried.
  if (!region || region.removed_share < 0.1) return null;

  const { cards } = read.removal_attribution;
  // Needs at least one card, since reduce without a start value throws on an empty array. On a tie
  // the first card stays.
  const most = cards.reduce((best, card) => (card.removes_call > best.removes_call ? card : best));
  // Decides how lost callers are told: as lost payment for a hand with value, as help for a bluff
  // otherwise.
  const hasValue = tags.made_origin.startsWith('made_') || hero.desc.includes('over');
  const tail = hasValue
    ? 'combos that would have paid, so this blocker slightly costs value'
    : 'hands that would have caught the bluff, so it aids the fold-out';
  // Both conditions guard the prose only; the fact lists the figures of all cards. Without
  // call_refs the parentheses would be empty.
  const perCard =
    most.removes_call >= 0.03 && most.call_refs.length > 0
      ? ` The ${most.card} specifically removes callers (${most.call_refs.join(', ')}) — ${tail}.`
      : '';
  return {
    type: 'REMOVES',
    salience: 0.75 + region.removed_share * region.share,
    paths,
    tag: region.tag,
    fact: {
      region: region.tag,
      removed_share: region.removed_share,
      share: region.share,
      surviving_refs: region.refs,
      per_card: cards,
    },
    prose: `Hero's exact cards remove ${pct(region.removed_share)} of villain's ${region.tag} region — hands that would otherwise pay a bet (what survives is led by ${region.refs.slice(0, 2).join(', ')}).${perCard}`,
  };
}

function removedTier({ hero_vs_regions }: StepChainRecord): ReturnType<StepBuilder> {
  // vs_actual_range isn't a tier, so it is taken out before the sort, where it could otherwise
  // win. A missing hero_vs_regions leaves no entries and ends in null.
  const { vs_actual_range: _, ...tiers } = hero_vs_regions ?? {};
  const [most] = Object.entries(tiers).sort(([, a], [, b]) => b.removed_share - a.removed_share);
  if (!most) return null;
  const [tier, { removed_share: removed, share }] = most;
  // The product sets a floor of its own: 0.16 removed of a tier with share 0.1 passes the first
  // two tests but fails at 0.016.
  if (removed < 0.15 || share < 0.06 || share * removed < 0.02) return null;
  return {
    type: 'REMOVES',
    salience: removed * (0.5 + share),
    paths: [`hero_vs_regions.${tier}.removed_share`],
    fact: { tier: tier as Tier, removed_share: removed, share },
    prose: `Hero's cards remove ${pct(removed)} of the ${tier} portion of the range that took this line — villain arrives here with fewer ${tier} hands than the board alone suggests.`,
  };
}

/** The hands that pay a bet are all still there. */
export const unblocksStep: StepBuilder = record => {
  const main = mainBet(record);
  if (!main || topWordOf(record) !== 'bet') return null;
  const [region] = main.read.regions
    .filter(({ tag, share }) => tag.startsWith('call') && share > 0.2)
    .sort((a, b) => b.share - a.share);
  // This mirrors the floor in removedAnswers, so one region gives both steps only at exactly 0.1.
  if (!region || region.removed_share > 0.1) return null;
  const { tag, removed_share, share, refs } = region;
  const examples = refs.length > 0 ? `, e.g. ${refs.slice(0, 2).join(', ')}` : '';
  return {
    type: 'UNBLOCKS',
    salience: 0.7 + share / 4,
    paths: main.paths,
    tag,
    fact: { region: tag, removed_share, share, refs },
    prose: `Hero's cards remove almost none (${pct(removed_share)}) of villain's ${tag} region (${pct(share)} of responses${examples}) — the customers for a bet are all still there.`,
  };
};

/**
 * Runs from weakest to strongest; retainsStep takes the first of these that is listed.
 */
const STAB_ORDER = ['stab:air', 'stab:draw', 'stab:pair', 'stab:strong'];

/** Who bets after a check. */
export const retainsStep: StepBuilder = record => {
  const regions = record.future?.post_check?.regions;
  if (!regions || topWordOf(record) !== 'check') return null;
  const paths = ['future.post_check.regions'];
  const air = regions.find(({ tag }) => tag === 'stab:air');
  // Air that makes up at least 5% of the range is told by itself. The total of all stabs matters
  // only when air is absent or rarer.
  if (air && air.share >= 0.05) {
    const removed =
      air.removed_share < 0.02
        ? " — and none of it is removed by hero's cards, the bluffs stay fully live"
        : ` (hero removes ${pct(air.removed_share)} of it)`;
    return {
      type: 'RETAINS',
      salience: 0.4 + air.share,
      paths,
      tag: air.tag,
      fact: { stab_air_share: air.share, removed_share: air.removed_share },
      prose: `Checking keeps villain's air in the pot: ${pct(air.share)} of his range stabs with air at the check${removed}.`,
    };
  }

  const stabs = regions.filter(({ tag }) => tag.startsWith('stab:'));
  // Rounding comes before the comparison with 0.6, so that floating-point noise in the sum can't
  // decide it.
  const total = roundTo(
    sumOf(stabs, ({ share }) => share),
    4,
  );
  if (total < 0.6) return null;
  // Stabs of 5% or less count in the total but aren't listed, so the listed tiers can add up to
  // less than the total.
  const listed = stabs.filter(({ share }) => share > 0.05).sort((a, b) => b.share - a.share);
  const weakest = STAB_ORDER.map(tag => listed.find(region => region.tag === tag)).find(region => region !== undefined);
  const refs = weakest?.refs.slice(0, 2) ?? [];
  const tiers = listed.map(({ tag, share }) => `${tag.split(':')[1]} ${pct(share)}`).join(', ');
  return {
    type: 'RETAINS',
    salience: 0.3 + total / 2,
    paths,
    fact: {
      stab_total: roundTo(total, 3),
      by_region: listed.map(({ tag, share }) => [tag, share]),
      air_absent: !regions.some(({ tag }) => tag.endsWith(':air')),
      weakest_stab_refs: refs,
    },
    prose: `After a check, villain bets ${pct(total)} of his ENTIRE range (${tiers})${refs.length > 0 ? `; the weakest stabs are hands like ${refs.join(', ')}` : ''}.`,
  };
};

/** How the villain answers the hero's raise. */
export const raiseResponseStep: StepBuilder = ({ raise_response: read }) => {
  if (!read) return null;
  const [fold, call, reraise] = answersIn(read.regions, 'fold', 'call', 'reraise') as [Answer, Answer, Answer];
  const punished =
    reraise.total > 0.02
      ? `, and re-raised by ${pct(reraise.total)} (led by ${reraise.top[0]}, ${pct(reraise.top[1])}) — the region that punishes the raise`
      : '';
  // The frequency adds at most 0.2, which keeps salience between 0.7 and 0.9. In the prose a label
  // such as "R 54" becomes "raise 54".
  return {
    type: 'RAISE_RESPONSE',
    salience: 0.7 + Math.min(0.2, read.hero_freq),
    paths: ['raise_response.regions'],
    fact: {
      label: read.label,
      hero_freq: read.hero_freq,
      fold: fold.total,
      call: call.total,
      reraise: reraise.total,
      top_reraise: reraise.top,
    },
    prose: `Hero's ${read.label.replace(/^[RA]\s*/, 'raise ')} folds out ${pct(fold.total)} of villain's range, gets called by ${pct(call.total)}${punished}.`,
  };
};

type MainBet = { label: string; read: VillainBetRead; paths: string[] };

/** The bet that the hand makes most; if several are equal, the first one. Null where it makes none. */
function mainBet({ villain = {} }: StepChainRecord): MainBet | null {
  const [main] = Object.entries(villain).sort(([, a], [, b]) => b.hero_freq - a.hero_freq);
  return main ? { label: main[0], read: main[1], paths: [`villain["${main[0]}"].regions`] } : null;
}

type Answer = { total: number; byTier: Partial<Record<Tier, number>>; top: [Tier | '-', number] };

function answersIn(regions: readonly RegionRow[], ...responses: Response[]): Answer[] {
  return responses.map(response => {
    // The colon keeps a response from matching a longer word that starts the same way. Expects one
    // row per response and tier: a second one would count in the total but replace the first in
    // byTier.
    const own = regions
      .filter(({ tag }) => tag.startsWith(`${response}:`))
      .map(({ tag, share }) => [tag.split(':')[1] as Tier, share] as const);
    const total = sumOf(own, ([, share]) => share);
    // toSorted leaves own in row order, so byTier keeps the order of the regions.
    const [top] = own.toSorted(([, a], [, b]) => b - a);
    return { total: roundTo(total, 3), byTier: Object.fromEntries(own), top: top ? [...top] : ['-', 0] };
  });
}
