/** How far the evidence explains what is done and what isn't. */
export type ChainReadiness = {
  has_action_consequence: boolean;
  has_alternative_contrast: boolean;
  trace_quality: { chosen: TraceQuality; alternative: TraceQuality };
  /** What is missing, or settles it without evidence. */
  reasons: ReadinessReason[];
  verdict:
    | 'unsupported_by_available_tree'
    | 'trace_covered'
    | 'explanation_ready'
    | 'counterfactual_unresolved'
    | 'descriptive_only';
};
export type TraceQuality = 'none' | 'aggregate' | 'detailed';

export type ReadinessReason =
  | 'realization_gap_resolved_dirty_outs'
  | 'realization_gap_within_mix_band'
  | 'realization_gap_unresolved'
  | 'fold_out_incentive_unresolved'
  | 'raise_line_not_live_pruned'
  | 'missing_raise_response'
  | 'bet_line_not_live_pure_check'
  | 'no_bet_subtree_in_library'
  | 'check_line_not_live_range_bet'
  | 'chosen_terminal_showdown'
  | 'alternative_terminal_showdown'
  | 'chosen_branch_untraced'
  | 'alternative_untraced'
  | 'trace_detail_aggregate_only';
