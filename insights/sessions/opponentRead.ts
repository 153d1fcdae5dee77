import { capitalized } from '../../words/forms';
import { classifyArchetype, type PlayerArchetype } from '../opponents/archetype';
import { buildStatThresholdInsights, type ThresholdStats } from '../opponents/statThresholds';

/** What a player's statistics say about him in a few words. */
export type OpponentRead = {
  tendencyTag: TendencyTag | null;
  archetype: PlayerArchetype | null;
  /** What to do against him, as a sentence. */
  exploit: string | null;
};

export type TendencyTag = 'Over-folds to 3-bets' | '3-bets relentlessly' | 'Aggressive postflop' | 'Calls down wide';

export type OpponentStats = ThresholdStats & Parameters<typeof classifyArchetype>[0];

const UNKNOWN: OpponentRead = { tendencyTag: null, archetype: null, exploit: null };
const LEAST_HANDS = 100;

export function readOpponent(stats: OpponentStats | null | undefined): OpponentRead {
  if (!stats) return UNKNOWN;
  const tendencyTag = tendencyTagOf(stats);
  if (stats.total_hands < LEAST_HANDS) return { ...UNKNOWN, tendencyTag };
  return { tendencyTag, archetype: classifyArchetype(stats).archetype, exploit: exploitOf(stats) };
}

type Rates = { foldTo3Bet: number; threeBet: number; wwsf: number; aggression: number; vpip: number };

// The first one that holds counts. Who wins his showdowns has the goods: that says nothing about how wide he calls.
const TENDENCIES: { tag: TendencyTag; when: (rates: Rates) => boolean }[] = [
  { tag: 'Over-folds to 3-bets', when: r => r.foldTo3Bet >= 65 },
  { tag: '3-bets relentlessly', when: r => r.threeBet >= 12 && r.foldTo3Bet < 45 },
  { tag: 'Aggressive postflop', when: r => r.wwsf >= 48 || r.aggression >= 3 },
  { tag: 'Calls down wide', when: r => r.vpip >= 35 && r.aggression < 2 },
];

function tendencyTagOf(stats: OpponentStats): TendencyTag | null {
  const rates = {
    foldTo3Bet: stats.fold_to_3bet_pct ?? 0,
    threeBet: stats.three_bet_pct ?? 0,
    wwsf: stats.wwsf_pct ?? 0,
    aggression: stats.aggression_factor ?? 0,
    vpip: stats.vpip_pct ?? 0,
  };
  return TENDENCIES.find(({ when }) => when(rates))?.tag ?? null;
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
