import type { Card } from '../poker/cards';
import type { SolveSide, SolveViewerNode } from '../poker/solverNode';
import type { SolverRef } from './studyRecords';

export type StudyStreet = 'flop' | 'turn' | 'river';

/** One solved street, as the service hands it out. */
export type SolveArtifact = {
  viewer: SolveViewer;
  metadata?: { profile?: string; solve_key?: string; bet_sizes?: unknown };
};
export type SolveViewer = {
  board: Card[];
  street: StudyStreet;
  positions: Record<SolveSide, string>;
  /** The first is the root. */
  nodes: SolveViewerNode[];
};

/** What a solve starts from. Amounts are in solver chips, ranges are weighted range texts. */
export type SolveSpot = {
  board: Card[];
  pot: number;
  stack_oop: number;
  stack_ip: number;
  oop_range: string;
  ip_range: string;
  positions: Record<SolveSide, string>;
  next_to_act: SolveSide;
  preset: string;
  line: string;
  tag?: string;
};

/** How far a solve is. */
export type SolveJob = {
  job_id: string;
  state: 'queued' | 'running' | 'succeeded' | 'failed';
  solve_key: string;
  /** From 0 to 100. */
  progress: number;
  message?: string;
  result: SolveArtifact | null;
  snapshot: Partial<SolveArtifact> | null;
  error: string | null;
  created_at: string;
  updated_at: string;
};

/** The solved streets of one hand, each linked to the one it continues. Ids are solve keys. */
export type SolveGraph = {
  rootArtifactId: string | null;
  activeArtifactId: string | null;
  artifacts: Record<string, GraphArtifact>;
};
export type GraphArtifact = {
  id: string;
  street: StudyStreet;
  root: SolveSpot;
  job: SolveJob;
  parent: ArtifactParent | null;
};

/** The action that closed the street before, and the card that came. */
export type ArtifactParent = {
  artifactId: string;
  nodeIndex: number;
  action: string;
  runout: Card;
  label: string;
  returnSelection: StudySelection;
};

export type StudySelection = { nodeIndex: number; handClass: string; combo: string | null; comboActor?: SolveSide };

/** What leads to the solve of a decision. Analyses made long ago may lack the rest. */
export type DecisionRef = Pick<SolverRef, 'solveKey' | 'nodeIndex'> &
  Partial<Omit<SolverRef, 'match'>> & {
    /** "approximate": the solve is of another pot or other stacks. */
    match?: SolverRef['match'] | 'approximate';
  };

export const streetOfBoard = (board: readonly Card[]): StudyStreet =>
  board.length >= 5 ? 'river' : board.length === 4 ? 'turn' : 'flop';
export const STREET_WORDS = { flop: 'Flop', turn: 'Turn', river: 'River' } satisfies Record<StudyStreet, string>;

export const nodeAt = ({ nodes }: Pick<SolveViewer, 'nodes'>, nodeIndex: number | null | undefined) =>
  nodes.find(({ node_index }) => node_index === nodeIndex);
