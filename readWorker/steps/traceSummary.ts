import type { TracePoint } from '../record/branchTrace';

/** Where a branch leads first. */
export type TraceSummary = {
  action: string;
  /** How many decisions have been followed. */
  depth: number;
  actor: TracePoint['actor'];
  street: TracePoint['street'];
  n_nodes: number;
  pot: number | null;
  aggregate: Record<string, number> | null;
  hero_action_mix: Record<string, number> | null;
  /** The largest hand classes, where one node answers. */
  by_family?: {
    family: string;
    share: number | null;
    hero_eq: number | null;
    actions: Record<string, number>;
  }[];
};
