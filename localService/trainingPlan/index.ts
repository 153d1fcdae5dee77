import { type PlanBlock, planBlockKey, planBlockProgress, type TrainingPlan } from '../../drills/trainingPlan';
import type { MistakeKind } from '../../study/mistakeKind';
import { type Endpoints, forUser } from '../ground/http';
import type { State } from '../ground/state';
import { openHandStorage } from '../hands/handStorage';
import { reviewedHand } from '../hands/reviewedHand';
import { openMistakes } from '../patterns';
import { makePlan } from './makePlan';
import { openPlanStorage, type Rep, type StoredPlan } from './planStorage';
import { stillWrongIn } from './stillWrong';

/** A plan against the mistakes that cost a user the most, and how far he is. */
export function trainingPlanEndpoints(state: State): Endpoints {
  const stored = openPlanStorage(state);
  const readMistakes = openMistakes(state);
  const hands = openHandStorage(state);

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

  /** The plan that a drill was played for, as it stood at the end of the drill. Another one may have followed it. */
  function planOfDrill(userId: string, drillId: string): TrainingPlan {
    const today = planFor(userId);
    const own = stored.planOfDrill(userId, drillId);
    if (!own) return { eligible: false };
    const blocks = blocksOf(own, stored.repsSince(userId, own.place), own.until);
    const [current, previous] = stored.lastPlans(userId);
    if (own.place === current!.place) return { ...today, blocks };
    const { title, axis } = own.plan;
    const next = own.place === previous?.place ? today : { eligible: false };
    return { ...next, blocks: [], cycle: { lastCompleted: { title, axis, blocks } } };
  }

  /** The blocks of a plan, as far as they were played up to a place. */
  function blocksOf({ plan, place }: StoredPlan, reps: readonly Rep[], until: number): PlanBlock[] {
    const counted = reps.filter(rep => rep.place > place && rep.place <= until);
    return (plan.blocks ?? []).map(block => {
      const own = repsOf(block, counted);
      const finish = finishOfBlock(block, counted);
      if (!finish) return { ...block, handsPlayed: own.length };
      const last = own.slice(-planBlockProgress(block).target).map(({ handId }) => reviewedHand(hands.hand(handId)!));
      const stillWrong = stillWrongIn(
        plan.axis as MistakeKind,
        last.flatMap(({ decisions }) => decisions),
      );
      return { ...block, handsPlayed: own.length, doneAt: timeOf(finish), ...(stillWrong && { stillWrong }) };
    });
  }

  const withProgress = (current: StoredPlan, previous: StoredPlan | null, reps: readonly Rep[]): TrainingPlan => ({
    ...current.plan,
    blocks: blocksOf(current, reps, Number.POSITIVE_INFINITY),
    cycle: {
      lastCompleted: previous && {
        title: previous.plan.title,
        axis: previous.plan.axis,
        at: timeOf(finishOf(previous, reps)!),
        blocks: blocksOf(previous, reps, current.place),
      },
    },
  });

  return {
    'GET /v1/training-plan': forUser(({ user, query }) => {
      const drill = query.get('drill');
      return { status: 'success', data: drill ? planOfDrill(user.id, drill) : planFor(user.id) };
    }),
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
