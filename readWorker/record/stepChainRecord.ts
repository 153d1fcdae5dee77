/*
 * Gathers all that is known of one combo at one decision into a single plain record, and adds
 * short records of other combos to compare it with. The decision maths come first, since they tell
 * whether a bet is faced. That picks one of two readers, one for an open line and one for a faced
 * bet, which return tags and fields in the same shape. The builder spreads these into the parts
 * that both lines share. Parts that couldn't be worked out mostly leave no key behind, so a reader
 * has to test for them.
 */
import { roundTo } from '../../figures/rounding';
import { sumOf } from '../../figures/sums';
import type { Card } from '../../poker/cards';
import type { ComboClass } from '../../poker/comboClass';
import type { SolveSide } from '../../poker/solverNode';
import type { StudyStreet } from '../../study/solves';
import { streetOfBoard } from '../../study/solves';
import { madeOrigin } from '../nodes/handClassKeys';
import {
  classAt,
  isAggressive,
  isPlayed,
  mostPlayed,
  type NodeCombo,
  playedAs,
  type ReadNode,
  rangeAt,
} from '../nodes/readNode';
import { childId, type SolveForest } from '../nodes/solveForest';
import { shareOrNull } from '../nodes/sums';
import { orNull } from '../orNull';
import type { BoardMap } from '../ranges/boardMap';
import { buildBoardMap } from '../ranges/boardMap';
import type { LineFilter } from '../ranges/line/lineFilter';
import { buildLineFilter } from '../ranges/line/lineFilter';
import type { RegionTable } from '../ranges/regionTable';
import { ANSWERS, regionTable } from '../ranges/regionTable';
import type { SpotFacts } from '../spotFacts';
import { spotFacts } from '../spotFacts';
import type { BranchContrast } from './branchContrast';
import { buildBranchContrast } from './branchContrast';
import type { BranchTraces } from './branchTrace';
import { buildTraces } from './branchTrace';
import type { ComboProfile } from './comboProfile';
import { comboProfileOf } from './comboProfile';
import type { DecisionMath } from './decisionMath';
import { buildDecisionMath } from './decisionMath';
import { buildFuturePressure } from './futurePressure';
import { type HandFigures, handFigures } from './handFigures';
import { type HeroEquity, nextStreetEquity } from './heroEquity';
import type { HeroVsRegions } from './heroVsRegions';
import { heroVsRegions } from './heroVsRegions';
import { pickPartnerCombos } from './partners';
import type { RemovalByResponse, RemovalByStrength } from './removal';
import { removalByResponse, removalByStrength } from './removal';
import type { RunoutProfile } from './runoutProfile';
import { runoutProfileOf } from './runoutProfile';
import type { TurnBets } from './turnCards';
import { heroBetByTurnFamily, tierTransitions } from './turnCards';

/**
 * Everything that can be said about one combo at one decision. The hero is whoever acts. Frequencies are fractions, values
 * solver chips. What is left out was not to be had: a hand that faces a bet has no `villain` and no `future`.
 */
export type StepChainRecord = {
  /**
   * `root_id` is the same constant in each record, so only `node_id` tells decisions apart.
   */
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
    /**
     * The percentile is rounded to three decimals, the frequencies and values to four.
     */
    rel: ComboStanding;
    desc: string;
    profile: ComboProfile;
    reach: number;
    /**
     * Left out where the villain can hold nothing, as there is no equity to speak of then.
     */
    equity_vs_range?: number;
    /** Null on the river. */
    runouts: RunoutProfile | null;
    /** In the order of the menu. */
    actions: HeroAction[];
    /** Only on an open line. */
    check?: number;
    /**
     * Adds up all that the hand plays under the letters B, R and A, whatever the size.
     */
    bet_total?: number;
  };
  /**
   * The first four are set for any hand. The rest come from the line: the check share and the bet
   * flag from an open one, the raise flag from a faced bet.
   */
  tags: {
    made_origin: string;
    desc: string;
    hole: [Card, Card];
    strategy_source: 'direct_combo';
    node_check_share?: number | null;
    /** False where the solve has no tree behind his bets. */
    bet_lines_materialized?: false;
    /**
     * Set where the hero has a raise to look at but no decision of the villain's follows it in the
     * forest.
     */
    raise_response_pruned?: true;
  };
  decision_math: DecisionMath;
  figures: HandFigures;
  /** The answer to each of his bets, by its code. */
  villain?: Record<string, VillainBetRead>;
  /**
   * Each part stands by itself. Where none of them could be had, the whole field is left out and
   * not kept empty.
   */
  future?: {
    post_check?: { node_id: string } & RegionTable;
    bet_call_turns?: TurnBets & { bet_size: string };
    check_check_turns?: TurnBets;
  };
  hero_vs_regions?: HeroVsRegions;
  /**
   * On the river strengths are final. On earlier streets "better" and "worse" only hold as the
   * cards lie now.
   */
  removal_attribution?: { basis: 'showdown_final' | 'current_strength' } & RemovalByStrength;
  /** From the flop to the turn: "draw->strong". */
  transitions_barrel_range?: Record<string, number> | null;
  /**
   * The raise that this hand plays most, not the one that the range prefers.
   */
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

