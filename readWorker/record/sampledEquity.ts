import { type Card, cardCode } from '../../poker/cards';
import { enumerateRunouts } from '../../poker/rangeEquity';
import { rankSeven } from '../../poker/ranking';
import { remember } from '../../poker/remember';
import type { NodeCombo } from '../nodes/readNode';

/** A flop can be completed in 990 ways once two hands are known. */
const MOST_RUNOUTS = 120;
const MOST_COMBOS = 52 * 51;

/** What a hand wins against others, each over the same regular sample of the cards to come. Answers are remembered. */
export function sampledEquities(hero: readonly Card[], board: readonly Card[]) {
  const known = new Map<string, number>();
  const [heroCodes, boardCodes] = [hero, board].map(cards => cards.map(cardCode)) as [number[], number[]];
  const [own, others] = heroCodes as [number, number];
  const boards = enumerateRunouts(board)
    .filter(runout => !runout.some(card => heroCodes.includes(card)))
    .map(runout => [...boardCodes, ...runout] as Five);
  const strengths = boards.map(([a, b, c, d, e]) => rankSeven(own, others, a, b, c, d, e));
  const cardsLeft = 52 - 4 - board.length;
  const runoutsLeft = [1, cardsLeft, (cardsLeft * (cardsLeft - 1)) / 2][5 - board.length]!;
  const step = Math.ceil(runoutsLeft / MOST_RUNOUTS);

  function equityAgainst(villain: readonly Card[]): number {
    const [first, second] = villain.map(cardCode) as [number, number];
    let [place, score, count] = [0, 0, 0];
    for (let i = 0; i < boards.length; i++) {
      const [a, b, c, d, e] = boards[i]!;
      // The cards before the last two lie on the board already, where nobody's are.
      if (d === first || d === second || e === first || e === second || place++ % step > 0) continue;
      const theirs = rankSeven(first, second, a, b, c, d, e);
      score += strengths[i]! > theirs ? 1 : strengths[i] === theirs ? 0.5 : 0;
      count++;
    }
    return score / count;
  }
  return ({ combo, cards }: Pick<NodeCombo, 'combo' | 'cards'>) =>
    remember(known, MOST_COMBOS, combo, () => equityAgainst(cards));
}

type Five = [number, number, number, number, number];
