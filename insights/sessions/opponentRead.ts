import { capitalized } from '../../words/forms';
import { classifyArchetype, type PlayerArchetype } from '../opponents/archetype';
import { playsUsualTables } from '../opponents/population';
import { buildStatThresholdInsights } from '../opponents/statThresholds';

/** What a player's statistics say about him in a few words. */
export type OpponentRead = {
  tendencyTag: TendencyTag | null;
  archetype: PlayerArchetype | null;
  /** What to do against him, as a sentence. */
  exploit: string | null;
};

export type TendencyTag = 'Over-folds to 3-bets' | '3-bets relentlessly' | 'Aggressive postflop' | 'Calls down wide';

export type OpponentStats = Parameters<typeof classifyArchetype>[0] & Parameters<typeof buildStatThresholdInsights>[0];

/** For his kind and the advice against him. */
const LEAST_HANDS = 100;

export function readOpponent(stats: OpponentStats | null | undefined): OpponentRead {
  if (!stats) return { tendencyTag: null, archetype: null, exploit: null };
  const tendencyTag = tendencyTagOf(stats);
  if (stats.total_hands < LEAST_HANDS) return { tendencyTag, archetype: null, exploit: null };
  return {
    tendencyTag,
    archetype: classifyArchetype(stats).archetype,
    exploit: exploitOf(stats),
  };
}

type Habits = Record<'vpip' | 'threeBet' | 'foldTo3Bet' | 'wonAfterFlop' | 'aggression', number>;

// The first one that holds counts. Who wins his showdowns has the goods: that says nothing about how wide he calls.
const TENDENCIES: { tag: TendencyTag; atAllTables?: true; when: (habits: Habits) => boolean }[] = [
  { tag: 'Over-folds to 3-bets', atAllTables: true, when: h => h.foldTo3Bet >= 65 },
  // With two or three players everybody does the rest.
  { tag: '3-bets relentlessly', when: h => h.threeBet >= 12 && h.foldTo3Bet < 45 },
  // Some win many pots with good hands alone.
  { tag: 'Aggressive postflop', when: h => h.aggression >= 3 || (h.wonAfterFlop >= 48 && !(h.aggression < 1)) },
  { tag: 'Calls down wide', when: h => h.vpip >= 35 && h.aggression < 2 },
];

function tendencyTagOf(stats: OpponentStats): TendencyTag | null {
  const habits: Habits = {
    vpip: stats.vpip_pct ?? 0,
    threeBet: stats.three_bet_pct ?? 0,
    foldTo3Bet: stats.fold_to_3bet_pct ?? 0,
    wonAfterFlop: stats.wwsf_pct ?? 0,
    // Who has never called has none. That makes him neither passive nor a caller.
    aggression: stats.aggression_factor ?? Number.NaN,
  };
  const isAtUsualTables = playsUsualTables(stats);
  return TENDENCIES.find(({ atAllTables, when }) => (atAllTables || isAtUsualTables) && when(habits))?.tag ?? null;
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
