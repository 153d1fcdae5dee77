import { capitalized } from '../../words/forms';
import { classifyArchetype, type PlayerArchetype } from '../opponents/archetype';
import {
  deniesSide,
  type JudgedStats,
  type Population,
  type PopulationOf,
  type StatColumn,
  sideOfPlayer,
} from '../opponents/population';
import { buildStatThresholdInsights } from '../opponents/statThresholds';

/** What a player's statistics say about him in a few words. */
export type OpponentRead = {
  tendencyTag: TendencyTag | null;
  archetype: PlayerArchetype | null;
  /** What to do against him, as a sentence. */
  exploit: string | null;
};

export type TendencyTag = 'Over-folds to 3-bets' | '3-bets relentlessly' | 'Aggressive postflop' | 'Calls down wide';

export type OpponentStats = JudgedStats & Parameters<typeof classifyArchetype>[0];

/** For what he does too often. What kind of player he is, his file says sooner, and so it does here. */
const LEAST_HANDS = 100;

export function readOpponent(stats: OpponentStats | null | undefined, populationOf: PopulationOf): OpponentRead {
  if (!stats) return { tendencyTag: null, archetype: null, exploit: null };
  const population = populationOf(stats);
  const isKnown = stats.total_hands >= LEAST_HANDS;
  return {
    tendencyTag: isKnown ? tendencyTagOf(stats, population) : null,
    archetype: classifyArchetype(stats).archetype,
    exploit: isKnown ? exploitOf(stats) : null,
  };
}

type Habits = {
  /** He does it at least so much, and more than the others. */
  has: (stat: StatColumn, least: number) => boolean;
  /** He does it less than the others. */
  lacks: (stat: StatColumn) => boolean;
  /** His figure is no lower than theirs. */
  reaches: (stat: StatColumn) => boolean;
  foldTo3Bet: number;
};

// The first one that holds counts. Who wins his showdowns has the goods: that says nothing about how wide he calls.
const TENDENCIES: { tag: TendencyTag; when: (habits: Habits) => boolean }[] = [
  { tag: 'Over-folds to 3-bets', when: h => h.has('fold_to_3bet_pct', 65) },
  { tag: '3-bets relentlessly', when: h => h.has('three_bet_pct', 12) && h.foldTo3Bet < 45 },
  { tag: 'Aggressive postflop', when: h => h.has('aggression_factor', 3) },
  { tag: 'Calls down wide', when: h => h.has('vpip_pct', 35) && h.lacks('aggression_factor') && h.reaches('wtsd_pct') },
];

function tendencyTagOf(stats: OpponentStats, population: Population): TendencyTag | null {
  const habits: Habits = {
    has: (stat, least) => (stats[stat] ?? 0) >= least && sideOfPlayer(stats, stat, population) === 'high',
    lacks: stat => sideOfPlayer(stats, stat, population) === 'low',
    reaches: stat => !deniesSide(stats, stat, 'high', population),
    foldTo3Bet: stats.fold_to_3bet_pct ?? 0,
  };
  return TENDENCIES.find(({ when }) => when(habits))?.tag ?? null;
}

/** The words by which advice is told from a mere description. */
const ADVICE =
  /\b(c-bet bluff|3-bet them|3-bet for value|float|isolate|value bet|bet for value|call down|defend wider|profitable to)\b/i;

function exploitOf(stats: OpponentStats): string | null {
  const { exploitable, postflop, preflop } = buildStatThresholdInsights(stats);
  const advice = [...exploitable, ...postflop, ...preflop]
    .filter(({ text }) => !/blind bandit/i.test(text))
    .map(({ text }) => text.slice(text.indexOf('—') + 1).trim())
    .find(text => ADVICE.test(text));
  return advice ? `${capitalized(advice).replace(/\.+$/, '')}.` : null;
}

/** The letter that stands for a player. */
export const initialOf = (name: string) => [...name.replace(/[_.-]/g, ' ').trim()][0]?.toUpperCase() ?? '?';
