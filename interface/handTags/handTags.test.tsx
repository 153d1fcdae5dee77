/*
 * Checks how names become tag ids, how the stored column is read when it is damaged, and how the
 * row of signs is cut short.
 */
import { renderToStaticMarkup } from 'react-dom/server';
import { expect, test } from 'vitest';
import { HandTagDots } from './HandTagDots';
import { createUserTag, readTagIds } from './handTags';

/**
 * These take the ids `custom-3-bet-pot` and `custom-блеф`, so "3 bet pot" and "блеф" below are
 * refused although they are written differently.
 */
const OWN = [createUserTag('3-Bet Pot!', [])!, createUserTag('Блеф', [])!];

test.each([
  [' Hero ', 'custom-hero'],
  ['Bad Beat', 'custom-bad-beat'], // another one than the built-in "bad-beat"
  ['ひどい負け', 'custom-ひどい負け'],
  ['Блеф на ривере', 'custom-блеф-на-ривере'],
  ['блеф', undefined],
  ['3 bet pot', undefined],
  ['  ', undefined],
])('a tag named "%s" has the id %s', (name, id) => {
  expect(createUserTag(name, OWN)?.id).toBe(id);
  if (id) expect(createUserTag(name, OWN)).toMatchObject({ label: name.trim(), category: 'custom' });
});

test('a column that holds no list means no tags', () => {
  expect(['["tilt","x"]', '', '{"a":1}', '["til'].map(readTagIds)).toEqual([['tilt', 'x'], [], [], []]);
});

// The last value is the number after the plus. The list is cut to three before unknown ids drop
// out: in the second case the deleted tag uses up a place, two signs remain, and 4 - 3 leaves 1.
test.each([
  [['tilt', 'cooler', 'review', 'solver', 'punt'], ['Tilt', 'Cooler', 'Review'], 2],
  [['tilt', 'custom-deleted', 'review', 'punt'], ['Tilt', 'Review'], 1],
])('%j is drawn as its first signs', (tags, labels, more) => {
  const drawn = renderToStaticMarkup(<HandTagDots tags={tags} />);
  expect(Array.from(drawn.matchAll(/aria-label="([^"]*)"/g), ([, label]) => label)).toEqual(labels);
  expect(drawn).toContain(`+${more}<`);
});
