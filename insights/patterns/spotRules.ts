/*
 * Decides which habits a player shows from how often he bets, calls or folds in certain spots, and
 * scores how marked each habit is. Simple rules are thresholds handed to `chain`; the others are
 * functions of the context, built on the helpers below the table. Those functions share no stored
 * result: `condition`, `score` and `words` each work out the same figures again, so a change to a
 * helper reaches all of them. Scores and words lean on the condition having held, which is why
 * they use `!` where the condition checks for null. An edge is passed to `insightScore` as a
 * fraction, so 15 points are 0.15.
 */
import { mean } from '../../figures/sums';
import { insightScore, pctText, rounded } from '../findings/finding';
import type { PatternEvalContext } from './patternRule';
import {
  chain,
  leastOpps,
  less,
  more,
  profilesOf,
  type RateName,
  type RuleLogic,
  rateOf,
  ratesByStreet,
  streetWord,
} from './ruleLogic';
import type { SpotProfile } from './spotProfiles';

/**
 * Flop, turn, river, in this order: `betsOnThreeStreets` hands its rates on by place, and A5
 * compares them as a falling row.
 */
const BETTING = ['cbet', 'barrel', 'tripleBarrel'];

/** Patterns of actions alone: street by street, before and after the flop, by initiative and by position. */
export const SPOT_RULES: Record<string, RuleLogic> = {
  // He raised before the flop.
  A1_cbet_giveup: chain('FLOP', { 'cbet.checkPct': 50, 'crOpp.foldPct': 50 }),
  A2_one_and_done: {
    condition: context => rateOf(context, 'cbet.betPct') >= 65 && rateOf(context, 'facingCR.foldPct') >= 55,
    // Two scores are added, each with its own number of decisions. Both edges start below the
    // thresholds of the condition, so a player who just passes with 65 and 55 still gets 0.15 and
    // 0.10.
    score: context => {
      const [cbet, facingCR] = profilesOf(context, 'cbet', 'facingCR') as [SpotProfile, SpotProfile];
      return (
        insightScore((cbet.betPct - 50) / 100, cbet.opps, 'FLOP') +
        insightScore((facingCR.foldPct - 45) / 100, facingCR.opps, 'FLOP')
      );
    },
  },
  A3_barrel_collapse: chain('TURN', { 'cbet.betPct': 60, 'barrel.checkPct': 55 }),
  A4_two_and_done: chain('RIVER', { 'barrel.betRaisePct': 55, 'tripleBarrel.checkPct': 60 }),
  A5_full_barrel_collapse: {
    // Each street must be strictly lower than the one before, and the whole drop at least 25
    // points. 70, 55, 45 passes; 70, 70, 40 fails, because the turn has not fallen.
    condition: context => {
      const [flop, turn, river] = betsOnThreeStreets(context);
      return flop > turn && turn > river && flop - river >= 25;
    },
    score: context => {
      const [flop, , river] = betsOnThreeStreets(context);
      return insightScore((flop - river) / 100, leastOpps(...profilesOf(context, ...BETTING)), 'RIVER');
    },
  },
  A6_delayed_cbet_trap: chain('TURN', { 'cbet.checkPct': 50, 'delayedCbet.betRaisePct': 50 }, 1.3),
  A7_triple_barrel_relentless: {
    condition: context => Math.min(...betsOnThreeStreets(context)) >= 55,
    score: context => {
      // The weakest street sets the edge: 80, 70, 55 gives 0.15, the same as 55 on all three.
      const edge = (Math.min(...betsOnThreeStreets(context)) - 40) / 100;
      return insightScore(edge, leastOpps(...profilesOf(context, ...BETTING)), 'RIVER') * 1.3;
    },
  },

  // He faces bets.
  B1_float_fold: chain('TURN', { 'facingCbet.callPct': 50, 'facingBarrel.foldPct': 50 }),
  B2_calldown_station: {
    condition: context => profilesOf(context, ...FACING).every(({ callPct }) => callPct >= 45),
    score: context => {
      const profiles = profilesOf(context, ...FACING);
      // The condition wants 45 on every street, while the edge is the average above 35: calls of
      // 45, 50 and 55 give 0.15.
      const edge = (mean(profiles.map(({ callPct }) => callPct)) - 35) / 100;
      return insightScore(edge, leastOpps(...profiles), 'RIVER') * 1.4;
    },
  },
  B3_fold_to_raise: {
    condition: context => foldsToRaises(context).length >= 2,
    // The edge is fixed, so only the number of streets counts, not how far a rate lies above 55.
    // Three streets score one and a half times as much as two with the same mean of decisions.
    score: context => foldsToRaises(context).length * insightScore(0.35, meanOpps(context), 'POSTFLOP'),
    words: context => ({
      rates: ratesByStreet(foldsToRaises(context)),
      streetRates: foldsToRaises(context)
        .map(([alias, pct]) => `${pctText(pct)} on ${streetWord(alias)}`)
        .join(', '),
    }),
  },
  B4_blind_collapse: chain('FLOP', { 'blindDefense.callPct': 55, 'facingCbet.foldPct': 55 }),
  B5_3bet_caller_collapse: chain('FLOP', { 'facing3bet.callPct': 40, 'facingCbet.foldPct': 55 }, 1.1),
  B6_cc_fold: chain('RIVER', { 'facingCbet.callPct': 50, 'facingBarrel.callPct': 50, 'facingRiver.foldPct': 55 }),
  B7_multiway_fold: {
    condition: context => multiwayGaps(context).some(({ gap }) => gap >= 15),
    score: context => {
      const gaps = multiwayGaps(context);
      // Gap and decisions are each the largest of the streets, taken separately. With gaps of 20
      // and 5 points from 12 and 30 decisions, the score gets 0.20 and 30.
      const largest = Math.max(0, ...gaps.map(({ gap }) => gap));
      return insightScore(largest / 100, Math.max(...gaps.map(({ opps }) => opps)), 'FLOP');
    },
    // The two rates may come from two streets, when one of them is missing on the flop.
    words: ({ profiles }) => ({
      multiway: (profiles.mwCbet ?? profiles.mwBarrel)?.foldPct ?? 0,
      headsUp: (profiles.huCbet ?? profiles.huBarrel)?.foldPct ?? 0,
    }),
  },

  // Before the flop he plays unlike after it.
  C1_pre_aggro_post_passive: chain('FLOP', { 'threeBetOpp.betRaisePct': 12, 'cbet.checkPct': 55 }),
  C2_tight_aggro_post: {
    condition: context =>
      rateOf(context, 'rfi.betRaisePct') <= 15 &&
      rateOf(context, 'cbet.betRaisePct') >= 60 &&
      rateOf(context, 'barrel.betRaisePct') >= 55,
    // The barrel only has to pass the condition; neither its rate nor its decisions enter the
    // score.
    score: context => {
      const opps = leastOpps(...profilesOf(context, 'rfi', 'cbet'));
      return insightScore((rateOf(context, 'cbet.betRaisePct') - 50) / 100, opps, 'TURN');
    },
  },
  C3_rfi_fold_3bet: chain('FLOP', { 'rfi.betRaisePct': 25, 'facing3bet.foldPct': 65 }, 1.2),
  C4_4bet_5bet: chain('PREFLOP', { 'fourBetOpp.betRaisePct': 8, 'facing4bet.foldPct': 60 }, 1.2),

  // He has checked and faces a bet.
  D1_init_cr_abandon: {
    condition: context => rateOf(context, 'crOppInit.foldPct') >= 55,
    score: context => aboveUsual(context, 'crOppInit.foldPct', 40),
  },
  D2_init_cr_trap: {
    condition: context => rateOf(context, 'crOppInit.betRaisePct') >= 12,
    // The threshold of 12 is 7 points above the 5 taken as usual, so the edge starts at 0.07
    // before the factor of 1.5.
    score: context => aboveUsual(context, 'crOppInit.betRaisePct', 5) * 1.5,
  },
  D3_no_checkraise: {
    asks: [less('flopCR.betRaisePct', 'turnCR.betRaisePct', 'riverCR.betRaisePct')],
    condition: context => passiveStreets(context).length >= 2,
    score: context => passiveStreets(context).length * insightScore(0.3, meanOpps(context), 'POSTFLOP'),
    words: context => ({ streets: passiveStreets(context).length }),
  },
  D4_street_checkraise_pref: {
    // A function, because the streets differ from player to player. With 3 on the flop, 12 on the
    // turn and 7 on the river, it asks for more on the turn and less on the flop, and leaves out
    // the river.
    asks: context => [more(...checkRaisesOn(activeStreets(context))), less(...checkRaisesOn(passiveStreets(context)))],
    condition: context => passiveStreets(context).length > 0 && activeStreets(context).length > 0,
    score: context => {
      const rates = checkRaises(context).map(([, pct]) => pct);
      const opps = Math.max(...Object.values(context.profiles).map(profile => profile.opps));
      // Highest against lowest street. Since the condition needs one rate of at least 10 and one
      // below 5, the spread is more than 5 points.
      return insightScore((Math.max(...rates) - Math.min(...rates)) / 100, opps, 'POSTFLOP');
    },
    words: context => {
      const active = activeStreets(context).map(([alias, pct]) => `${streetWord(alias)} (${pctText(pct)})`);
      return {
        rates: ratesByStreet(checkRaises(context)),
        activeStreets: active.join(', '),
        activeStreetsShort: active.join('/'),
        passiveStreets: passiveStreets(context)
          .map(([alias]) => streetWord(alias))
          .join('/'),
      };
    },
  },
  D5_initiative_divergence: {
    condition: context => {
      const sides = sidesByInitiative(context);
      return sides !== null && leastOpps(...sides) >= 5 && largestDifference(...sides) >= 20;
    },
    score: context => {
      const sides = sidesByInitiative(context)!;
      return insightScore(largestDifference(...sides) / 100, leastOpps(...sides), 'FLOP');
    },
    words: context => {
      const [raiser, caller] = sidesByInitiative(context)!;
      return { raiser: raiser.foldPct, caller: caller.foldPct };
    },
    // Compares whole percentages: 60.4 against 45.4 becomes 60 against 45, which is not more than
    // 15 apart, and gives 1. The second text also serves when the caller folds more, or when the
    // sides differ mainly in calls or raises.
    textIndex: context => {
      const [raiser, caller] = sidesByInitiative(context)!.map(({ foldPct }) => Number(rounded(foldPct, 0)));
      return raiser! > caller! + 15 ? 0 : 1;
    },
  },

  // In position he plays unlike out of it.
  E1_ip_oop_cbet: {
    condition: context => {
      // Without both sides the pair is empty, `ip` and `oop` are undefined, and the condition is
      // false.
      const [ip, oop] = sidesByPosition(context, 'cbet') ?? [];
      return Boolean(ip && oop && ip.betRaisePct >= 65 && oop.betRaisePct <= 40);
    },
    score: context => {
      const [ip, oop] = sidesByPosition(context, 'cbet')!;
      return insightScore((ip.betRaisePct - oop.betRaisePct) / 100, leastOpps(ip, oop), 'FLOP');
    },
    words: context => betsByPosition(sidesByPosition(context, 'cbet')!),
  },
  E2_ip_oop_barrel_fold: {
    condition: context => {
      const [ip, oop] = sidesByPosition(context, 'facingBarrel') ?? [];
      return Boolean(ip && oop && oop.foldPct >= 60 && ip.foldPct <= 40);
    },
    score: context => {
      const [ip, oop] = sidesByPosition(context, 'facingBarrel')!;
      return insightScore((oop.foldPct - ip.foldPct) / 100, leastOpps(ip, oop), 'TURN');
    },
    // The rate out of position, which the condition holds at 60 or more, not that of the whole
    // spot.
    foldPct: context => sidesByPosition(context, 'facingBarrel')![1].foldPct,
    words: context => {
      const [ip, oop] = sidesByPosition(context, 'facingBarrel')!;
      return { ip: ip.foldPct, oop: oop.foldPct };
    },
  },
  E3_ip_oop_aggression: {
    condition: context => splitStreets(context).length >= 2,
    score: context => {
      const split = splitStreets(context);
      // The edge is the average spread of the split streets, so 20 and 40 points give 0.30. The
      // decisions are those of the smallest side among them.
      return insightScore(mean(split.map(spreadOf)) / 100, leastOpps(...split.flat()), 'POSTFLOP');
    },
    words: context => {
      const sides = bettingSides(context);
      const widest = Math.max(...sides.map(spreadOf));
      // `widest` comes from the same list, so a match exists whenever the list isn't empty. Of
      // equal spreads the first is taken.
      return betsByPosition(sides.find(side => spreadOf(side) === widest)!);
    },
  },
};

