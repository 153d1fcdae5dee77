/*
 * Checks the plain functions behind the cards and the spinner, without rendering anything. Each
 * row of the table changes a small classic card in some respect and names only the properties that
 * matter to it, since toMatchObject ignores the rest. Study faces and the sphere have tests of
 * their own.
 */
import { expect, test } from 'vitest';
import { dotSphereAt } from './dotSphere';
import { playingCardView } from './playingCard.view';
import { cardFace, comboFaces } from './studyCard.view';

const PLAIN = { size: 'sm', variant: 'default', fourColorDeck: false, isHidden: false } as const;
const RED = '#dc2626';
const GREY = '#3f3f46';

// The review face has no board size and falls back to the small 28 by 36, while the classic one
// takes 40 by 56 from lg with a radius of 8.
test.each<[string, string | undefined, object, object]>([
  ['a ten', 'th', {}, { rank: '10', suit: 'h', box: { color: RED } }],
  ['no card', 'A', {}, { rank: '?', suit: '', box: { color: '#18181b' } }],
  ['four colours', 'As', { fourColorDeck: true }, { rank: 'A', box: { background: GREY, color: '#ffffff' } }],
  ['an unknown suit among four colours', 'Ax', { fourColorDeck: true }, { box: { background: GREY } }],
  ['face down, whatever else', 'As', { isHidden: true, fourColorDeck: true }, { rank: '?', suit: '', suitOpacity: 1 }],
  ['a review face', 'Td', { variant: 'review', size: 'lg' }, { insetPx: 4, rankPx: 22, box: { color: '#d94f3b' } }],
  ['a review face on the board', 'Td', { variant: 'review', size: 'immersive' }, { box: { width: 28, height: 36 } }],
  ['the board', 'Td', { size: 'immersive' }, { rankWeight: 800, box: { width: 40, height: 56, borderRadius: 8 } }],
  ['an unknown size', 'Td', { size: '3xl' }, { rankPx: 14, box: { width: 28 } }],
])('a card: %s', (_name, card, look, face) => {
  expect(playingCardView(card, { ...PLAIN, ...look })).toMatchObject(face);
});

test('study cards keep the T, and a combo shows its higher card first', () => {
  expect(cardFace('Td')).toEqual({ rank: 'T', suit: 'd', symbol: '♦', red: true });
  expect(cardFace('')).toEqual({ rank: '?', suit: 's', symbol: '♠', red: false });
  const shown = (combo: string) => comboFaces(combo).map(({ rank, symbol }) => rank + symbol);
  // The ace moves before the king. The two sevens compare as equal, and the stable sort leaves
  // them as written.
  expect([shown('KdAh'), shown('7c7d')]).toEqual([
    ['A♥', 'K♦'],
    ['7♣', '7♦'],
  ]);
});

test('the sphere stays within its canvas, and one dot makes none', () => {
  expect(dotSphereAt(0, 40, 1)).toEqual([]);
  for (const { x, y, radius, opacity } of dotSphereAt(3, 40, 128)) {
    // The sphere's radius is 16, and a dot's is at most 0.667 * 1.6, about 1.07, so dots reach
    // some 17.1 of the 20 pixels from the centre.
    expect(Math.max(Math.abs(x - 20), Math.abs(y - 20)) + radius).toBeLessThan(20);
    expect(opacity).toBeLessThanOrEqual(1);
  }
});
