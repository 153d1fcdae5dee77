import { sumOf } from '../figures/sums';
import { isSizedAggression, playOf } from '../poker/actionCodes';
import { type Card, normalizeBoard } from '../poker/cards';
import type { BranchTraces } from '../readWorker/record/branchTrace';
import type { BetFigures } from '../readWorker/record/handFigures';
import type { NextStreetEquity } from '../readWorker/record/heroEquity';
import type { StepChainRecord } from '../readWorker/record/stepChainRecord';
import type { EvidenceStep, StepFacts } from '../readWorker/steps/evidenceStep';
import { chainProvenance, type EvidenceProvenance } from '../readWorker/steps/provenance';
import type { StepChain } from '../readWorker/steps/stepChain';
import type { TraceSummary } from '../readWorker/steps/traceSummary';
import { type HandTruths, handTruths } from '../readWorker/truths/handTruths';
import { cardsOf } from '../study/archetype';
import { type SolversPlay, solversPlay } from '../study/bestPlay';
import { type StudyStreet, streetOfBoard } from '../study/solves';
import { fnv1a } from '../words/fnv1a';
import type { PotSizes } from './phrases/actions';

/** What a read knows beside the chain. */
export type ReadContext = {
  /** Better known than the chain knows it: "exact", "analog" or "pruned". */
  stateOverride?: string | null;
  nextStreet?: NextStreetEquity | null;
  /** "BTN", "BB" */
  positions?: { hero: string; villain: string } | null;
  /** In big blinds, with the bet that is faced. */
  potBB?: number | null;
  /** Knows what each family of his hands does, where the chain tells only of the largest. */
  record?: Pick<StepChainRecord, 'traces'> | null;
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
  played: SolversPlay;
  truths: HandTruths;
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
  /** What the families of his hands do after a check, and against the bet or raise. Small ones are left out. */
  families: Record<'check' | 'bet', FamilyAnswer[]>;
  /** How often he bets after a check. */
  stab: number | null;
  /** How much of his range has the same hand on the river. */
  splits: number;
  /** Chooses the wordings, so that a decision reads the same every time. */
  seed: number;
};

/** `eq` is what the hand wins from the family, `share` its part of his range. */
export type FamilyAnswer = { family: string; share: number; eq: number; actions: Record<string, number> };
export type VillainAnswer = { fold: number; call: number; raise: number };

const STREET_AFTER = { flop: 'turn', turn: 'river', river: null } as const;

export function readDecision(
  chain: StepChain,
  { stateOverride, potBB = null, record }: ReadContext = {},
): ReadDecision {
  const { mix } = chain.policy;
  const facts = factsOf(chain.all_candidates.filter(candidate => candidate.fired));
  const state = chainProvenance(chain, stateOverride);
  const isFacing = mix.some(({ label }) => playOf(label, true) === 'fold');
  const isAggressive = (code: string) => ['bet', 'raise'].includes(playOf(code, isFacing));
  const raises = sumOf(
    mix.filter(({ label }) => isFacing && isAggressive(label)),
    ({ freq }) => freq,
  );
  const board = normalizeBoard(chain.board);
  const street = streetOfBoard(board);
  const canBet = mix.some(({ label }) => isAggressive(label));

  const { chosen = null, alternative = null } = facts.BRANCH_TRACE ?? {};
  const traceOf = (isWanted: (code: string) => boolean) =>
    [chosen, alternative].find(trace => trace && isWanted(trace.action)) ?? null;
  const traces = {
    check: traceOf(code => code === 'X'),
    call: chosen?.action === 'C' ? chosen : null,
    bet: traceOf(isAggressive),
  };
  const played = solversPlay(mix, isFacing);
  const truths = handTruths(chain.figures, mix, played);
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
    played,
    truths,
    hero: cardsOf(chain.combo),
    board,
    street,
    isLastToAct: !isFacing && !isFirstOfStreet(chain.node),
    comingStreet: isFacing && !canBet ? null : STREET_AFTER[street],
    pots: { tree: facts.PRICE?.pot_bb ?? potBB, real: potBB },
    traces,
    answer: truths.bet && answerOf(truths.bet),
    families: {
      check: familiesAfter(record?.traces, traces.check),
      bet: familiesAfter(record?.traces, traces.bet),
    },
    stab: traces.check?.aggregate ? betsIn(traces.check.aggregate) : null,
    splits: street === 'river' ? (chain.figures.range?.even ?? 0) : 0,
    seed: fnv1a([chain.board, chain.combo, chain.decision].join('|')),
  };
}

/** From here on the pot is as good as split. */
export const MOSTLY_SPLITS = 0.75;

/** By the kind of step. */
export const factsOf = (steps: readonly Pick<EvidenceStep, 'type' | 'fact'>[]): Partial<StepFacts> =>
  Object.fromEntries(steps.map(({ type, fact }) => [type, fact]));

/** "root", or "0-1-c46" after a card. */
const isFirstOfStreet = (node: string) => node === 'root' || /-c\d+$/.test(node);

const answerOf = ({ folds, calls, continues }: BetFigures): VillainAnswer => ({
  fold: folds.share,
  call: calls.share,
  raise: continues.share - calls.share,
});

/** The record knows more of them than the chain tells. */
function familiesAfter(traces: BranchTraces = {}, told: TraceSummary | null): FamilyAnswer[] {
  const known = [traces.chosen, traces.alternative].find(trace => trace && trace.action === told?.action);
  const [point] = known?.points ?? [];
  if (point && 'by_bucket' in point && point.by_bucket) {
    return Object.entries(point.by_bucket)
      .filter(([family]) => family !== '_other')
      .map(([family, { share, hero_equity_vs, currently_ahead, actions }]) => {
        return { family, share, eq: hero_equity_vs ?? currently_ahead, actions };
      });
  }
  return (told?.by_family ?? []).flatMap(({ family, share, hero_eq: eq, actions }) =>
    share === null || eq === null ? [] : { family, share, eq, actions },
  );
}

/** The shares of actions by what they do, whether they come with a size or not. */
export function foldCallRaise(actions: Record<string, number>): VillainAnswer {
  const { F: fold = 0, C: call = 0 } = actions;
  return { fold, call, raise: betsIn(actions) };
}
export const betsIn = (actions: Record<string, number>) =>
  sumOf(
    Object.entries(actions).filter(([code]) => isSizedAggression(code)),
    ([, share]) => share,
  );
