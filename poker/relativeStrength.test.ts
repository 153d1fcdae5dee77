/*
 * Recounts a hand's standing by brute force: every two cards that the board leaves are judged with
 * it and compared with the player's hand, and `analyzeRelativeStrength` must give the same
 * figures.
 */
import { expect, test } from 'vitest';
import { remainingDeck } from './cards';
import { judgeHand } from './ranking.judge';
import { analyzeRelativeStrength } from './relativeStrength';

// Four and five cards of one suit are boards where a sixth or seventh suited card must not decide.
test.each([
  ['7h7d', 'Ah7c2s'],
  ['AsKs', 'Qs7s2dTc'],
  ['3h4d', 'AhKhQhJh2c'],
  ['2h3d', 'AhKhQhJh9h'],
  ['9h2d', '5c6d7h8s9c'],
])('%s on %s stands where counting every combo puts it', (hole, board) => {
  const cardsOf = (text: string) => text.match(/../g)!;
  // Only the board is taken out, so the player's own combo is among the others and counts as
  // equal.
  const deck = remainingDeck(cardsOf(board));
  const combos = deck.flatMap((card, i) => deck.slice(i + 1).map(other => [card, other]));
  const own = judgeHand([...cardsOf(hole), ...cardsOf(board)]);
  const others = combos.map(combo => judgeHand([...combo, ...cardsOf(board)]));
  const count = (test: (strength: number) => boolean) => others.filter(test).length;

  const [better, worse] = [count(other => other > own), count(other => other < own)];
  // For 2h3d on AhKhQhJh9h only the 46 combos with Th are better and the other 1,035 are equal, so
  // the percentile is 517.5 / 1,081 and the class is 2.
  expect(analyzeRelativeStrength(hole, board)).toMatchObject({
    betterComboCount: better,
    worseComboCount: worse,
    equalComboCount: others.length - better - worse,
    totalLegalCombos: combos.length,
    percentile: (worse + (others.length - better - worse) / 2) / others.length,
    isNuts: better === 0,
    rankClassFromNuts: new Set(others.filter(other => other > own)).size + 1,
    nutComboCount: count(other => other === Math.max(...others)),
  });
});
