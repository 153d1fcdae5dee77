/*
 * Sets the hero's equity against the price of a call and builds one evidence step from the
 * difference. The sign of that surplus, read together with the solver's top action, picks the
 * sentence, the salience and the flags. On the river the share of the betting range that the hand
 * beats takes the place of the live-range equity. Where the solver folds despite a surplus,
 * explainGap puts the cause into words and realizationOf gives the same gap as figures. The
 * readiness rules import the two thresholds and showdownShareOf, so a change here moves those
 * rules as well.
 */
import { roundTo } from '../../figures/rounding';
import { formatPctShort as pct, SOLVER_CHIPS_PER_BB } from '../../poker/numberFormats';
import type { StepChainRecord } from '../record/stepChainRecord';
import { actionWord, type RealizationProfile, type StepBuilder, topActionOf } from './evidenceStep';

/** Below this share of cards a hand hardly ever gets better. */
export const FEW_OUTS = 0.1;
/** From here on the next bet makes the hero give up what he has called with. */
export const MOSTLY_FOLDS = 0.6;

/** What a call costs beside what the hand wins, and whether the solver goes against that price. */
export const priceStep: StepBuilder = record => {
  const { hero, hero_vs_regions, decision_math: math } = record;
  const { required_equity: required, equity_vs_live_range: equityVsRange } = math;
  if (required === null || equityVsRange === null) return null;

  // Tested against null, not truth: a share of 0 is a real river result and must not fall back to
  // the live-range equity.
  const isShowdown = showdownShareOf(record) !== null;
  const equity = showdownShareOf(record) ?? equityVsRange;
  // Stays unrounded for the two flags below. With 0.30 needed, 0.35 gives a surplus of 0.05 and a
  // fold is a gap; 0.25 gives -0.05 and a call is underpriced. At exactly 0 neither flag is set.
  const surplus = equity - required;
  const top = topActionOf(hero.actions);
  const word = actionWord(top.label);
  const isGap = surplus > 0 && word === 'fold';
  const isUnderpriced = surplus < 0 && (word === 'call' || word === 'raise');

  const price = `Facing ${math.to_call_bb}bb into ${math.pot_bb}bb`;
  const needs = `hero needs ${pct(required)}`;
  // The order matters: both mismatches can also occur on the river, so they have to be tested
  // before the plain showdown sentence.
  const sentence = () => {
    if (isGap) {
      const held = isShowdown
        ? `showdown equity vs the betting range (${pct(equity)})`
        : `checked-down equity (${pct(equity)})`;
      const gap = isShowdown ? 'bluff-catch margin' : 'realization gap';
      return `Hero's ${held} clears the required ${pct(required)}, yet the solver folds ${pct(top.freq)} anyway — an observed ${gap}.${explainGap(record)}`;
    }
    if (isUnderpriced) {
      const where = isShowdown ? 'at showdown' : 'checked-down';
      return `${price}, ${needs} and has ${pct(equity)} ${where} against the live range, short of the price, yet the solver plays ${word} ${pct(top.freq)}. The price alone does not explain the ${word}.`;
    }
    if (isShowdown) {
      // The assertions hold because isShowdown is true only when `ahead` is present. Ties are left
      // out of this figure, as the hand does not beat them: ahead 0.30 with tie 0.10 is told as
      // 0.30, while the surplus was counted from 0.35.
      return `${price} at the river, ${needs} and beats ${pct(hero_vs_regions!.vs_actual_range.ahead!)} of the range that bet — no future cards; this is pure showdown arithmetic.`;
    }
    return `${price}, ${needs} equity and has ${pct(equity)} checked-down against the live range.`;
  };
  const { mdf, actual_defense_frequency: defended } = math;
  const defence =
    mdf !== null && defended !== null
      ? ` MDF here is ${pct(mdf)}; hero's range actually defends ${pct(defended)}.`
      : '';
  // On the river `surplus` comes from the showdown share, yet `equity_vs_live_range` keeps the
  // range figure, so one cannot be recomputed from the other. The profile key is absent, not null,
  // when there is no gap.
  return {
    type: 'PRICE',
    salience: isGap ? 0.95 : isUnderpriced ? 0.9 : 0.85,
    paths: ['decision_math'],
    fact: {
      pot_bb: math.pot_bb,
      to_call_bb: math.to_call_bb!,
      required_equity: required,
      equity_vs_live_range: equityVsRange,
      surplus: roundTo(surplus, 4),
      realization_flag: isGap,
      underpriced_flag: isUnderpriced,
      mdf,
      actual_defense_frequency: defended,
      ...(isGap && { realization_profile: realizationOf(record, surplus) }),
    },
    prose: sentence() + defence,
  };
};

