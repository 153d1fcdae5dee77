import type { InsightFinding } from '../findings/finding';
import type { Counterplay } from './counterplay';

/** What the sentences about a finding advise: by its key, with the spot or without it, else by its family. */
export const ADVISED_PLAYS: Record<string, Counterplay[]> = {
  overfold: ['bluff'],
  callstation: ['thinValue'],
  hyperaggro: [], // the sentences of its spots say it themselves
  passive: ['bluff'],
  cross_fold: ['bluff'],
  barrel_drop: ['float'],
  aggressive: [],
  street_weakness: [],
  board_texture: ['bluff'],
  'board-texture-raise': [],
  showdown_quality: ['thinValue'],
  'showdown-strong': [],
  villain_line_barrel: ['float'],
  villain_line_float: ['bluff'],
  preflop_range_quality: [],
  limp_pattern: [],
  showdown_line_quality: ['thinValue'],

  exploit_synthesis: ['bluff'],
  'synthesis-callstation-showdown': ['thinValue'],

  correlation: [],
  'correlation-A1_cbet_giveup': ['bluff'],
  'correlation-A2_one_and_done': ['bluff'],
  'correlation-A3_barrel_collapse': ['float'],
  'correlation-A7_triple_barrel_relentless': ['callDown'],
  'correlation-B1_float_fold': ['bluff'],
  'correlation-B2_calldown_station': ['thinValue'],
  'correlation-B3_fold_to_raise': ['bluff'],
  'correlation-B4_blind_collapse': ['bluff'],
  'correlation-B5_3bet_caller_collapse': ['bluff'],
  'correlation-B6_cc_fold': ['bluff'],
  'correlation-B7_multiway_fold': ['bluff'],
  'correlation-C1_pre_aggro_post_passive': ['float'],
  'correlation-C3_rfi_fold_3bet': ['reraise'],
  'correlation-C4_4bet_5bet': ['reraise'],
  'correlation-D1_init_cr_abandon': ['bluff'],
  'correlation-D3_no_checkraise': ['bluff'],
  'correlation-D4_street_checkraise_pref': ['bluff'],
  'correlation-E1_ip_oop_cbet': ['bluff'],
  'correlation-E2_ip_oop_barrel_fold': ['bluff'],
  'correlation-F1_relentless_bluffer': ['callDown'],
  'correlation-F3_one_and_done_bluffbacked': ['raise'],
  'correlation-F4_sticky_loser': ['thinValue'],
  'correlation-H1_threebetpot_caller_collapse': ['bluff'],
  'correlation-H2_squeeze_followthrough': ['respect'],
};

/** Whether he folds every second time or more in this very spot or line: there a bluff pays, whoever he is. */
export function provesBluffs({ foldPct = 0, evidence, target }: InsightFinding): boolean {
  const metrics = [evidence.primaryMetric, ...evidence.supportingSlices.flatMap(slice => slice.metrics)];
  const folds = foldPct >= 50 || metrics.some(({ key, value }) => key === 'fold_pct' && value >= 50);
  return folds && target.spotTypeId > 0;
}

export const advisedPlays = ({ key, family }: Pick<InsightFinding, 'key' | 'family'>) =>
  ADVISED_PLAYS[key] ?? ADVISED_PLAYS[key.replace(/-\d+$/, '')] ?? ADVISED_PLAYS[family] ?? [];
