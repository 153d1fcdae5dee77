/*
 * Checks buildSessionInsightCards from outside, by the cards it returns for small made-up
 * sessions. The builders fill in unremarkable rows, so that a case states only what matters to it.
 * The table then looks at one kind of card at a time, mostly right at the limits where it appears
 * or vanishes, and the last test lets all kinds compete to check order, caps and limits.
 */
import { expect, test } from 'vitest';
import type { SpotStreet } from '../../classification/spotIds';
import { buildSessionInsightCards } from './sessionCards';
import type { HandResultRow, SessionInsightData, SpotActionRow, StreetResultRow } from './sessionData';

/** Nothing about it stands out but what is given. */
const hand = (heroResultBbX100: number, given: Partial<HandResultRow> = {}): HandResultRow => ({
  handId: 1,
  heroResultBbX100,
  posLabel: 'BTN',
  potFamilyLabel: 'SRP',
  sawShowdown: 0,
  sawFlop: 0,
  effStackBbX10: 1000,
  boardTexture: null,
  ...given,
});
/**
 * All these hands share one handId unless another is given, which is why an expected list can hold
 * the same id several times, such as [5, 5, 5, 5].
 */
const hands = (count: number, heroResultBbX100: number, given: Partial<HandResultRow> = {}) =>
  Array.from({ length: count }, () => hand(heroResultBbX100, given));

/**
 * The id is the length of the name, so rows with the same name share it. Two names of equal length
 * would share it too: "Probe FLOP" and "Probe TURN" do, so the case that uses them sets its own
 * ids.
 */
const spot = (
  displayName: string,
  actionLabel: string,
  actionCount: number,
  given: Partial<SpotActionRow> = {},
): SpotActionRow => ({
  spotTypeId: displayName.length,
  displayName,
  street: 'FLOP',
  actionLabel,
  actionCount,
  handIds: [7, 8],
  overbetCount: 0,
  ...given,
});
const street = (name: SpotStreet, decisions: number, netResultBb: number): StreetResultRow => ({
  street: name,
  decisions,
  netResultBb,
});

/**
 * Lists that a case leaves out are empty, so the finders that read them have nothing to report.
 */
const cardsOf = (session: Partial<SessionInsightData>) =>
  buildSessionInsightCards({ spotActions: [], handResults: [], streetPnl: [], ...session });

