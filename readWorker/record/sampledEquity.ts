import { type Card, cardCode } from '../../poker/cards';
import { enumerateRunouts } from '../../poker/rangeEquity';
import { rankCodes } from '../../poker/ranking';

/** A flop can be completed in 990 ways once two hands are known. */
const MOST_RUNOUTS = 120;

/** What a hand wins against others, each over the same regular sample of the cards to come. */
export function sampledEquities(hero: readonly Card[], board: readonly Card[]): (villain: readonly Card[]) => number {
  const [heroCodes, boardCodes] = [hero, board].map(cards => cards.map(cardCode)) as [number[], number[]];
  const runouts = enumerateRunouts(board).filter(runout => !runout.some(card => heroCodes.includes(card)));
  const boards = runouts.map(runout => [...boardCodes, ...runout]);
  const strengths = boards.map(cards => rankCodes([...heroCodes, ...cards]));
  const cardsLeft = 52 - 4 - board.length;
  const runoutsLeft = [1, cardsLeft, (cardsLeft * (cardsLeft - 1)) / 2][5 - board.length]!;
  const step = Math.ceil(runoutsLeft / MOST_RUNOUTS);

  return villain => {
    const [first, second] = villain.map(cardCode) as [number, number];
    let [place, score, count] = [0, 0, 0];
    for (const [i, runout] of runouts.entries()) {
      if (runout.includes(first) || runout.includes(second) || place++ % step > 0) continue;
      const other = rankCodes([first, second, ...boards[i]!]);
      score += strengths[i]! > other ? 1 : strengths[i] === other ? 0.5 : 0;
      count++;
    }
    return score / count;
  };
}
