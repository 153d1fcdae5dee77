import { request as ask, type IncomingMessage, type ServerResponse } from 'node:http';
import type { ShortHand } from '../shortHand';
import { openStudyService } from '../studyService';

export type GalleryService = Awaited<ReturnType<typeof startService>>;

/** Top pair folds to a small bet. Small ranges make it quick to solve. */
const HAND: ShortHand = {
  hero: 'SB',
  cards: 'AhKh',
  board: 'Ks7d2c5h9s',
  preflop: 'UTG r2.5, SB r11, UTG r24, SB c',
  flop: 'SB x, UTG b12, SB f',
  stacks: { SB: 60, UTG: 60 },
};

/** A local service that solves what the scenes show, and what it answers at each address of the gallery. */
export async function startService() {
  const { url, token, study, close } = await openStudyService();
  process.once('SIGINT', () => close().finally(() => process.exit()));
  const authorization = `Bearer ${token}`;
  let hand: Promise<string> | null = null;

  async function solveHand() {
    const id = await study(HAND, { embedFullSolver: true });
    const answer = await fetch(`${url}/v1/hands/${id}`, { headers: { authorization } });
    return JSON.stringify((await answer.json()).data);
  }

  return {
    /** A hand with all that the solver says about each decision. */
    async '/solved.json'(_request: IncomingMessage, response: ServerResponse) {
      hand ??= solveHand();
      response.setHeader('content-type', 'application/json').end(await hand);
    },
    /** The service itself. It answers our own page alone, so the gallery asks in its place. */
    '/service'(request: IncomingMessage, response: ServerResponse) {
      const headers = { 'content-type': request.headers['content-type'], authorization };
      const asked = ask(url + request.url, { method: request.method, headers }, answer =>
        answer.pipe(response.writeHead(answer.statusCode!, answer.headers)),
      );
      request.pipe(asked);
    },
    close,
  };
}
