/*
 * Checks the functions behind the hand list: which hands listedHands returns and in what order,
 * what the tabs count, and what handListRowView makes of one hand. The cases start from the same
 * helper hand and name only the fields they are about. In the order tests the ids are the places
 * in the array, so the expected lists read as positions in the order of play.
 */
import { expect, test } from 'vitest';
import type { SessionHand } from '../sessionHand';
import { handFilterTabs, listedHands } from './handList.view';
import { handListRowView } from './handListRow.view';

const hand = (changes: Partial<SessionHand>) =>
  ({
    hero_position: 'BU',
    hero_cards: 'AhTd',
    hero_winning_bb: 0,
    effective_stack: 87.6,
    is_vpip: 1,
    is_showdown: 0,
    tags: '[]',
    notes: null,
    game_type: 'cashgame',
    analysis: null,
    ...changes,
  }) as SessionHand;

/**
 * The two wins of 5 show that ties stay in the order of play, and the 0 is neither won nor lost.
 * The pots are the absolute results: 2, 5, 0, 5 and 7.
 */
const results = [-2, 5, 0, 5, -7];
const hands = results.map((hero_winning, id) => hand({ id, hero_winning, total_pot_bb: Math.abs(hero_winning) }));

test.each([
  ['all', 'hand_desc', [4, 3, 2, 1, 0]],
  ['all', 'profit_desc', [1, 3, 2, 0, 4]],
  ['all', 'profit_asc', [4, 0, 2, 1, 3]],
  ['all', 'pot_desc', [4, 1, 3, 0, 2]],
  ['won', 'hand_asc', [1, 3]],
  ['lost', 'pot_asc', [0, 4]],
])('the filter "%s" in the order "%s"', (filter, sort, ids) => {
  expect(listedHands(hands, filter, sort).map(({ id }) => id)).toEqual(ids);
  // In the order of HAND_FILTERS, and the same in each case, as the tabs don't depend on the
  // chosen filter.
  expect(handFilterTabs(hands).map(({ count }) => count)).toEqual([5, 5, 2, 2, 0]);
});

// In the first case the losses 2.8, 0.8 and 0.1 put hand 2 before 1 and 4. In the second they are
// equal, so the scores 10, 35 and 72 decide. Hands 0 and 3 have no score and close the list.
test.each([
  ['by what they cost', [0, 0.8, 2.8, 0, 0.1], [2, 1, 4, 0, 3]],
  ['by their score, where nobody has a price', [0, 0, 0, 0, 0], [4, 1, 2, 0, 3]],
])('the worst hands stand first %s, and those without a grade as they were played', (_name, losses, order) => {
  const scores = [null, 35, 72, null, 10];
  const graded = scores.map((handScore, id) => {
    const inaccuracies = [{ snapshotIndex: 0, evLoss: losses[id]! }];
    return hand({ id, analysis: handScore === null ? null : { handScore, inaccuracies } });
  });
  expect(listedHands(graded, 'all', 'score_asc').map(({ id }) => id)).toEqual(order);
});

/**
 * Its empty lists mean that nothing was found wrong, so even with a score of 20 the hand gets no
 * mark, while a score of 35 without a study does.
 */
const study = { pipeline: 'study-v3', handScore: 80, mistakes: [], inaccuracies: [] };
const misstep = { snapshotIndex: 0 };
test.each([
  [{ handScore: 35 }, { score: 35, tone: 'max', title: 'Mistake · GTO score 35' }],
  [{ handScore: 55 }, { score: 55, tone: 'neutral', title: 'Inaccuracy · GTO score 55' }],
  [{ handScore: 65 }, null],
  [{ ...study, handScore: 20 }, null],
  [
    { ...study, mistakes: [misstep] },
    { score: 80, tone: 'max', title: 'Mistake · GTO score 80' },
  ],
  [
    { ...study, inaccuracies: [{ ...misstep, evLoss: 2.75 }] },
    { score: 80, tone: 'warning', title: 'Inaccuracy −2.8bb · GTO score 80' },
  ],
])('a hand with the analysis %o is marked', (analysis, score) => {
  const shown = handListRowView(hand({ analysis })).score;
  if (score) expect(shown).toMatchObject(score);
  else expect(shown).toBeNull();
});

// Covers the edges of a row: -0.04 becomes a plain 0, a missing stack counts as 100 big blinds,
// and a stack of 0 leaves the text empty. Without a position even a showdown counts as not seen.
test.each<[Partial<SessionHand>, object]>([
  [
    { hero_winning_bb: 2.25 },
    { position: 'BTN', cards: ['Ah', 'Td'], stakes: '88bb', result: { text: '+2.3', sign: 1 } },
  ],
  [{ hero_winning_bb: -3 }, { result: { text: '-3', sign: -1 } }],
  [{ hero_winning_bb: -0.04 }, { result: { text: '0', sign: 0 } }],
  [{ game_type: 'tournament', small_blind: 1500, big_blind: 3000 }, { stakes: '1.5k/3k' }],
  [{ tags: '["tilt","gone","review","punt","solver"]' }, { tags: ['tilt', 'review', 'punt', 'solver'] }],
  [{ notes: 'x' }, { hasNotes: true }],
  [
    { hero_position: null, hero_cards: null, effective_stack: null },
    { position: null, cards: [], stakes: '100bb' },
  ],
  [
    { hero_position: null, effective_stack: 0, is_showdown: 1 },
    { stakes: '', saw: [false, false, false, false] },
  ],
])('a hand with %o', (changes, shown) => {
  expect(handListRowView(hand(changes))).toMatchObject(shown);
});

// Empty entries must win too: '[]' and '' are neither null nor undefined, so `??` doesn't fall
// back to what the hand has stored.
test('what was entered since counts, not what was read', () => {
  const shown = handListRowView(hand({ tags: '["tilt"]', notes: 'x' }), { tags: '[]', notes: '' });
  expect(shown).toMatchObject({ tags: [], hasNotes: false });
});
