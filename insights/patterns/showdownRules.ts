/*
 * Decides when patterns built on shown hands, on chains of bets or on one kind of pot hold, how
 * much they weigh and which figures their texts quote. Each rule reads the evaluation context
 * through helpers that total the showdowns or pick a single line or slice. When nothing matches,
 * these give zeros or undefined, and the thresholds turn the rule down. A condition has to pass
 * before score or words are called, since several of those use a value that only the condition
 * proves to be present.
 */
import { VOV_ACTION } from '../../classification/dimensions';
import { spotTypeId, streetOfSpot } from '../../classification/spotIds';
import { mean, sumOf } from '../../figures/sums';
import { mostFrequentOf } from '../findings/byOpps';
import { insightScore } from '../findings/finding';
import { parseLineKey } from '../findings/spotNames';
import type { PotFamilySlice } from '../patternsContext';
import type { PatternEvalContext } from './patternRule';
import { chain, leastOpps, more, profilesOf, type RuleLogic, rateOf } from './ruleLogic';
import { betsOnThreeStreets } from './spotRules';

const THREE_BET_POT = /3bp|3[- ]?bet/i;
/**
 * Accepts plain 3-bet labels too, so H2 also reads slices not marked as squeezes. None of these
 * patterns has the global flag, so test() carries no position from one label to the next.
 */
const SQUEEZED_POT = /squeez|3bp|3[- ]?bet/i;
const LIMPED_POT = /limp/i;

const FLOP_CBET = spotTypeId('FLOP_CBET_OPP_HU');
const TURN_BARREL = spotTypeId('TURN_BARREL_OPP_HU');
const FLOP_DONK = spotTypeId('FLOP_DONK_OPP_HU');
const TURN_PROBE = spotTypeId('TURN_PROBE_OPP_HU');
/**
 * The order matters: H1 takes the first of these spots that has a matching slice.
 */
const FACED_BETS = ['FLOP_FACING_CBET_HU', 'TURN_FACING_BARREL_HU', 'RIVER_FACING_BET_HU'].map(spotTypeId);

