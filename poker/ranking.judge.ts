/**
 * The rules of poker once more, written as one would explain them, for the tests to judge the fast ranking by. Answers the
 * same numbers as `rankCodes`: the category and up to five ranks, four bits each.
 */
export function judgeHand(cards: string[]): number {
  return Math.max(...fivesOf(cards).map(judgeFive));
}

function judgeFive(cards: string[]): number {
  const ranks = cards.map(card => '23456789TJQKA'.indexOf(card[0]!)).sort((a, b) => b - a);
  const copiesOf = (rank: number) => ranks.filter(other => other === rank).length;
  const byImportance = [...new Set(ranks)].sort((a, b) => copiesOf(b) - copiesOf(a) || b - a);
  const groups = byImportance.map(copiesOf).join('');

  const isFlush = cards.every(card => card[1] === cards[0]![1]);
  const isWheel = ranks.join() === '12,3,2,1,0';
  const isStraight = isWheel || ranks.every((rank, i) => rank === ranks[0]! - i);
  const straightHigh = isWheel ? 3 : ranks[0]!;

  if (isStraight && isFlush) return strength(8, [straightHigh]);
  if (groups === '41') return strength(7, byImportance);
  if (groups === '32') return strength(6, byImportance);
  if (isFlush) return strength(5, ranks);
  if (isStraight) return strength(4, [straightHigh]);
  if (groups === '311') return strength(3, byImportance);
  if (groups === '221') return strength(2, byImportance);
  if (groups === '2111') return strength(1, byImportance);
  return strength(0, ranks);
}

const strength = (category: number, ranks: number[]) =>
  ranks.reduce((sum, rank) => sum * 16 + rank, 0) + category * 2 ** 20;

function fivesOf(cards: string[]): string[][] {
  if (cards.length === 5) return [cards];
  return cards.flatMap((_, i) => fivesOf(cards.toSpliced(i, 1)));
}

/** Different hands, the same ones in every run. */
export function randomHands(handCount: number, cardCount: number, deck: readonly string[]): string[][] {
  let seed = 1;
  const randomBelow = (limit: number) => {
    seed = (Math.imul(seed, 1664525) + 1013904223) >>> 0;
    return Math.floor((seed / 2 ** 32) * limit);
  };
  return Array.from({ length: handCount }, () => {
    const left = [...deck];
    return Array.from({ length: cardCount }, () => left.splice(randomBelow(left.length), 1)[0]!);
  });
}
