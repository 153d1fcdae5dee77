/*
 * Builds the steps about later cards: how the hand's turn bet depends on the card, what the turn
 * did to the betting range, and what pressure follows a call. Each builder reads its own part of
 * the record and returns null when that part is missing or, for the turn bet, varies too little.
 * The shares are turned into a fact, a sentence and a salience by which the chain later ranks the
 * step.
 */
import { roundTo } from '../../figures/rounding';
import { sumOf } from '../../figures/sums';
import { formatPctShort as pct } from '../../poker/numberFormats';
import { type StepBuilder, topWordOf } from './evidenceStep';
import { FEW_OUTS } from './priceStep';

const LINES = [
  ['bet_call_turns', 'bet-call'],
  ['check_check_turns', 'check-check'],
] as const;

/** Whether the hand bets the turn depends on the card. */
export const futureStep: StepBuilder = record => {
  // The first line with enough spread gives the step, so check-check is told only when bet-call
  // has too little to say.
  for (const [key, line] of LINES) {
    const families = Object.entries(record.future?.[key]?.hero_bet_by_family ?? {})
      .map(([family, { hero_bet }]) => [family, Math.min(1, hero_bet)] as const)
      .sort(([, a], [, b]) => b - a);
    // Highest minus lowest bet frequency; with fewer than two families there is nothing to
    // compare. Rounding matters at the edge: 0.7 - 0.5 comes out as 0.19999999999999996 and would
    // miss the 0.2 without it.
    const spread = families.length < 2 ? 0 : roundTo(families[0]![1] - families.at(-1)![1], 4);
    if (spread < 0.2) continue;
    return {
      type: 'FUTURE',
      salience: (topWordOf(record) === 'check' ? 0.45 : 0.3) + spread / 2,
      paths: [`future.${key}.hero_bet_by_family`],
      fact: { line, by_family: Object.fromEntries(families.map(([family, bet]) => [family, roundTo(bet, 2)])) },
      prose: `On the ${line} line hero's turn barrel is runout-conditional: ${families.map(([family, bet]) => `${family} turns ${pct(bet)}`).join(', ')}.`,
    };
  }
  return null;
};

/** What the turn card has done to the range that goes on betting. */
export const transitionStep: StepBuilder = ({ transitions_barrel_range: transitions }) => {
  if (!transitions) return null;
  const changes = Object.entries(transitions).sort(([, a], [, b]) => b - a);
  const remained = transitions['strong->strong'] ?? 0;
  // Keeps the groups that became strong on this card apart from those that already were. With
  // "strong->strong" at 0.3 and "pair->strong" at 0.06, remained is 0.3, newly is 0.06 and
  // salience is 0.71.
  const upgrades = changes.filter(([key]) => key.endsWith('->strong') && key !== 'strong->strong');
  const newly = sumOf(upgrades, ([, share]) => share);
  const words = (some: typeof changes) => some.map(([key, share]) => `${key} ${pct(share)}`);
  const biggest = words(changes.slice(0, 2));
  const upgraded =
    newly >= 0.05
      ? `, and the turn card upgraded another ${pct(newly)} into strong (${words(upgrades).join(', ')})`
      : '';
  return {
    type: 'TRANSITION',
    salience: 0.35 + remained + newly,
    paths: ['transitions_barrel_range'],
    fact: { top: changes.slice(0, 3), remained_strong: roundTo(remained, 3), newly_strong: roundTo(newly, 3) },
    prose:
      newly < 0.05 && remained < 0.05
        ? `The turn card changed little for the barrel range — nothing arrives strong; it is still ${biggest.join(' and ')}.`
        : `Of the barrel range, ${pct(remained)} was already strong and stayed strong${upgraded}; biggest surviving groups ${biggest.join(', ')}.`,
  };
};

/** What a call leads to: how often the villain bets again, and what the hand does then. */
export const futurePressureStep: StepBuilder = ({ decision_math, hero: { runouts } }) => {
  const pressure = decision_math.future_pressure;
  const bets = pressure?.villain_bets_again_freq ?? null;
  // Only an unknown frequency ends the step; a known 0 is still told.
  if (!pressure || bets === null) return null;
  const { branch, branch_freq, to_street: street, n_cards, shape } = pressure;
  const isLead = shape === 'villain_first';
  const common = { branch, branch_freq, to_street: street, villain_bets_again_freq: bets, n_cards };
  const step = { type: 'FUTURE_PRESSURE' as const, paths: ['decision_math.future_pressure'] };

  if (pressure.counterfactual) {
    const improves = runouts?.improve_share ?? null;
    const clean = runouts?.equity?.improve_share ?? null;
    // An unknown share counts as neither few nor dirty, so it can't bring in the warning at the
    // end. A true isDirty also proves that clean isn't null, which the assertion below relies on.
    const [isFew, isDirty] = [improves, clean].map(share => share !== null && share < FEW_OUTS);
    const tail =
      improves === null
        ? ''
        : isDirty && !isFew
          ? ` while hero's hand improves on ${pct(improves)} of cards but gains equity vs the arriving range on only ${pct(clean!)} — the outs are dirty`
          : ` while hero's hand improves on ${isFew ? 'only ' : ''}${pct(improves)} of cards`;
    const end = isFew || isDirty ? ' — a call would buy one card that rarely helps, under sustained pressure.' : '.';
    return {
      ...step,
      salience: 0.8,
      fact: {
        ...common,
        counterfactual: true,
        improve_share: improves,
        ...(clean !== null && { equity_improve_share: clean }),
      },
      prose: `On the (essentially untaken) call branch, villain ${isLead ? 'leads' : 'fires again'} on ${pct(bets)} of ${street}s${tail}${end}`,
    };
  }

  const { hero_checks_next_freq: checks, hero_folds_to_next_barrel: folds } = pressure;
  const villainBets = isLead
    ? `villain, first to act, leads ${pct(bets)} into hero`
    : `hero checks ${pct(checks ?? 0)} and villain fires again ${pct(bets)} into that check`;
  // Null means that the hand's answers are unknown, which differs from never folding. The prose
  // then claims pressure only, and the salience loses 0.25.
  const answer =
    folds === null
      ? ` — sustained pressure; hero's ${street} responses are not extracted, so this is pressure, not proven consequence.`
      : ` — and facing the most-used ${isLead ? 'lead' : 'barrel'}, hero folds ${pct(folds)}${folds >= 0.7 ? `: the ${branch} mostly purchases one card of realization` : ''}.`;
  // The branch counts in full from a frequency of 0.5. At 0.2 with known folds the salience is
  // 0.45 + 0.2 + 0.25 = 0.9; at 0.5 the sum would be 1.2 and is capped at 0.95.
  return {
    ...step,
    salience: roundTo(Math.min(0.95, 0.45 + 0.5 * Math.min(1, branch_freq / 0.5) + (folds === null ? 0 : 0.25)), 3),
    fact: { ...common, hero_checks_next_freq: checks, hero_folds_to_next_barrel: folds },
    prose: `On the ${branch} branch (taken ${pct(branch_freq)} of the time), across ${n_cards} ${street}s weighted by hero's arrival: ${villainBets}${answer}`,
  };
};