test.each<[id: string, Partial<SessionInsightData>, expected: object | null]>([
  ['biggest_pot', { handResults: [hand(490)] }, null],
  [
    'biggest_pot',
    { handResults: [hand(500, { handId: 3 }), hand(500, { handId: 4 })] },
    {
      text: 'Biggest win from BTN in a SRP pot',
      relevance: 77.5,
      category: 'highlight',
      handIds: [3],
      metric: { value: '+5.0', label: 'BB' },
    },
  ],
  ['big_swing', { handResults: [hand(800), hand(0)] }, null],
  [
    'big_swing',
    { handResults: [hand(-1250, { posLabel: 'SB', potFamilyLabel: '3BP' }), hand(-900)] },
    { text: 'Biggest loss from SB in a 3BP pot', relevance: 90, metric: { value: '-12.5', label: 'BB' } },
  ],
  ['spot_concentration', { spotActions: [spot('Facing an Open Raise', 'CALL', 9, { street: 'PREFLOP' })] }, null],
  ['spot_concentration', { spotActions: [spot('Facing C-Bet (HU)', 'FOLD', 9)] }, null],
  [
    'spot_concentration',
    {
      spotActions: [
        spot('C-Bet Opportunity (HU)', 'CHECK', 1),
        spot('C-Bet Opportunity (HU)', 'BET', 4, { handIds: [8, 9] }),
        spot('Probe', 'CHECK', 3),
        spot('Donk Bet', 'JAM', 4),
      ],
    },
    {
      text: 'Donk Bet — you jam most of the time',
      relevance: 84,
      ratio: { num: 4, den: 4 },
      category: 'pattern',
      handIds: [7, 8],
    },
  ],
  [
    'fold_pressure',
    { spotActions: [spot('Facing C-Bet (HU)', 'FOLD', 1), spot('Facing C-Bet (HU)', 'CALL', 2)] },
    null,
  ],
  [
    'fold_pressure',
    { spotActions: [spot('Facing C-Bet (HU)', 'CALL', 2), spot('Facing C-Bet (HU)', 'RAISE', 1)] },
    { text: 'Defended most Facing C-Bet (HU) spots', relevance: 80, ratio: { num: 3, den: 3 } },
  ],
  [
    'fold_pressure',
    { spotActions: [spot('Facing River Bet (HU)', 'FOLD', 4), spot('Facing River Bet (HU)', 'CALL', 1)] },
    { text: 'Folded to most Facing River Bet (HU) spots', relevance: 75, ratio: { num: 4, den: 5 } },
  ],
  ['street_pnl', { streetPnl: [street('FLOP', 2, 9), street('TURN', 3, 1.4)] }, null],
  [
    'street_pnl',
    { streetPnl: [street('FLOP', 3, 2), street('RIVER', 3, -4.5)] },
    { text: 'River play lost you -4.5 BB this session', relevance: 68.5, metric: { value: '-4.5', label: 'BB' } },
  ],
  ['street_pnl', { streetPnl: [street('FLOP', 3, 2)] }, { text: 'Flop play earned you +2.0 BB this session' }],
  ['best_worst_position', { handResults: [...hands(3, 60), ...hands(2, -400, { posLabel: 'CO' })] }, null],
  [
    'best_worst_position',
    { handResults: [...hands(3, 100), ...hands(3, -200, { posLabel: 'CO' })] },
    { text: 'CO was your worst position this session', relevance: 68, metric: { value: '-6.0', label: 'BB' } },
  ],
  ['aggression_burst', { spotActions: [spot('Probe', 'BET', 4), spot('Facing C-Bet (HU)', 'FOLD', 6)] }, null],
  [
    'aggression_burst',
    { spotActions: [spot('Probe', 'BET', 7), spot('Probe', 'CHECK', 3), spot('Donk', 'JAM', 9)] },
    { text: 'Aggressive postflop — bet or raised most opportunities', relevance: 69, ratio: { num: 7, den: 10 } },
  ],
  [
    'aggression_burst',
    { spotActions: [spot('Probe', 'BET', 1), spot('Probe', 'CHECK', 4)] },
    { text: 'Passive postflop — checked most betting opportunities', relevance: 71, ratio: { num: 4, den: 5 } },
  ],
  ['pot_family_skew', { handResults: hands(9, 100) }, null],
  ['pot_family_skew', { handResults: [...hands(2, 240), ...hands(2, 100, { potFamilyLabel: '3BP' })] }, null],
  [
    'pot_family_skew',
    { handResults: [...hands(2, 100), ...hands(2, -200, { potFamilyLabel: '3BP' })] },
    { text: '3BP pots were your biggest loser this session', relevance: 68, metric: { value: '-4.0', label: 'BB' } },
  ],
  ['showdown_rate', { handResults: hands(7, 0, { sawShowdown: 1 }) }, null],
  [
    'showdown_rate',
    { handResults: [...hands(4, 0), ...hands(4, 0, { sawShowdown: 1, handId: 5 })] },
    { text: 'Went to showdown often this session', relevance: 53.5, ratio: { num: 4, den: 8 }, handIds: [5, 5, 5, 5] },
  ],
  ['showdown_rate', { handResults: hands(8, 0) }, { text: 'Rarely went to showdown this session', relevance: 61.5 }],
  ['sizing_tendency', { spotActions: [spot('Probe', 'BET', 3, { overbetCount: 3 })] }, null],
  [
    'sizing_tendency',
    {
      spotActions: [
        spot('Probe', 'BET', 2, { overbetCount: 2 }),
        spot('River Probe', 'BET', 2, { overbetCount: 1, street: 'RIVER' }),
      ],
    },
    { text: 'You overbetted 3 times this session — on the flop and on the river', relevance: 65 },
  ],
  [
    'sizing_tendency',
    {
      spotActions: (['PREFLOP', 'FLOP', 'TURN', 'RIVER'] as const).map(name =>
        spot(`Probe ${name}`, 'BET', 1, {
          street: name,
          overbetCount: 1,
          spotTypeId: name.charCodeAt(0),
        }),
      ),
    },
    { text: 'You overbetted 4 times this session' },
  ],
  [
    'stack_depth_skew',
    { handResults: [...hands(3, 100, { effStackBbX10: 1200 }), ...hands(4, -100, { effStackBbX10: 799 })] },
    { text: '4 short-stacked hands went poorly', relevance: 58, metric: { value: '-4.0', label: 'BB' } },
  ],
  ['board_texture_skew', { handResults: hands(4, 100, { sawFlop: 1, boardTexture: 'rainbow' }) }, null],
  [
    'board_texture_skew',
    { handResults: hands(5, 100, { sawFlop: 1, boardTexture: 'twotone' }) },
    { text: 'Twotone boards were profitable (5 hands)', relevance: 63, category: 'street_trend' },
  ],
])('%s %#', (id, session, expected) => {
  // Looked up by id, since the same rows can bring about other cards as well.
  const card = cardsOf(session).find(found => found.id === id);
  // Only the fields named in the case are compared, so a case may leave out the relevance or the
  // hands.
  if (expected) expect(card).toMatchObject(expected);
  else expect(card).toBeUndefined();
});

test('six cards at most, two of a category, the most relevant first', () => {
  // Every spot here has a single action at 100%, which drives the habit, the folds and the betting
  // share to their caps. The five overbets do the same for the sizing card.
  const spotActions = [
    spot('Probe', 'BET', 10),
    spot('Facing C-Bet (HU)', 'FOLD', 10),
    spot('River Probe', 'BET', 5, { street: 'RIVER', overbetCount: 5 }),
  ];
  // The nine wins add up to +54 big blinds and the three losses to -18. Position, pot family and
  // stack depth split them the same way, so three cards of the category "result" compete.
  const handResults = [
    ...hands(9, 600, { sawFlop: 1, boardTexture: 'rainbow' }),
    ...hands(3, -600, { posLabel: 'CO', potFamilyLabel: '3BP', effStackBbX10: 300, handId: 2 }),
  ];
  const cards = cardsOf({ spotActions, handResults, streetPnl: [street('FLOP', 9, 30)] });
  // All twelve kinds are found. Three patterns and one result go because their category already
  // has two cards, which leaves eight. The limit of six then cuts off pot_family_skew at 75 and
  // board_texture_skew at 70. Without its cap, street_pnl would lead with 55 + 30 * 3 = 145.
  expect(cards.map(({ id, relevance }) => `${id} ${relevance}`)).toEqual([
    'spot_concentration 85',
    'big_swing 82',
    'fold_pressure 80', // as relevant as the next, but before it in the list
    'street_pnl 80',
    'biggest_pot 78',
    'best_worst_position 75',
  ]);
  // A session without any rows must give an empty list and not fail.
  expect(cardsOf({})).toEqual([]);
});