/**
 * May stand below the table, because the rules read it only when they are run, after the module
 * has loaded.
 */
const FACING = ['facingCbet', 'facingBarrel', 'facingRiver'];

/**
 * Counts raises as well as bets, unlike the `cbet.betPct` that A2 and A3 ask for.
 */
export const betsOnThreeStreets = (context: PatternEvalContext) =>
  profilesOf(context, ...BETTING).map(({ betRaisePct }) => betRaisePct) as [number, number, number];

/**
 * How far a rate lies above `usualPct`, which each rule sets below its own threshold to keep the
 * edge positive. The decisions are the fewest among all spots of the rule.
 */
const aboveUsual = (context: PatternEvalContext, name: RateName, usualPct: number) =>
  insightScore((rateOf(context, name) - usualPct) / 100, leastOpps(...Object.values(context.profiles)), 'FLOP');

/**
 * Over all spots of the rule, also those that missed the threshold: with 10, 20 and 30 decisions
 * it is 20, even if only two of them count as streets.
 */
const meanOpps = ({ profiles }: PatternEvalContext) => mean(Object.values(profiles).map(({ opps }) => opps));

type StreetRate = [alias: string, pct: number];
/**
 * The doubled brackets matter: `flatMap` removes one level, which leaves the pair of alias and
 * rate whole.
 */
