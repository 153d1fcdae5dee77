import { groupBy } from '../../figures/groupBy';
import { roundTo } from '../../figures/rounding';
import { sumOf } from '../../figures/sums';
import type { Play } from '../../poker/actionCodes';
import { formatPctShort as pct } from '../../poker/numberFormats';
import type { HandFigures } from '../record/handFigures';
import type { HeroAction, ReadCombo } from '../record/stepChainRecord';
import { branchContrastStep, branchTraceStep } from './branchSteps';
import { actionWord, type EvidenceStep, type FoundStep, type StepBuilder, type StepType } from './evidenceStep';
import { contrastStep, marginStep, showdownPriceStep, standingStep } from './handSteps';
import { priceStep } from './priceStep';
import { lineFilterStep, matchupStep, rangeShapeStep, rangeStep } from './rangeSteps';
import { type ChainReadiness, readinessOf } from './readiness';
import { raiseResponseStep, removesStep, responseStep, retainsStep, unblocksStep } from './responseSteps';
import { futurePressureStep, futureStep, transitionStep } from './runoutSteps';

/** A decision explained: the most telling steps, and all that were tried. */
export type StepChain = {
  /** "serving/AhKd" */
  record: string;
  board: string;
  node: string;
  combo: string;
  /** "B 33 62% / X 35%" */
  decision: string;
  policy: ChainPolicy;
  figures: HandFigures;
  readiness: ChainReadiness;
  steps: EvidenceStep[];
  tags: ChainTags;
  /** One for each kind of step, in the order in which they are tried. */
  all_candidates: ChainCandidate[];
};

export type ChainPolicy = {
  /** The most played action first. */
  mix: HeroAction[];
  /** By what is done, whatever the size. */
  aggregate: Partial<Record<Play, number>>;
  ev_gap_top2: number | null;
};

export type ChainTags = {
  strategy_source: string;
  /** Only where a chain was matched from similar combos, which this worker never does. */
  equity_window?: { confidence?: unknown; matched_combos?: unknown; avg_equity_delta?: unknown } | null;
};

/** A step that has fired brings its fact along, also when the chain doesn't show it. */
export type ChainCandidate =
  | { type: StepType; fired: false; selected: false; salience: null; suppression_reason: 'not_fired' }
  | (EvidenceStep & {
      fired: true;
      selected: boolean;
      salience: number;
      suppression_reason: 'below_cutoff' | null;
    });

/** In the order in which they are tried. Null keeps the place of a step that no record supports. */
const STEP_BUILDERS: [StepType, StepBuilder | null][] = [
  ['STANDING', standingStep],
  ['RESPONSE', responseStep],
  ['REMOVES', removesStep],
  ['UNBLOCKS', unblocksStep],
  ['RETAINS', retainsStep],
  ['FUTURE', futureStep],
  ['TRANSITION', transitionStep],
  ['CONSEQUENCE', null],
  ['FUTURE_PRESSURE', futurePressureStep],
  ['BRANCH_CONTRAST', branchContrastStep],
  ['LINE_FILTER', lineFilterStep],
  ['BRANCH_TRACE', branchTraceStep],
  ['PRICE', priceStep],
  ['SHOWDOWN_PRICE', showdownPriceStep],
  ['RAISE_RESPONSE', raiseResponseStep],
  ['RANGE', rangeStep],
  ['RANGE_SHAPE', rangeShapeStep],
  ['MATCHUP', matchupStep],
  ['MARGIN', marginStep],
  ['CONTRAST', contrastStep],
];

const MOST_STEPS = 5;

/** What the hand's action does, or what the other one would have done. A chain has one of these where there is one. */
const ACTION_EVIDENCE: readonly StepType[] = [
  'REMOVES',
  'UNBLOCKS',
  'RETAINS',
  'TRANSITION',
  'FUTURE_PRESSURE',
  'BRANCH_CONTRAST',
  'LINE_FILTER',
  'BRANCH_TRACE',
  'RESPONSE',
  'RAISE_RESPONSE',
];

export function selectChainSteps({ record, partners }: ReadCombo): StepChain {
  const { where, hero, tags } = record;
  const path = `serving/${hero.combo}`;
  const tried = STEP_BUILDERS.map(([type, build]) => ({ type, found: build?.(record, partners) ?? null }));
  const found = tried.flatMap(({ found: step }) => step ?? []);
  const kept = keepSteps(found.toSorted((a, b) => b.salience - a.salience || (a.type < b.type ? -1 : 1)));
  return {
    record: path,
    board: where.board,
    node: where.node_id,
    combo: hero.combo,
    decision: decisionText(hero.actions),
    policy: policyOf(hero.actions),
    figures: record.figures,
    readiness: readinessOf(record, found),
    steps: kept.map(step => evidenceOf(step, path)),
    tags: { strategy_source: tags.strategy_source },
    all_candidates: tried.map(({ type, found: step }): ChainCandidate => {
      if (!step) return { type, fired: false, selected: false, salience: null, suppression_reason: 'not_fired' };
      const selected = kept.includes(step);
      return {
        ...evidenceOf(step, path),
        fired: true,
        selected,
        salience: step.salience,
        suppression_reason: selected ? null : 'below_cutoff',
      };
    }),
  };
}

/** The most telling steps come first, and some of the others push their way in. */
function keepSteps(ranked: readonly FoundStep[]): FoundStep[] {
  let kept = ranked.slice(0, MOST_STEPS);
  const first = (...types: StepType[]) => ranked.find(({ type }) => types.includes(type));
  const has = (...types: StepType[]) => kept.some(({ type }) => types.includes(type));

  const action = first(...ACTION_EVIDENCE);
  if (action && !has(...ACTION_EVIDENCE)) kept = [...kept.slice(0, MOST_STEPS - 1), action];

  const trace = ranked.find(step => step.type === 'BRANCH_TRACE' && step.fact.alternative);
  if (trace && !kept.includes(trace)) kept = [...kept.slice(0, MOST_STEPS - 1), trace];

  const range = first('MATCHUP', 'RANGE');
  if (!range || has('MATCHUP', 'RANGE')) return kept;
  if (kept.length < MOST_STEPS) return [...kept, range];
  const place = kept.findLastIndex(step => step !== trace);
  return kept.with(place, range);
}

const evidenceOf = ({ type, fact, prose, paths, tag }: FoundStep, path: string) =>
  ({
    type,
    bind: { fixture: 'serving', record: path, paths, ...(tag && { tag }) },
    fact,
    prose,
  }) as EvidenceStep;

const byFreq = (actions: readonly HeroAction[]) => actions.toSorted((a, b) => b.freq - a.freq);

function decisionText(actions: readonly HeroAction[]): string {
  const played = byFreq(actions);
  const often = played.filter(({ freq }) => freq >= 0.05);
  return (often.length > 0 ? often : played.slice(0, 1)).map(({ label, freq }) => `${label} ${pct(freq)}`).join(' / ');
}

function policyOf(actions: readonly HeroAction[]): ChainPolicy {
  const mix = byFreq(actions);
  const words = groupBy(mix, ({ label }) => actionWord(label));
  const [top, second] = mix.filter(({ freq }) => freq > 0.001);
  return {
    mix,
    aggregate: Object.fromEntries(
      [...words].map(([word, some]) => [
        word,
        roundTo(
          sumOf(some, ({ freq }) => freq),
          4,
        ),
      ]),
    ),
    ev_gap_top2: top && second ? roundTo(top.ev - second.ev, 2) : null,
  };
}
