import { type PlanBlock, planBlockKey, planBlockProgress, type TrainingPlan } from '../../drills/trainingPlan';
import { type Endpoints, forUser } from '../ground/http';
import type { State } from '../ground/state';
import { openMistakes } from '../patterns';
import { makePlan } from './makePlan';
import { openPlanStorage, type Rep, type StoredPlan } from './planStorage';

/** A plan against the mistakes that cost a user the most, and how far he is. */
export function trainingPlanEndpoints(state: State): Endpoints {
  const stored = openPlanStorage(state);
  const readMistakes = openMistakes(state);

  /** The next plan is made of what went wrong since the last one was finished. */
  function makeNext(userId: string, finishedAtMs: number | null): TrainingPlan | null {
    if (finishedAtMs === null) return makePlan(readMistakes(userId), () => true);
    const news = stored.idsSince(userId, finishedAtMs);
    return news.size === 0 ? null : makePlan(readMistakes(userId), id => news.has(id));
  }

  function planFor(userId: string): TrainingPlan {
    stored.removeEarly(userId);
    const [current = null, previous = null] = stored.lastPlans(userId);
    const reps = current ? stored.repsSince(userId, (previous ?? current).madeAtMs) : [];
    const finishedAtMs = current && finishedAt(current, reps);
    if (current && finishedAtMs === null) return withProgress(current, previous, reps);

    const plan = makeNext(userId, finishedAtMs);
    if (plan?.eligible) {
      const next = { plan, madeAtMs: Date.now() };
      stored.add(userId, next);
      return withProgress(next, current, reps);
    }
    return current ? withProgress(current, previous, reps) : plan!;
  }

  return {
    'GET /v1/training-plan': forUser(({ user }) => ({ status: 'success', data: planFor(user.id) })),
  };
}

const repsOf = ({ key }: PlanBlock, reps: readonly Rep[]) =>
  reps.filter(({ signature }) => planBlockKey(signature) === key);

const doneAt = (block: PlanBlock, reps: readonly Rep[]) =>
  repsOf(block, reps)[planBlockProgress(block).target - 1]?.gradedAtMs ?? null;

/** When the last of its blocks was done. Null as long as one isn't. */
function finishedAt({ plan: { blocks = [] }, madeAtMs }: StoredPlan, reps: readonly Rep[]): number | null {
  const own = reps.filter(({ gradedAtMs }) => gradedAtMs >= madeAtMs);
  const last = blocks.map(block => doneAt(block, own));
  return last.includes(null) ? null : Math.max(...(last as number[]));
}

function withProgress(current: StoredPlan, previous: StoredPlan | null, reps: readonly Rep[]): TrainingPlan {
  const blocksOf = ({ plan: { blocks = [] }, madeAtMs }: StoredPlan, untilMs = Number.POSITIVE_INFINITY) => {
    const own = reps.filter(({ gradedAtMs }) => gradedAtMs >= madeAtMs && gradedAtMs < untilMs);
    return blocks.map(block => {
      const doneAtMs = doneAt(block, own);
      return {
        ...block,
        handsPlayed: repsOf(block, own).length,
        ...(doneAtMs !== null && { doneAt: new Date(doneAtMs).toISOString() }),
      };
    });
  };
  return {
    ...current.plan,
    blocks: blocksOf(current),
    cycle: {
      lastCompleted: previous && {
        title: previous.plan.title,
        axis: previous.plan.axis,
        at: new Date(finishedAt(previous, reps)!).toISOString(),
        blocks: blocksOf(previous, current.madeAtMs),
      },
    },
  };
}