/** Patterns that shown hands confirm, that take the lead from others, or that belong to one kind of pot. */
export const SHOWDOWN_RULES: Record<string, RuleLogic> = {
  F1_relentless_bluffer: {
    condition: context => {
      const { showdowns, winPct, avgResultBb } = showdownTotals(context);
      // The weakest street must reach 55, and either sign of losing will do: 8 wins of 16 are
      // above 48%, yet a negative average still lets him through.
      return Math.min(...betsOnThreeStreets(context)) >= 55 && showdowns >= 12 && (winPct <= 48 || avgResultBb < 0);
    },
    score: context => {
      const shown = showdownTotals(context);
      const edge = (mean(betsOnThreeStreets(context)) / 100) * belowUsual(shown, 55);
      // With 60% on each street and 8 wins of 16 the edge is 0.6 × 0.05 = 0.03. Sixteen showdowns
      // are the smallest sample, so 0.03 × 4 × 1.5 × 1.15 gives 0.207.
      return insightScore(edge, leastOpps(...Object.values(context.profiles), shown), 'RIVER') * 1.15;
    },
    words: showdownWins,
  },
  F2_passive_trap_showdown: {
    condition: context => {
      const { showdowns, winPct, avgResultBb } = showdownTotals(context);
      return callsEarly(context).every(pct => pct >= 45) && showdowns >= 12 && (winPct >= 58 || avgResultBb > 8);
    },
    score: context => {
      const shown = showdownTotals(context);
      // Winning is the point here, so the win rate itself goes in, not a shortfall.
      const edge = (mean(callsEarly(context)) / 100) * (shown.winPct / 100);
      return insightScore(edge, leastOpps(...profilesOf(context, ...EARLY), shown), 'TURN') * 1.1;
    },
    words: showdownWins,
  },
  F3_one_and_done_bluffbacked: {
    condition: context => {
      const { cbet, facingCR, barrel } = context.profiles;
      // An absent profile counts as 0%, so either half can carry the rule without the other.
      const quitsWhenRaised = (cbet?.betPct ?? 0) >= 65 && (facingCR?.foldPct ?? 0) >= 55;
      const quitsOnTheTurn = (cbet?.betPct ?? 0) >= 60 && (barrel?.checkPct ?? 0) >= 55;
      const { showdowns, winPct, avgResultBb } = lineShowdownTotals(context);
      return (quitsWhenRaised || quitsOnTheTurn) && showdowns >= 6 && (winPct <= 45 || avgResultBb < 0);
    },
    score: context => {
      const shown = lineShowdownTotals(context);
      // The c-bet profile exists, since both halves of the condition need it. 3 wins of 9 fall
      // 0.217 short of 55%, and times 3 and 1.1 that is about 0.72.
      return insightScore(belowUsual(shown, 55), leastOpps(context.profiles.cbet!, shown), 'FLOP') * 1.1;
    },
    words: context => ({ lineWins: lineShowdownTotals(context).winPct }),
  },
  F4_sticky_loser: {
    condition: context => {
      const { showdowns, winPct, avgResultBb } = showdownTotals(context);
      // False only when the river shows neither habit, say 35% calls, 45% folds and the rest
      // raises.
      const staysOrQuits = rateOf(context, 'facingRiver.callPct') >= 40 || rateOf(context, 'facingRiver.foldPct') >= 50;
      const isLosing = winPct <= 45 || avgResultBb < 0;
      return callsEarly(context).every(pct => pct >= 45) && staysOrQuits && showdowns >= 12 && isLosing;
    },
    score: context => {
      const shown = showdownTotals(context);
      const edge = (mean(callsEarly(context)) / 100) * belowUsual(shown, 52);
      return insightScore(edge, leastOpps(...profilesOf(context, ...EARLY), shown), 'RIVER') * 1.05;
    },
    words: showdownWins,
  },

  // He takes the lead from whoever had it.
  G1_flop_turn_donk_chain: chain('TURN', { 'flopDonk.betRaisePct': 20, 'turnDonk.betRaisePct': 18 }),
  G2_turn_river_probe_chain: chain('RIVER', { 'turnProbe.betRaisePct': 40, 'riverProbe.betRaisePct': 35 }),
  G3_delayed_then_keep_firing: {
    condition: context => rateOf(context, 'delayed.betRaisePct') >= 50 && laterBets(context) >= 45,
    score: context => {
      const edge = (rateOf(context, 'delayed.betRaisePct') / 100) * (laterBets(context) / 100);
      return insightScore(edge, leastOpps(...Object.values(context.profiles)), 'RIVER');
    },
    words: context => ({ riverBets: laterBets(context) }),
  },
  G4_donk_relentless: {
    ...chain('RIVER', { 'flopDonk.betRaisePct': 20, 'turnDonk.betRaisePct': 18, 'riverDonk.betRaisePct': 15 }),
    asks: [more('flopDonk.betRaisePct'), more('turnDonk.betRaisePct'), more('riverDonk.betRaisePct')],
  },
  G5_probe_relentless: {
    condition: context => rateOf(context, 'turnProbe.betRaisePct') >= 40 && riversAfterProbe(context) !== undefined,
    score: context => {
      // The condition has made sure of such a river. 3 bets of 4 after a 40% probe score 0.4 ×
      // 0.75 × 2 × 1.5 = 0.9.
      const rivers = riversAfterProbe(context)!;
      const edge = (rateOf(context, 'turnProbe.betRaisePct') / 100) * (rivers.betPct / 100);
      return insightScore(edge, leastOpps(...profilesOf(context, 'turnProbe'), rivers), 'RIVER');
    },
    words: context => ({ riverBets: riversAfterProbe(context)!.betPct }),
  },

  // In pots of one kind.
  H1_threebetpot_caller_collapse: {
    pots: THREE_BET_POT,
    foldPct: foldsInThreeBetPots,
    condition: context => rateOf(context, 'facing3bet.callPct') >= 40 && foldsInThreeBetPots(context) >= 55,
    score: context => {
      // Present once the condition holds, because without a slice the folds read 0 and miss the
      // 55.
      const slice = defenseInThreeBetPots(context)!;
      const edge = (rateOf(context, 'facing3bet.callPct') / 100) * (slice.foldPct / 100);
      return insightScore(edge, leastOpps(...profilesOf(context, 'facing3bet'), slice), 'FLOP');
    },
    words: context => ({ potFold: foldsInThreeBetPots(context) }),
  },
  H2_squeeze_followthrough: {
    pots: SQUEEZED_POT,
    condition: context => {
      const [flop, turn] = betsAfterSqueeze(context);
      return (
        rateOf(context, 'squeeze.betRaisePct') >= 8 &&
        ((flop?.betRaisePct ?? 0) >= 60 || (turn?.betRaisePct ?? 0) >= 55)
      );
    },
    score: context => {
      const slices = betsAfterSqueeze(context);
      const edge = (rateOf(context, 'squeeze.betRaisePct') / 100) * (mostBets(slices) / 100);
      // At least one slice exists here: with neither, both rates in the condition would have been
      // 0.
      return insightScore(edge, leastOpps(...profilesOf(context, 'squeeze'), firstOf(slices)!), 'FLOP');
    },
    words: context => ({ followUp: mostBets(betsAfterSqueeze(context)) }),
  },
  H3_limpedpot_probe_bully: {
    pots: LIMPED_POT,
    condition: context => {
      const { limp } = context.profiles;
      const [donk, probe] = stabsInLimpedPots(context);
      // An absent limp profile turns the rule down quietly, where rateOf would throw.
      const isPassiveFirst = limp !== undefined && (limp.callPct >= 20 || limp.checkPct >= 20);
      return isPassiveFirst && ((donk?.betRaisePct ?? 0) >= 35 || (probe?.betRaisePct ?? 0) >= 45);
    },
    score: context => {
      const slices = stabsInLimpedPots(context);
      // The limp profile adds nothing to the edge but can lower the sample. 35% on 9 decisions
      // scores 0.35 × 3 = 1.05.
      return insightScore(mostBets(slices) / 100, leastOpps(...profilesOf(context, 'limp'), firstOf(slices)!), 'FLOP');
    },
    words: context => ({ stabs: mostBets(stabsInLimpedPots(context)) }),
  },
};