/**
 * `hero_freq` and `hero_ev` belong to the hero's combo, while the table and the removal describe
 * the villain's range at the node after the bet.
 */
export type VillainBetRead = { node_id: string; hero_freq: number; hero_ev: number } & RegionTable & {
    removal_attribution: RemovalByResponse;
  };

/** Another combo of the node, to compare the hero's with. */
export type PartnerRecord = {
  hero: Pick<StepChainRecord['hero'], 'combo' | 'actions' | 'rel' | 'desc' | 'profile'>;
  tags: Pick<StepChainRecord['tags'], 'hole' | 'made_origin'>;
};

/**
 * The hero's own combo is not among the partners.
 */
export type ReadCombo = { record: StepChainRecord; partners: PartnerRecord[] };

/** The hero's cards as the node has them. What the record can do without is left out when it can't be worked out. */
export function buildStepChainRecord(
  forest: SolveForest,
  node: ReadNode,
  hero: NodeCombo,
  equity: HeroEquity,
): ReadCombo {
  const { board, actor } = node;
  const spot = spotFacts(forest.spot, actor);
  // Has to come before the line is read: `facing_bet` decides which reader runs and whether a
  // contrast is built.
  const decisionMath = buildDecisionMath(forest, node, hero, equity);
  const isOpen = decisionMath.facing_bet === null;
  const { reach, cards } = hero;
  const comboClass = classAt(node, hero);
  const line = isOpen ? openLine(forest, node, hero) : facedLine(forest, node, hero);
  // Null here doesn't cost the record anything else: the decision maths then go in without
  // `future_pressure`.
  const pressure = orNull(() => buildFuturePressure(forest, node, hero));
  const contrast = isOpen ? orNull(() => buildBranchContrast(forest, node, hero, equity)) : null;
  const lineFilter = orNull(() => buildLineFilter(forest, node, hero, spot));
  const traces = orNull(() => buildTraces(forest, node, hero));
  // Optional parts are spread in under a condition, so a missing one has no key. `runouts` and
  // `spot` are different: their keys stay, with null as the value.
  const record: StepChainRecord = {
    where: {
      root_id: 'local',
      node_id: node.id,
      board: board.join(''),
      street: streetOfBoard(board),
      to_act: actor,
      line: isOpen ? 'open' : 'facing_bet',
    },
    hero: {
      ...handOf(node, hero),
      reach: roundTo(reach[actor], 4),
      ...(equity.whole && { equity_vs_range: roundTo(equity.whole.equity, 4) }),
      runouts: board.length < 5 ? runoutProfileOf(cards, board, nextStreetEquity(equity)) : null,
      ...(isOpen && {
        check: roundTo(playedAs(node, hero, 'X'), 4),
        bet_total: roundTo(playedAs(node, hero, 'BRA'), 4),
      }),
    },
    tags: {
      made_origin: madeOrigin(comboClass),
      desc: comboClass.desc,
      hole: cards,
      strategy_source: 'direct_combo',
      ...line.tags,
    },
    decision_math: pressure ? { ...decisionMath, future_pressure: pressure } : decisionMath,
    figures: handFigures(forest, node, hero, equity),
    ...line.reads,
    board_map: buildBoardMap(node),
    spot,
    ...(contrast && { branch_contrast: contrast }),
    ...(lineFilter && { line_filter: lineFilter }),
    ...(traces && { traces }),
  };
  // The choice depends on the node alone, so each hero there gets the same list less himself. He
  // is taken out by identity, which needs `hero` to be the node's own object and not a copy.
  const partners = orNull(() => pickPartnerCombos(node)) ?? [];
  return {
    record,
    partners: partners
      .filter(partner => partner !== hero)
      .map(partner => ({
        hero: handOf(node, partner),
        tags: { hole: partner.cards, made_origin: madeOrigin(classAt(node, partner)) },
      })),
  };
}

/**
 * Serves the hero and the partners alike, so that their figures compare directly. `freqs` and
 * `evs` are read by menu position, so the three must keep the same order.
 */
function handOf(node: ReadNode, held: NodeCombo): PartnerRecord['hero'] {
  const { facts, pct, band, desc } = classAt(node, held);
  return {
    combo: held.combo,
    rel: { pct: roundTo(pct, 3), band },
    desc,
    profile: comboProfileOf(facts),
    actions: node.menu.map(({ label }, i) => ({
      label,
      freq: roundTo(held.freqs[i]!, 4),
      ev: roundTo(held.evs[i]!, 4),
    })),
  };
}

/**
 * Both readers return this, and the builder spreads it without knowing which of them ran.
 */
type LineReads = {
  tags: Partial<StepChainRecord['tags']>;
  reads: Partial<StepChainRecord>;
};

