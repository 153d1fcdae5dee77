import { expect, test } from 'vitest';
import { type JudgedStats, PLAYERS_IN_GENERAL, type PopulationStat } from './population';
import { buildStatThresholdInsights } from './statThresholds';

const LOOSE = 'Enters far too many pots preflop — plays a very loose range.';
const WIDE = 'Plays a wide range of hands preflop.';
const LIMPS = 'Limps frequently — large gap between VPIP and PFR suggests passive preflop tendencies.';
const SELDOM = 'Almost never 3-bets — a 3-bet from this player signals extreme strength.';
const AGGRESSIVE = 'Very aggressive — frequently bets and raises.';
const BLINDS = 'Gives up blinds easily — steal relentlessly from the cutoff and button.';

test.each<[name: string, stats: Partial<JudgedStats>, told: string[]]>([
  ['nothing is known', {}, []],
  ['he plays 35%', { vpip_pct: 35 }, [`${WIDE} 250 VPIP 35%`]],
  ['he plays more', { vpip_pct: 35.1 }, [`${LOOSE} 250 VPIP 35%`]],
  [
    'he plays and raises more, but heads-up',
    { vpip_pct: 58, pfr_pct: 48, three_bet_pct: 18, steal_pct: 80, fold_to_steal_pct: 35, hands_heads_up: 250 },
    [],
  ],
  ['he plays 15%', { vpip_pct: 15 }, []],
  ['he limps', { vpip_pct: 27, pfr_pct: 13 }, [`${LIMPS} 250 VPIP-PFR Gap 14pp`]],
  ['he hardly limps', { vpip_pct: 20, pfr_pct: 11 }, []],
  ['he seldom 3-bets', { three_bet_pct: 2.9, three_bet_opps: 380 }, [`${SELDOM} 250 3-Bet 3%`]],
  ['he seldom 3-bets so far', { three_bet_pct: 2.9, three_bet_opps: 38 }, []],
  ['he 3-bets 3%', { three_bet_pct: 3 }, []],
  ['he bets', { aggression_factor: 4.2, bets_and_raises: 4200, calls: 1000 }, [`${AGGRESSIVE} 250 AF 4.2x`]],
  [
    'he gives up his blinds',
    { fold_to_steal_pct: 80, fold_to_steal_opps: 200 },
    [
      `${BLINDS} 200 Fold to Steal 80%`,
      'Blind bandit opportunity — open any two cards from the button, they fold their blinds most of the time. 200',
    ],
  ],
  [
    'he seldom 3-bets, but calls everything',
    { vpip_pct: 42, pfr_pct: 8, three_bet_pct: 2 },
    [
      `${LOOSE} 250 VPIP 42%`,
      `${LIMPS} 250 VPIP-PFR Gap 34pp`,
      `${SELDOM} 250 3-Bet 2%`,
      'Passive preflop fish — isolate with position and bet for value. 250',
    ],
  ],
])('when %s', (_name, stats, told) => {
  const { preflop, postflop, exploitable, minimumHandsMet } = buildStatThresholdInsights(
    { total_hands: 250, ...stats },
    PLAYERS_IN_GENERAL,
  );
  const texts = [...preflop, ...postflop, ...exploitable].map(({ text, hands, stat }) =>
    [text, hands, stat?.label, stat?.display].filter(Boolean).join(' '),
  );
  expect([texts, minimumHandsMet]).toEqual([told, true]);
});

test('the player himself is told in his own words, and nobody is judged by 99 hands', () => {
  const stats = { total_hands: 100, wsd_pct: 62 };
  const tell = (subject?: 'hero') =>
    buildStatThresholdInsights(stats, PLAYERS_IN_GENERAL, subject).postflop.map(({ text }) => text);
  expect([...tell(), ...tell('hero')]).toEqual([
    'Wins most showdowns — shows up with strong hands when they reach the river.',
    'You win most showdowns — opponents can give your river range more credit.',
  ]);
  expect(buildStatThresholdInsights({ ...stats, total_hands: 99 }, PLAYERS_IN_GENERAL)).toEqual({
    preflop: [],
    postflop: [],
    exploitable: [],
    totalHands: 99,
    minimumHandsMet: false,
  });
});

test('nobody is blamed for what the others do too', () => {
  const stats = { total_hands: 500, vpip_pct: 40, wtsd_pct: 40, pfr_pct: 9, fold_to_steal_pct: 80 };
  const told = (others: Partial<Record<PopulationStat, number>>) => {
    const usual = Object.entries(others).map(([stat, pct]) => [
      stat,
      { ...PLAYERS_IN_GENERAL.stats!.vpip_pct, tables: [{ usual: { pct, spread: 5, error: 0 }, share: 1 }] },
    ]);
    const population = { ...PLAYERS_IN_GENERAL, stats: { ...PLAYERS_IN_GENERAL.stats!, ...Object.fromEntries(usual) } };
    const { preflop, postflop, exploitable } = buildStatThresholdInsights(stats, population);
    return [...preflop, ...postflop, ...exploitable].map(({ text }) => text.split(' — ')[0]);
  };
  expect(told({})).toHaveLength(7);
  expect(told({ vpip_pct: 36, wtsd_pct: 36, fold_to_steal_pct: 82, gap: 27 })).toEqual(['Passive preflop fish']);
});
