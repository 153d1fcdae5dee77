import { setTimeout as wait } from 'node:timers/promises';
import type { HandRecord } from '../../handHistory/handRecord';
import type { AnswerPart } from '../../study/coach/answerParts';
import type { SolveQueue } from '../solving/solveQueue';
import { RANK, type Solves } from '../solving/solves';
import type { StudyCalls } from '../solving/studyCalls';

export type NextStreetPart = Extract<AnswerPart, { nextStreet: unknown }>;

export const UNSOLVED = "The next street isn't solved yet, so I can't tell just now. Please ask me again in a moment.";
/** Nobody waits longer for an answer. What is solved later is there when he asks again. */
export const LONGEST_WAIT_MS = 20_000;

/** Has the next street solved, for some cards that may come, and says what is played there. Null where that takes too long or fails. */
export async function answerNextStreet(
  { nextStreet: asked, decision }: NextStreetPart,
  hand: HandRecord,
  { solves, queue, calls }: { solves: Solves; queue: SolveQueue; calls: StudyCalls },
): Promise<string | null> {
  const artifact = solves.readArtifact(decision.ref.solveKey)?.artifact;
  if (!artifact) return null;
  const plan = await calls.planNextStreet({ hand, artifact, decision, asked });
  if (plan === null || typeof plan === 'string') return plan;
  const keys = plan.cards.map(({ problem }) => queue.request(problem, RANK.watched));
  await Promise.race([Promise.all(keys.map(queue.finished)), wait(LONGEST_WAIT_MS, undefined, { ref: false })]);
  const solved = plan.cards.flatMap((planned, place) => {
    const { artifact } = solves.readArtifact(keys[place]!) ?? {};
    return artifact ? { planned, artifact } : [];
  });
  return solved.length > 0 ? calls.answerNextStreet({ hand, decision, asked }, plan, solved) : null;
}
