import type { Card } from '../poker/cards';
import type { SolveReach, SolveSide, SolveViewerNode } from '../poker/solverNode';

/** What is asked of the solver: one street, with all that can come after it. */
export type StreetProblem = {
  /** Three, four or five cards, which say the street. */
  board: Card[];
  positions: Record<SolveSide, string>;
  profile: PotProfile;
  potChips: number;
  /** What each of the two has left. */
  stackChips: number;
  /** Combos without a board card, and how often each gets here. Never scaled. */
  ranges: Record<SolveSide, [combo: string, weight: number][]>;
  betSizes: BetSizes;
  /** A bet that was made and raised. What follows it is solved apart, see `raisedBet.ts`. */
  raisedBet?: RaisedBet;
};

/** Who has bet, and the sizes in which the street was played. */
export type RaisedBet = { bettor: SolveSide; betSizes: BetSizes };

export type PotProfile = 'srp' | '3bp' | '4bp';
export type SolvedStreet = 'flop' | 'turn' | 'river';
/** In percent of the pot: for a raise, of the one that a call makes. */
export type StreetBetSizes = {
  bets: number[];
  raisePcts: number[];
  /** He doesn't go all-in beside them, unless a size comes near it. */
  hasNoJam?: true;
  /** In place of them, in solves from before there were any: factors of the bet. Such a street has one raise, and all-ins everywhere. */
  raises?: number[];
};
export type BetSizes = Record<SolvedStreet, Record<SolveSide, StreetBetSizes>>;

/** Solves count chips, so that their codes stay whole numbers. */
export const BIG_BLIND_CHIPS = 10;

/** One solved street, as it is stored and sent. */
export type StreetArtifact = {
  metadata: {
    solve_key: string;
    profile: PotProfile;
    bet_sizes: BetSizes;
    rounds: number;
    elapsed_ms: number;
    /** What a best answer would gain, in percent of the pot. */
    exploitability_pct: number;
    /** Where a bet was made that was raised. This node and all behind it are solved apart. */
    raised_bet_node?: number;
  };
  viewer: {
    board: Card[];
    street: SolvedStreet;
    positions: Record<SolveSide, string>;
    nodes: StreetNode[];
  };
};

export type StreetNode = SolveViewerNode & {
  range_oop: StreetReach[];
  range_ip: StreetReach[];
};

/** How often a combo gets here, and how often it was there when the street began. */
export type StreetReach = SolveReach & { root_weight: number };
