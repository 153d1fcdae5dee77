import { sumOf } from '../../insights/findings/groupBy';
import { type Card, normalizeBoard } from '../../poker/cards';
import type { BranchTraces } from '../../readWorker/record/branchTrace';
import type { NextStreetEquity } from '../../readWorker/record/heroEquity';
import type { StepChainRecord } from '../../readWorker/record/stepChainRecord';
import type { EvidenceStep, StepFacts } from '../../readWorker/steps/evidenceStep';
import { chainProvenance, type EvidenceProvenance } from '../../readWorker/steps/provenance';
import type { StepChain } from '../../readWorker/steps/stepChain';
import type { TraceSummary } from '../../readWorker/steps/traceSummary';
import { cardsOf } from '../../study/archetype';
import { type StudyStreet, streetOfBoard } from '../../study/solves';
import { fnv1a } from '../../words/fnv1a';
import { type PotSizes, verdictKeyOf } from '../phrases/actions';
import { ownPlace } from './ownPlace';
import { type PlayedAction, playedAction } from './playedAction';

/** What a read knows beside the chain. */
export type ReadContext = {
  /** Better known than the chain knows it: "exact", "analog" or "pruned". */
  stateOverride?: string | null;
  nextStreet?: NextStreetEquity | null;
  /** "BTN", "BB" */
  positions?: { hero: string; villain: string } | null;
  /** In big blinds, with the bet that is faced. */
  potBB?: number | null;
  /** Knows both ranges, and what each family of his hands does, where the chain tells only of the largest. */
  record?: (Pick<StepChainRecord, 'traces'> & Partial<Pick<StepChainRecord, 'where' | 'board_map'>>) | null;
};

/** A decision as all its texts see it. "You" are whoever acts there, and "he" is the other. */
export type ReadDecision = {
  chain: StepChain;
  /** What was found, whether the chain shows it or not. */
  facts: Partial<StepFacts>;
  state: EvidenceProvenance;
  /** Matched from similar hands: the figures are close, not exact. */
  isApprox: boolean;
  /** What he would answer to a bet or raise is missing in the solve. */
  isPruned: boolean;
  isFacing: boolean;
  /** He can bet or raise. */
  canBet: boolean;
  played: PlayedAction;
  hero: [Card, Card];
  board: Card[];
  street: StudyStreet;
  /** A check ends the street. */
  isLastToAct: boolean;
  /** The street to which a check or call leads. Null after the river, and where a call takes all the chips. */
  comingStreet: StudyStreet | null;
  pots: PotSizes;
  /** Where a check, a call, and the bet or raise lead, as far as it was followed. */
  traces: Record<'check' | 'call' | 'bet', TraceSummary | null>;
  /** His answer to the bet or raise. */
  answer: VillainAnswer | null;
  /** How often each family folds to it. The others can only be guessed about. */
  folds: ReadonlyMap<string, number>;
  /** How often he bets after a check. */
  stab: number | null;
  /** How much of your own range the hand beats, about. Null where its strength is unknown. */
  place: number | null;
  /** How much of his range has the same hand on the river. */
  splits: number;
  /** Chooses the wordings, so that a decision reads the same every time. */
  seed: number;
};

export type VillainAnswer = { fold: number; call: number; raise: number };

const STREET_AFTER = { flop: 'turn', turn: 'river', river: null } as const;

