import type { HandRecord } from '../../handHistory/handRecord';

/** "CO r3, BB c | BB x, CO b2 |" in big blinds: what was done on each street. Folds before the flop are left out. */
export function lineOf({ actionScript, playerChips, header }: HandRecord): string {
  const streets = ['preflop', 'flop', 'turn', 'river'].map(street =>
    actionScript.flatMap(entry => {
      if (entry.isNewStreet || entry.street !== street) return [];
      const { type, amount = 0, chipsInFront = 0, allin } = entry.action;
      const letter = LETTERS[type];
      if (!letter || (type === 'fold' && street === 'preflop')) return [];
      const size = type === 'bet' ? amount : type === 'raise' ? chipsInFront : null;
      const inBb = size === null ? '' : Number((size / header.bb).toFixed(1));
      return [`${playerChips[entry.playerIndex]!.pos} ${letter}${inBb}${allin ? '!' : ''}`];
    }),
  );
  return streets
    .map(moves => moves.join(', '))
    .join(' | ')
    .replace(/[ |]+$/, '');
}

const LETTERS: Record<string, string> = { check: 'x', call: 'c', bet: 'b', raise: 'r', fold: 'f' };
