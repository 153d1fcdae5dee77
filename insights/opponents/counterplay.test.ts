/*
 * Checks which counterplays are advised against players described by their statistics, judged
 * beside players in general. A case names only the plays it is about, so other plays may come out
 * either way without failing it.
 */
import { expect, test } from 'vitest';
import type { ArchetypeStats } from './archetype';
import { type Counterplay, findCounterplays } from './counterplay';
import { type JudgedStats, PLAYERS_IN_GENERAL } from './population';

/**
 * Shared bases: each case spreads one of them and adds the figures that should tip the advice, so
 * changing a base shifts several cases at once.
 */
const CALLER = { total_hands: 2000, vpip_pct: 42, pfr_pct: 7, three_bet_pct: 3 };
const MANIAC = { total_hands: 2000, vpip_pct: 50, pfr_pct: 26, three_bet_pct: 13 };

test.each<[string, JudgedStats & ArchetypeStats, pays: Counterplay[], fails: Counterplay[]]>([
  ['a caller', { ...CALLER, wtsd_pct: 45 }, ['thinValue'], ['steal', 'reraise', 'bluff', 'cbet', 'callDown']],
  [
    'a caller who folds his blinds',
    { ...CALLER, wtsd_pct: 45, fold_to_steal_pct: 90 },
    ['steal'],
    ['reraise', 'bluff'],
  ],
  ['a caller who folds to 3-bets', { ...CALLER, fold_to_3bet_pct: 85 }, ['reraise'], ['steal', 'bluff']],
  ['a caller who rarely reaches a showdown', { ...CALLER, wtsd_pct: 12 }, ['bluff'], ['thinValue', 'cbet']],
  ['a maniac', { ...MANIAC, aggression_factor: 2, bets_and_raises: 1000, calls: 500 }, ['callDown'], ['raise']],
  [
    'a maniac who then only calls',
    { ...MANIAC, aggression_factor: 0.5, bets_and_raises: 600, calls: 1200 },
    [],
    ['callDown'],
  ],
])('what pays against %s', (_name, player, pays, fails) => {
  const counterplays = findCounterplays(player, PLAYERS_IN_GENERAL);
  // Filtering down to the offending plays makes a failure print them by name.
  expect(pays.filter(play => !counterplays.has(play))).toEqual([]);
  expect(fails.filter(play => counterplays.has(play))).toEqual([]);
});
