/*
 * Checks that a name keeps its face and that the markup fills its box.
 */
import { expect, test } from 'vitest';
import { playerAvatarSvg } from './playerAvatarSvg';

const withoutIds = (markup: string) => markup.replace(/(id="|url\(#|href="#)[^")]+/g, '$1');

test('a name keeps its face, also after 500 others, and every face on a page has ids of its own', () => {
  const anna = playerAvatarSvg('anna');
  expect(playerAvatarSvg('anna')).toBe(anna);
  // Enough to push anna out of the cache, so the next call draws her anew with other ids.
  for (let other = 0; other < 500; other++) playerAvatarSvg(`other ${other}`);
  const again = playerAvatarSvg('anna');
  expect(again).not.toBe(anna);
  expect(withoutIds(again)).toBe(withoutIds(anna));
});

test('fills its box, and nobody looks like "Player"', () => {
  expect(playerAvatarSvg('')).toBe(playerAvatarSvg('Player'));
  const [tag = ''] = /<svg[^>]*>/.exec(playerAvatarSvg('anna')) ?? [];
  expect(tag).toContain('preserveAspectRatio="xMidYMid slice" style="width:100%;height:100%;display:block"');
  // Exactly two: the drawing's own width and height are gone.
  expect(tag.match(/ (width|height|style|preserveAspectRatio)=/g)).toHaveLength(2);
});
