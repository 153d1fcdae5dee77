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
    ...changes,
  }) as SessionHand;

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
  expect(handFilterTabs(hands).map(({ count }) => count)).toEqual([5, 5, 2, 2]);
});

test.each<[Partial<SessionHand>, object]>([
  [
    { hero_winning_bb: 2.25 },
    { position: 'BTN', cards: ['Ah', 'Td'], stakes: '88bb', result: { text: '+2.3', sign: 1 } },
  ],
  [{ hero_winning_bb: -3 }, { result: { text: '-3', sign: -1 } }],
  [{ hero_winning_bb: -0.04 }, { result: { text: '0', sign: 0 } }],
  [{ game_type: 'tournament', small_blind: 1500, big_blind: 3000 }, { stakes: '1.5k/3k' }],
  [{ tags: '["tilt","gone","review","punt","solver"]' }, { tags: [{ id: 'tilt' }, { id: 'review' }], moreTags: 2 }],
  [{ notes: 'x' }, { hasNotes: true }],
  [
    { hero_position: null, hero_cards: null, effective_stack: null },
    { position: null, cards: [], stakes: '100bb' },
  ],
])('a hand with %o', (changes, shown) => {
  expect(handListRowView(hand(changes))).toMatchObject(shown);
});

test('what was entered since counts, not what was read', () => {
  const shown = handListRowView(hand({ tags: '["tilt"]', notes: 'x' }), { tags: '[]', notes: '' });
  expect(shown).toMatchObject({ tags: [], hasNotes: false });
});