/** On the river: how much of the range that has bet the hand beats, where a tie counts half. Null before. */
export function showdownShareOf({ where, hero_vs_regions }: StepChainRecord): number | null {
  // Missing regions leave `ahead` null and so give null, while a missing tie merely counts as 0.
  // Ahead 0.40 with tie 0.10 gives 0.45.
  const { ahead = null, tie } = hero_vs_regions?.vs_actual_range ?? {};
  return where.street === 'river' && ahead !== null ? ahead + (tie ?? 0) / 2 : null;
}

/** Why the hand folds all the same, as far as the next street tells. */
function explainGap({ decision_math: { future_pressure: pressure }, hero: { runouts } }: StepChainRecord): string {
  // A betting frequency of 0 is still evidence and goes on; only a missing one ends here. Each
  // sentence returned starts with a space because it is appended straight after a full stop.
  const bets = pressure?.villain_bets_again_freq ?? null;
  if (!pressure || bets === null) return ' Its cause is not established by price alone.';

  const { hero_folds_to_next_barrel: folds, hero_checks_next_freq: checks, to_street: street } = pressure;
  // The hero's own fold frequency is the most direct evidence, so it is used before any estimate
  // from the cards to come.
  if (folds !== null) {
    const sentence =
      pressure.shape === 'villain_first'
        ? `On the call branch villain, first to act, leads ${pct(bets)} of ${street}s and hero folds ${pct(folds)} to the most-used lead`
        : `On the call branch hero checks ${pct(checks!)} of ${street}s, villain barrels ${pct(bets)}, and hero folds ${pct(folds)} to that barrel`;
    // A fold share of exactly 0.6 already counts as explaining the fold; 0.59 leaves the gap
    // standing.
    return folds >= MOSTLY_FOLDS
      ? ` ${sentence} — the call buys one card, and the static equity does not survive the next street; the strongest surviving explanation for the fold.`
      : ` ${sentence} — hero mostly CONTINUES against that pressure, so poor realization does not explain this fold; the gap stands unexplained by the extracted evidence.`;
  }
  if (!pressure.counterfactual || !runouts) {
    return " The FUTURE_PRESSURE step shows betting pressure consistent with poor realization, but the mechanism is not proven — hero's responses to that pressure are not extracted.";
  }
  const { improve_share: improves, equity } = runouts;
  const fires = `villain fires ${pct(bets)} of ${street}s`;
  if (improves < FEW_OUTS) {
    return ` On the (essentially untaken) call branch ${fires} while hero improves on only ${pct(improves)} of cards — a call buys one card that rarely helps; the strongest surviving explanation for the fold.`;
  }
  // Only reached when at least 0.1 of cards improve the hand by strength. An improve share of 0.18
  // with an equity share of 0.06 ends here; without equity figures the same hand gets the last
  // sentence.
  if (equity && equity.improve_share < FEW_OUTS) {
    return ` On the (essentially untaken) call branch ${fires}; hero's hand improves on ${pct(improves)} of cards by strength, but only ${pct(equity.improve_share)} of cards gain equity vs the arriving range — the outs are dirty, and a call buys one card that rarely helps; the strongest surviving explanation for the fold.`;
  }
  return ` On the call branch ${fires}, but hero improves on ${pct(improves)} of cards — upgrade scarcity does NOT explain this fold; the gap stands.`;
}

function realizationOf({ hero, where, decision_math: math }: StepChainRecord, surplus: number): RealizationProfile {
  const { runouts, actions } = hero;
  const evOf = (word: string) => actions.find(({ label }) => actionWord(label) === word)?.ev;
  const callEv = evOf('call');
  // The call's gain over folding is divided by the pot in solver chips, which makes it a fraction
  // of the pot: a gain worth 2bb in a 10bb pot gives 0.2. A fold without an EV counts as 0, and an
  // empty pot gives null instead of a division by zero.
  return {
    raw_surplus: roundTo(surplus, 4),
    call_ev_pot:
      callEv !== undefined && math.pot_bb !== 0
        ? roundTo((callEv - (evOf('fold') ?? 0)) / (math.pot_bb * SOLVER_CHIPS_PER_BB), 4)
        : null,
    barrel_pressure: math.future_pressure?.villain_bets_again_freq ?? null,
    clean_improver_share: runouts?.equity?.improve_share ?? runouts?.improve_share ?? null,
    dirty_flag: hasDirtyOuts(runouts),
    terminal: where.street === 'river',
  };
}

/** Cards make the hand stronger, and hardly any makes it win more. */
export const hasDirtyOuts = (runouts: StepChainRecord['hero']['runouts']) =>
  !!runouts?.equity && runouts.improve_share >= FEW_OUTS && runouts.equity.improve_share < FEW_OUTS;