const foldsToRaises = ({ profiles }: PatternEvalContext): StreetRate[] =>
  Object.entries(profiles).flatMap(([alias, { foldPct }]) => (foldPct >= 55 ? [[alias, foldPct]] : []));
const checkRaises = ({ profiles }: PatternEvalContext): StreetRate[] =>
  Object.entries(profiles).map(([alias, { betRaisePct }]) => [alias, betRaisePct]);
/**
 * `as const` keeps the ending `.betRaisePct` in the type, where a plain template would be any
 * string.
 */
const checkRaisesOn = (streets: StreetRate[]) => streets.map(([alias]) => `${alias}.betRaisePct` as const);
/**
 * Rates from 5 up to 10 are neither passive nor active, so a street may be in neither list.
 */
const passiveStreets = (context: PatternEvalContext) => checkRaises(context).filter(([, pct]) => pct < 5);
const activeStreets = (context: PatternEvalContext) => checkRaises(context).filter(([, pct]) => pct >= 10);

/** Where he folds more against several than against one. A street counts when both rates are known. */
const multiwayGaps = ({ profiles: { mwCbet, huCbet, mwBarrel, huBarrel } }: PatternEvalContext) =>
  [
    [mwCbet, huCbet],
    [mwBarrel, huBarrel],
  ].flatMap(([multiway, headsUp]) =>
    multiway && headsUp ? { gap: multiway.foldPct - headsUp.foldPct, opps: leastOpps(multiway, headsUp) } : [],
  );

