/*
 * Checks which sentences buildStatThresholdInsights gives for statistics at and around its limits.
 * A table feeds partial statistics over 250 hands and flattens each insight into one string of
 * text, hands, label and display. A second test covers the wording for the player himself and the
 * least number of hands.
 */
import { expect, test } from 'vitest';
import type { JudgedStats } from './population';
import { buildStatThresholdInsights } from './statThresholds';

/**
 * This and the next sentence meet at a VPIP of 35: exactly 35 gives the milder one, 35.1 this one.
 * Both values are displayed as 35%, so the text alone tells the rows apart.
 */
const LOOSE = 'Enters far too many pots preflop — plays a very loose range.';
const WIDE = 'Plays a wide range of hands preflop.';
const LIMPS = 'Limps frequently — large gap between VPIP and PFR suggests passive preflop tendencies.';
const SELDOM = 'Almost never 3-bets — a 3-bet from this player signals extreme strength.';
const AGGRESSIVE = 'Very aggressive — frequently bets and raises.';
const BLINDS = 'Gives up blinds easily — steal relentlessly from the cutoff and button.';
/**
 * Takes more than a low 3-bet rate: it comes with a VPIP of 24, but neither with 40 nor when the
 * VPIP is unknown.
 */
const STEAL = 'Never 3-bets — steal their blinds aggressively and respect their rare 3-bets.';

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
  ['he plays too little for that', { vpip_pct: 20, pfr_pct: 5 }, []],
  ['he seldom 3-bets', { three_bet_pct: 2.9 }, [`${SELDOM} 38 3-Bet 3%`]],
  ['he 3-bets 3%', { three_bet_pct: 3 }, []],
  ['he bets', { aggression_factor: 3.04 }, [`${AGGRESSIVE} 100 AF 3.0x`]],
  [
    'he gives up his blinds',
    { fold_to_steal_pct: 80 },
    [
      `${BLINDS} 50 Fold to Steal 80%`,
      'Blind bandit opportunity — open any two cards from the button, they fold their blinds most of the time. 50',
    ],
  ],
  ['he seldom 3-bets, and plays more', { vpip_pct: 24, three_bet_pct: 2 }, [`${SELDOM} 38 3-Bet 2%`, `${STEAL} 250`]],
  [
    'he calls everything, and folds to 3-bets alone',
    { vpip_pct: 40, three_bet_pct: 2, steal_pct: 46, fold_to_3bet_pct: 71 },
    [
      `${LOOSE} 250 VPIP 40%`,
      `${SELDOM} 38 3-Bet 2%`,
      'Folds to 3-bets far too often — 3-bet them liberally for easy profit. 20 Fold to 3B 71%',
      'Opens wide from late position but folds to 3-bets — 3-bet them in position for massive edge. 25',
    ],
  ],
])('when %s', (_name, stats, told) => {
  const { preflop, postflop, exploitable, minimumHandsMet } = buildStatThresholdInsights({
    total_hands: 250,
    ...stats,
  });
  // An insight without a badge has no label or display. The filter drops these, so its string ends
  // with the number of hands.
  const texts = [...preflop, ...postflop, ...exploitable].map(({ text, hands, stat }) =>
    [text, hands, stat?.label, stat?.display].filter(Boolean).join(' '),
  );
  // The order counts: preflop sentences come first, then postflop, then exploitable ones, and a
  // row must list them that way.
  expect([texts, minimumHandsMet]).toEqual([told, true]);
});

test('the player himself is told in his own words, and nobody is judged by 99 hands', () => {
  // Exactly the least number of hands, so that 99 further down differs by one hand and still
  // silences the same statistic.
  const stats = { total_hands: 100, wsd_pct: 60 };
  // Called without a subject, it passes undefined, and the default of an opponent applies.
  const tell = (subject?: 'hero') => buildStatThresholdInsights(stats, subject).postflop.map(({ text }) => text);
  expect([...tell(), ...tell('hero')]).toEqual([
    'Wins most showdowns — shows up with strong hands when they reach the river.',
    'You win most showdowns — opponents can give your river range more credit.',
  ]);
  // The number of hands is reported even when no sentence is given.
  expect(buildStatThresholdInsights({ ...stats, total_hands: 99 })).toEqual({
    preflop: [],
    postflop: [],
    exploitable: [],
    totalHands: 99,
    minimumHandsMet: false,
  });
});