type Shown = { showdowns: number; wins: number; avgResultBb: number };

/** `opps` are the showdowns too, for whoever asks what a pattern rests on. */
function totalsOf(rows: Shown[]) {
  const showdowns = sumOf(rows, row => row.showdowns);
  // Avoids a division by zero. A win rate of 0 would pass as losing, which is why the conditions
  // also ask for at least 6 or 12 showdowns.
  if (showdowns === 0) return { showdowns, opps: 0, winPct: 0, avgResultBb: 0 };
  const winPct = (sumOf(rows, ({ wins }) => wins) * 100) / showdowns;
  // Weighted by showdowns: 10 at 1 and 2 at -11 average -1, where a plain mean would give -5.
  const avgResultBb = sumOf(rows, row => row.avgResultBb * row.showdowns) / showdowns;
  return { showdowns, opps: showdowns, winPct, avgResultBb };
}
const showdownTotals = ({ getShowdownProfile }: PatternEvalContext) => totalsOf(getShowdownProfile());

/**
 * Must stay a function declaration: the rule table takes it as a value while the module loads,
 * when a const defined down here would not be ready.
 */
function showdownWins(context: PatternEvalContext) {
  return { showdownWins: showdownTotals(context).winPct };
}

/**
 * Spot and action must match in the same step, so a check there and a bet elsewhere do not count.
 */
const hasBetIn = ({ linePrefix }: { linePrefix: string }, spot: number) =>
  parseLineKey(linePrefix).some(step => step.spotTypeId === spot && step.actionId === VOV_ACTION.BET);

/** Hands shown after he bet the flop or the turn as the aggressor. */
const lineShowdownTotals = ({ findShowdownLines }: PatternEvalContext) =>
  totalsOf(findShowdownLines(line => hasBetIn(line, FLOP_CBET) || hasBetIn(line, TURN_BARREL)));

/**
 * Stops at zero: 9 wins of 16 are 56.25%, above a usual 55, and give 0 rather than a negative
 * score.
 */
const belowUsual = ({ winPct }: { winPct: number }, usualPct: number) => Math.max(0, usualPct - winPct) / 100;

const EARLY = ['facingCbet', 'facingBarrel'];
const callsEarly = (context: PatternEvalContext) => profilesOf(context, ...EARLY).map(({ callPct }) => callPct);

const laterBets = ({ profiles: { delayedRiver, riverProbe } }: PatternEvalContext) =>
  Math.max(delayedRiver?.betRaisePct ?? 0, riverProbe?.betRaisePct ?? 0);

/** The river that he reached most often after a bet into the checked turn, among those where he mostly bets again. */
const riversAfterProbe = ({ findLines }: PatternEvalContext) =>
  mostFrequentOf(
    findLines(line => hasBetIn(line, TURN_PROBE) && streetOfSpot(line.termSpotTypeId) === 'RIVER')
      .map(({ opps, betRaiseCount }) => ({ opps, betPct: (betRaiseCount * 100) / opps }))
      .filter(({ opps, betPct }) => opps >= 4 && betPct >= 55),
  );

/**
 * The label is tested before sizes are compared, so a larger slice from another kind of pot cannot
 * win.
 */
const largestPotFamilySlice = ({ getPotFamilySlices }: PatternEvalContext, spotTypeId: number, label: RegExp) =>
  mostFrequentOf(getPotFamilySlices(spotTypeId).filter(({ potFamilyLabel }) => label.test(potFamilyLabel)));

/** Against bets on the flop, or else the turn, or else the river. */
const defenseInThreeBetPots = (context: PatternEvalContext) =>
  firstOf(FACED_BETS.map(spot => largestPotFamilySlice(context, spot, THREE_BET_POT)));
/**
 * Also a function declaration, since H1 hands it over directly as its foldPct.
 */
function foldsInThreeBetPots(context: PatternEvalContext) {
  return defenseInThreeBetPots(context)?.foldPct ?? 0;
}
/**
 * Flop first, then turn. A street without a slice stays as undefined, so the condition can take
 * the two by position.
 */
const betsAfterSqueeze = (context: PatternEvalContext) =>
  [FLOP_CBET, TURN_BARREL].map(spot => largestPotFamilySlice(context, spot, SQUEEZED_POT));
const stabsInLimpedPots = (context: PatternEvalContext) =>
  [FLOP_DONK, TURN_PROBE].map(spot => largestPotFamilySlice(context, spot, LIMPED_POT));

const firstOf = (slices: (PotFamilySlice | undefined)[]) => slices.find(slice => slice !== undefined);
/**
 * Both kinds of list passed in have two places, so the maximum is at least 0 and never minus
 * infinity.
 */
const mostBets = (slices: (PotFamilySlice | undefined)[]) => Math.max(...slices.map(slice => slice?.betRaisePct ?? 0));