/** Nobody has bet: what a bet would meet, and what a check. */
function openLine(forest: SolveForest, node: ReadNode, hero: NodeCombo): LineReads {
  const { menu, villain, actor } = node;
  // Place 0 is the check. A bet counts if the hero's range plays it and the forest has the node
  // behind it; how often this very hand bets doesn't matter yet.
  const isFollowed = (place: number) =>
    place > 0 && isAggressive(menu[place]!) && isPlayed(node, place) && forest.has(childId(node.id, place));
  const bets = [...menu.keys()].filter(isFollowed);
  // Here the hand itself must bet at times, and the villain must be the one to act next. A bet
  // that only other hands of the range make gets no entry, though it still counts in `bets`.
  const villainReads = bets.flatMap((place): [string, VillainBetRead][] => {
    const child = hero.freqs[place]! > 0 ? forest.nodeAt(childId(node.id, place)) : null;
    if (child?.actor !== villain) return [];
    const read = {
      node_id: child.id,
      hero_freq: roundTo(hero.freqs[place]!, 4),
      hero_ev: roundTo(hero.evs[place]!, 4),
      ...regionTable(child, villain, hero.cards, ANSWERS.toBet),
      removal_attribution: removalByResponse(child, villain, hero),
    };
    // Keyed by the action's code, which must therefore be unique in the menu, or a later bet would
    // replace an earlier one.
    return [[menu[place]!.label, read]];
  });

  // `mainBet` is the followed bet that this hand plays most, and below 0 where there is none.
  const [afterCheck, mainBet] = [childId(node.id, 0), mostPlayed(hero.freqs, isFollowed)];
  const checkedTo = forest.nodeAt(afterCheck);
  const isFlop = node.board.length === 3;
  /** The villain's answers are in the order of his menu: he checks behind with the first, and calls with the second. */
  const turnsAfter = (closing: string): TurnBets | null => {
    // These tables are only made from the flop. On later streets both closings give null, and
    // `future` can hold no more than `post_check`.
    const families = isFlop ? heroBetByTurnFamily(forest, closing, { node, hero }) : null;
    return families && { line: `${closing}-c<T>`, hero_bet_by_family: families };
  };
  // The id grows by one place for each action: the bet's place, then 1 for the call. The check
  // line below ends in 0 for the villain's check.
  const betCall = mainBet < 0 ? null : turnsAfter(`${childId(node.id, mainBet)}-1`);
  const checkCheck = turnsAfter(`${afterCheck}-0`);
  // `post_check` needs a villain who still acts after the check.
  const future = {
    ...(checkedTo?.actor === villain && {
      post_check: { node_id: checkedTo.id, ...regionTable(checkedTo, villain, hero.cards, ANSWERS.toCheck) },
    }),
    ...(betCall && { bet_call_turns: { ...betCall, bet_size: menu[mainBet]!.label } }),
    ...(checkCheck && { check_check_turns: checkCheck }),
  };
  const range = rangeAt(node, actor);
  // Weighted by reach over the hero's whole range: a hand with reach 1 that checks half the time
  // and one with reach 0.5 that always checks give 1 / 1.5, or 0.667.
  const checks = sumOf(range, held => held.reach[actor] * playedAs(node, held, 'X'));
  return {
    tags: {
      node_check_share: shareOrNull(
        checks,
        sumOf(range, held => held.reach[actor]),
      ),
      ...(bets.length === 0 && menu.some(isAggressive) && { bet_lines_materialized: false }),
    },
    reads: { villain: Object.fromEntries(villainReads), ...(Object.keys(future).length > 0 && { future }) },
  };
}

/** The hero faces a bet: who makes it, and who would answer a raise. */
function facedLine(forest: SolveForest, node: ReadNode, hero: NodeCombo): LineReads {
  const { menu, villain, board } = node;
  // Goes by this hand's frequencies and looks only at actions with the letter R or A.
  const raise = mostPlayed(hero.freqs, place => 'RA'.includes(menu[place]!.letter));
  // The hand's favourite raise is followed only if the range plays it too. Otherwise there is no
  // child, and the raise is tagged as pruned.
  const child = raise < 0 || !isPlayed(node, raise) ? null : forest.nodeAt(childId(node.id, raise));
  const isAnswered = child?.actor === villain;
  // The standing against the range and the removal need no raise, so they are there for any faced
  // bet. The turn transitions need a board of four cards, and the answer to a raise needs a node
  // where the villain acts.
  return {
    tags: raise >= 0 && !isAnswered ? { raise_response_pruned: true } : {},
    reads: {
      hero_vs_regions: heroVsRegions(node, hero),
      removal_attribution: {
        basis: board.length === 5 ? 'showdown_final' : 'current_strength',
        ...removalByStrength(node, villain, hero),
      },
      ...(board.length === 4 && { transitions_barrel_range: tierTransitions(node, hero) }),
      ...(isAnswered && {
        raise_response: {
          label: menu[raise]!.label,
          node_id: child.id,
          hero_freq: roundTo(hero.freqs[raise]!, 4),
          ...regionTable(child, villain, hero.cards, ANSWERS.toRaise),
        },
      }),
    },
  };
}
