import type { Plugin } from 'vite';
import { solvedHand } from '../solvedHand';

/** Serves a hand that the local service has solved: top pair folds to a small bet. Small ranges make it quick. */
export const solvedDecision: Plugin = {
  name: 'solved-decision',
  configureServer({ middlewares }) {
    let answer: Promise<string> | null = null;
    const solve = async () =>
      JSON.stringify(
        await solvedHand({
          hero: 'SB',
          cards: 'AhKh',
          board: 'Ks7d2c5h9s',
          preflop: 'UTG r2.5, SB r11, UTG r24, SB c',
          flop: 'SB x, UTG b12, SB f',
          stacks: { SB: 60, UTG: 60 },
        }),
      );
    middlewares.use('/solved.json', async (_request, response, next) => {
      try {
        answer ??= solve();
        response.setHeader('content-type', 'application/json').end(await answer);
      } catch (error) {
        answer = null;
        next(error);
      }
    });
  },
};