/**
 * The order carries the meaning: raiser before caller, or in position before out of it. Whoever
 * takes a pair apart relies on it.
 */
type Sides = [SpotProfile, SpotProfile];

/** As the one who raised before the flop, and as a caller. */
function sidesByInitiative({ profiles, allProfiles }: PatternEvalContext): Sides | null {
  // Only the spot's id is taken from the rule's own profile; both sides are then looked up among
  // all profiles of the player. The rule must have a spot called `crOpp`.
  const { spotTypeId } = profiles.crOpp!;
  const [raiser, caller] = [true, false].map(hasLead => allProfiles.getByInitiative(spotTypeId, hasLead));
  return raiser && caller ? [raiser, caller] : null;
}

/**
 * The widest gap in any one of three rates, whichever side is higher; checks are left out. Folds
 * of 60 and 35, calls of 25 and 40 and raises of 15 and 25 give 25.
 */
const largestDifference = (a: SpotProfile, b: SpotProfile) =>
  Math.max(...(['foldPct', 'callPct', 'betRaisePct'] as const).map(rate => Math.abs(a[rate] - b[rate])));

/** In position, and out of it. */
function sidesByPosition({ profiles, allProfiles }: PatternEvalContext, alias: string): Sides | null {
  const { spotTypeId } = profiles[alias]!;
  const [ip, oop] = [true, false].map(isIP => allProfiles.getByPosition(spotTypeId, isIP));
  // One known side is not enough, as there would be nothing to compare it with.
  return ip && oop ? [ip, oop] : null;
}

const betsByPosition = ([ip, oop]: Sides) => ({ ip: ip.betRaisePct, oop: oop.betRaisePct });
const spreadOf = ([ip, oop]: Sides) => Math.abs(ip.betRaisePct - oop.betRaisePct);
const bettingSides = (context: PatternEvalContext): Sides[] =>
  Object.keys(context.profiles).flatMap(alias => {
    const sides = sidesByPosition(context, alias);
    // Wrapped once more, or `flatMap` would break the pair into two loose profiles. A spot without
    // both sides drops out.
    return sides ? [sides] : [];
  });
/**
 * Each side needs 5 decisions, so a spread of 20 points that rests on two or three hands doesn't
 * count.
 */
const splitStreets = (context: PatternEvalContext) =>
  bettingSides(context).filter(sides => leastOpps(...sides) >= 5 && spreadOf(sides) >= 20);
