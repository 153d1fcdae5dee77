import { expect, test } from 'vitest';
import type { ToldCard } from '../../../../reading/cardsOf';
import { readSigns } from '../../../../reading/signs';
import type { Pointed } from '../lineOf';
import { withOwnSuits } from './ownSuits';

const cardOf = (text: string): ToldCard => ({ rank: text[0]!, suit: null });

test.each<[text: string, cards: string, suits: string]>([
  ['I have AJ on a club flop, and my ace is a club', 'AJ', 'c-'],
  ['kings, every card a club. I do have the King of clubs', 'KK', 'c-'],
  ['AKs, flop QJ2 and I have clubs', 'AKs', 'cc'],
  ['AKs, and I have clubs draw there', 'AKs', '--'],
  ['Two aces, both red. All spades on the flop', 'AA', 'hd'],
  ['One card: red king. The other one is red, too', 'KK', 'hd'],
  ['I have one red king, and he has the ace of clubs', 'AK', '--'],
  ['I have AK. Flop K72, the king was a heart', 'AK', '--'],
  ['I have kings. The flop is a red king, a red four and a deuce', 'KK', '--'],
  ['I have aces. Flop JT9, all spades, and my aces are both red', 'AA', 'hd'],
])('the suits of his cards in passing: %s', (text, cards, suits) => {
  const held = { cards: [cardOf(cards), cardOf(cards[1]!)] as [ToldCard, ToldCard], isSuited: cards.endsWith('s') };
  const signs = readSigns(text);
  const flop = signs.findIndex(sign => sign.text === 'flop');
  const pointed: Pointed = new Map(flop < 0 ? [] : [[flop, 'flop']]);
  expect(
    withOwnSuits(held, signs, pointed)!
      .cards.map(({ suit }) => suit ?? '-')
      .join(''),
  ).toBe(suits);
});
