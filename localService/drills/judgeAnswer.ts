import { solverChoiceOf } from '../../drills/grading';
import { attemptOf } from './attempts';
import type { DrillStorage } from './drillStorage';
import type { SpotStudy } from './spotStudy';

/** Judges an old answer by today's rules. Answers what stores that, or null where the solve is gone or has no answer any more. */
export const createAnswerJudge =
  ({ storage, study }: { storage: DrillStorage; study: SpotStudy }) =>
  async (attemptId: string) => {
    const answered = storage.answered(attemptId);
    if (!answered) return null;
    const {
      attempt,
      spot: { facts, solveKeys },
    } = answered;
    const spot = solveKeys.length === 0 ? facts : (await study(facts, solveKeys))?.spot;
    if (!spot || !solverChoiceOf(spot)) return null;
    return () => {
      storage.renewAttempt(attemptId, attemptOf(spot, attempt, attempt.createdAt));
      return []; // the application has no copy
    };
  };