export function readDecision(
  chain: StepChain,
  { stateOverride, potBB = null, record }: ReadContext = {},
): ReadDecision {
  const { mix } = chain.policy;
  const facts = factsOf(chain.all_candidates.filter(candidate => candidate.fired));
  const state = chainProvenance(chain, stateOverride);
  const isFacing = mix.some(({ label }) => verdictKeyOf(label, true) === 'fold');
  const isAggressive = (code: string) => ['bet', 'raise'].includes(verdictKeyOf(code, isFacing));
  const raises = sumOf(
    mix.filter(({ label }) => isFacing && isAggressive(label)),
    ({ freq }) => freq,
  );
  const board = normalizeBoard(chain.board);
  const street = streetOfBoard(board);
  const canBet = mix.some(({ label }) => isAggressive(label));

  const { chosen = null, alternative = null } = facts.BRANCH_TRACE ?? {};
  const ownRange = record?.where && record.board_map?.[record.where.to_act].pct_profile;
  const traceOf = (isWanted: (code: string) => boolean) =>
    [chosen, alternative].find(trace => trace && isWanted(trace.action)) ?? null;
  const traces = {
    check: traceOf(code => code === 'X'),
    call: chosen?.action === 'C' ? chosen : null,
    bet: traceOf(isAggressive),
  };
  return {
    chain,
    facts,
    state,
    isApprox: state === 'analog',
    isPruned:
      state === 'pruned' ||
      (raises >= 0.05 && !facts.RAISE_RESPONSE && /pruned|not_live/.test(chain.readiness.reasons.join())),
    isFacing,
    canBet,
    played: playedAction(chain.policy, isFacing),
    hero: cardsOf(chain.combo),
    board,
    street,
    isLastToAct: !isFacing && !isFirstOfStreet(chain.node),
    comingStreet: isFacing && !canBet ? null : STREET_AFTER[street],
    pots: { tree: facts.PRICE?.pot_bb ?? potBB, real: potBB },
    traces,
    answer: answerOf(facts, traces.bet),
    folds: foldsIn(bucketsAfter(record?.traces, isAggressive) ?? traces.bet?.by_family),
    stab: traces.check?.aggregate ? betsIn(traces.check.aggregate) : null,
    place: facts.STANDING ? ownPlace(facts.STANDING.pct, ownRange ?? facts.RANGE_SHAPE?.hero ?? null) : null,
    splits: street === 'river' ? splitsWith(facts.RANGE) : 0,
    seed: fnv1a([chain.board, chain.combo, chain.decision].join('|')),
  };
}

const splitsWith = (range: StepFacts['RANGE'] | undefined) =>
  sumOf(
    Object.values(range?.shown ?? {}).filter(({ eq }) => Math.abs(eq - 0.5) <= 0.06),
    ({ share }) => share,
  );
/** From here on the pot is as good as split. */
export const MOSTLY_SPLITS = 0.75;

/** How often the hand wins against his whole range. Null where too little of it is known. */
export function winsOf({ RANGE: range }: Partial<StepFacts>): number | null {
  if (!range || range.represented_share < 0.7) return null;
  return sumOf(Object.values(range.shown), ({ share, eq }) => share * eq) / range.represented_share;
}
export const isFavourite = (facts: Partial<StepFacts>) => (winsOf(facts) ?? 0) > 0.5;

/** By the kind of step. */
export const factsOf = (steps: readonly Pick<EvidenceStep, 'type' | 'fact'>[]): Partial<StepFacts> =>
  Object.fromEntries(steps.map(({ type, fact }) => [type, fact]));

/** "root", or "0-1-c46" after a card. */
const isFirstOfStreet = (node: string) => node === 'root' || /-c\d+$/.test(node);

function answerOf({ RESPONSE: bet, RAISE_RESPONSE: raise }: Partial<StepFacts>, trace: TraceSummary | null) {
  if (bet) return { fold: bet.fold, call: bet.call, raise: bet.raise };
  if (raise) return { fold: raise.fold, call: raise.call, raise: raise.reraise };
  return trace?.aggregate ? foldCallRaise(trace.aggregate) : null;
}

type FamilyActions = { family: string; actions: Record<string, number> };
const foldsIn = (families: readonly FamilyActions[] = []) =>
  new Map(families.map(({ family, actions }) => [family, foldCallRaise(actions).fold]));

function bucketsAfter(traces: BranchTraces = {}, isWanted: (code: string) => boolean): FamilyActions[] | null {
  const [answer] = [traces.chosen, traces.alternative].find(trace => trace && isWanted(trace.action))?.points ?? [];
  const buckets = answer && 'by_bucket' in answer && answer.by_bucket;
  return buckets ? Object.entries(buckets).map(([family, { actions }]) => ({ family, actions })) : null;
}

/** The shares of actions by what they do, whether they come with a size or not. */
export function foldCallRaise(actions: Record<string, number>): VillainAnswer {
  const { F: fold = 0, C: call = 0 } = actions;
  return { fold, call, raise: betsIn(actions) };
}
export const betsIn = (actions: Record<string, number>) =>
  sumOf(
    Object.entries(actions).filter(([code]) => 'BRA'.includes(code[0]!)),
    ([, share]) => share,
  );
