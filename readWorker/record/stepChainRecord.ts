import type { Card } from '../../poker/cards';
import type { ComboClass } from '../../poker/comboClass';
import type { SolveSide } from '../../poker/solverNode';
import type { StudyStreet } from '../../study/solves';
import type { BoardMap } from '../ranges/boardMap';
import type { LineFilter } from '../ranges/line/lineFilter';
import type { RegionTable } from '../ranges/regionTable';
import type { SpotFacts } from '../spotFacts';
import type { BranchContrast } from './branchContrast';
import type { BranchTraces } from './branchTrace';
import type { ComboProfile } from './comboProfile';
import type { DecisionMath, DecisionMathError } from './decisionMath';
import type { HeroVsRegions } from './heroVsRegions';
import type { RemovalByResponse, RemovalByStrength } from './removal';
import type { RunoutProfile } from './runoutProfile';

/**
 * Everything that can be said about one combo at one decision. The hero is whoever acts. Frequencies are fractions, values
 * solver chips. What is left out was not to be had: a hand that faces a bet has no `villain` and no `future`.
 */
export type StepChainRecord = {
  where: {
    root_id: string;
    node_id: string;
    board: string;
    street: StudyStreet;
    to_act: SolveSide;
    line: 'open' | 'facing_bet';
  };
  hero: {
    /** As the solve writes it. */
    combo: string;
    rel: ComboStanding;
    desc: string;
    profile: ComboProfile;
    reach: number;
    equity_vs_range?: number;
    /** Null on the river. */
    runouts: RunoutProfile | null;
    /** In the order of the menu. */
    actions: HeroAction[];
    /** Only on an open line. */
    check?: number;
    bet_total?: number;
  };
  tags: {
    made_class: string;
    made_origin: string;
    desc: string;
    hole: [Card, Card];
    strategy_source: 'direct_combo';
    node_check_share?: number | null;
    /** False where the solve has no tree behind his bets. */
    bet_lines_materialized?: false;
    raise_response_pruned?: true;
  };
  decision_math: DecisionMath | DecisionMathError;
  /** The answer to each of his bets, by its code. */
  villain?: Record<string, VillainBetRead>;
  future?: {
    post_check?: { node_id: string } & RegionTable;
    bet_call_turns?: TurnBets & { bet_size: string };
    check_check_turns?: TurnBets;
  };
  hero_vs_regions?: HeroVsRegions;
  removal_attribution?: { basis: 'showdown_final' | 'current_strength' } & RemovalByStrength;
  /** From the flop to the turn: "draw->strong". */
  transitions_barrel_range?: Record<string, number> | null;
  raise_response?: { label: string; node_id: string; hero_freq: number } & RegionTable;
  board_map: BoardMap;
  spot: SpotFacts | null;
  branch_contrast?: BranchContrast;
  line_filter?: LineFilter;
  traces?: BranchTraces;
};

/** `label` is the action's code. */
export type HeroAction = { label: string; freq: number; ev: number };
export type ComboStanding = Pick<ComboClass, 'pct' | 'band'>;

export type VillainBetRead = { node_id: string; hero_freq: number; hero_ev: number } & RegionTable & {
    removal_attribution: RemovalByResponse;
  };

/** How often the hero bets the turn after a line, by what the turn card does. */
export type TurnBets = { line: string; hero_bet_by_family: Partial<Record<TurnFamily, TurnBet>> };
export type TurnBet = { n_turns: number; hero_bet: number };
export type TurnFamily = 'flush' | 'straight' | 'pairing' | 'overcard' | 'blank';

/** Another combo of the node, to compare the hero's with. */
export type PartnerRecord = {
  hero: Pick<StepChainRecord['hero'], 'combo' | 'actions' | 'rel' | 'desc' | 'profile'>;
  tags: Pick<StepChainRecord['tags'], 'hole' | 'made_origin'>;
};
