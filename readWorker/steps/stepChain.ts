import type { HeroAction } from '../record/stepChainRecord';
import type { EvidenceStep, StepType } from './evidenceStep';
import type { ChainReadiness } from './readiness';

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
  aggregate: Partial<Record<ActionWord, number>>;
  ev_gap_top2: number | null;
};
export type ActionWord = 'check' | 'call' | 'fold' | 'bet' | 'raise';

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
