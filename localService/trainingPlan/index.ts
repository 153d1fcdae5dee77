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
  function makeNext(userId: string, finish: Rep | null): TrainingPlan | null {
    if (!finish) return makePlan(readMistakes(userId), () => true);
    const news = stored.idsSince(userId, finish.place);
    return news.size === 0 ? null : makePlan(readMistakes(userId), id => news.has(id));
  }

  function planFor(userId: string): TrainingPlan {
    stored.removeEarly(userId);
    const [current = null, previous = null] = stored.lastPlans(userId);
    const reps = current ? stored.repsSince(userId, (previous ?? current).place) : [];
    const finish = current && finishOf(current, reps);
    if (current && !finish) return withProgress(current, previous, reps);

    const plan = makeNext(userId, finish);
    if (plan?.eligible) {
      stored.add(userId, plan);
      return withProgress(stored.lastPlans(userId)[0]!, current, reps);
    }
    return current ? withProgress(current, previous, reps) : plan!;
  }

  return {
    'GET /v1/training-plan': forUser(({ user }) => ({ status: 'success', data: planFor(user.id) })),
  };
}

const repsOf = ({ key }: PlanBlock, reps: readonly Rep[]) =>
  reps.filter(({ signature }) => planBlockKey(signature) === key);

/** The hand with which a block was done. */
const finishOfBlock = (block: PlanBlock, reps: readonly Rep[]): Rep | undefined =>
  repsOf(block, reps)[planBlockProgress(block).target - 1];

/** The hand with which the last of its blocks was done. Null as long as one isn't. */
function finishOf({ plan: { blocks = [] }, place }: StoredPlan, reps: readonly Rep[]): Rep | null {
  const own = reps.filter(rep => rep.place > place);
  const last = blocks.map(block => finishOfBlock(block, own));
  return last.includes(undefined) ? null : own.findLast(rep => last.includes(rep))!;
}

const timeOf = ({ gradedAtMs }: Rep) => new Date(gradedAtMs).toISOString();

function withProgress(current: StoredPlan, previous: StoredPlan | null, reps: readonly Rep[]): TrainingPlan {
  const blocksOf = ({ plan: { blocks = [] }, place }: StoredPlan, until = Number.POSITIVE_INFINITY) => {
    const own = reps.filter(rep => rep.place > place && rep.place < until);
    return blocks.map(block => {
      const finish = finishOfBlock(block, own);
      return { ...block, handsPlayed: repsOf(block, own).length, ...(finish && { doneAt: timeOf(finish) }) };
    });
  };
  return {
    ...current.plan,
    blocks: blocksOf(current),
    cycle: {
      lastCompleted: previous && {
        title: previous.plan.title,
        axis: previous.plan.axis,
        at: timeOf(finishOf(previous, reps)!),
        blocks: blocksOf(previous, current.place),
      },
    },
  };
}
