/*
 * Runs the training plan endpoint against a real database in memory, with hands, gradings and
 * drills written mostly through the storages of the service. The tests play hands with one wrong
 * decision, read the plan, and in part drill its blocks and read again. Reading is not passive: it
 * may drop an early plan or store the next one, so the order of plays, drills and reads matters.
 * The helpers share the database, the hand counter and a fake clock, which are set anew before
 * each test.
 */
import Database from 'better-sqlite3';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import {
  type DrillSignature,
  findPlanBlock,
  lastCompletedPlan,
  planStillWrong,
  type TrainingPlan,
} from '../../drills/trainingPlan';
import type { HandRecord } from '../../handHistory/handRecord';
import { failedAnalysis } from '../../study/handAnalysis';
import type { Misstep } from '../../study/studyRecords';
import { readShortHand } from '../../testing/shortHand';
import { openDrillPlayStorage } from '../drillPlay/drillPlayStorage';
import { openDrillStorage } from '../drills/drillStorage';
import type { Call } from '../ground/http';
import type { State } from '../ground/state';
import { type HandStorage, openHandStorage } from '../hands/handStorage';
import { updateTables } from '../tables/updateTables';
import { trainingPlanEndpoints } from '.';

/**
 * The big blind calls before the flop and on it, then folds the turn. Which decision was the
 * mistake is told by the stored analysis, not by these actions.
 */
const HAND = { hero: 'BB', preflop: 'BTN r2.5, BB c', flop: 'BB x, BTN b2, BB c', turn: 'BB x, BTN b6, BB f' } as const;
const NOW = new Date(2026, 11, 24, 12).getTime();

let state: State;
let hands: HandStorage;
let handid: number;
// Just Date is faked, so time stands still until a helper or a test moves it. The tables come
// first, since the users are inserted into them.
beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date'], now: NOW });
  handid = 0;
  state = new Database(':memory:');
  updateTables(state);
  state.exec("INSERT INTO users VALUES ('anna', 'Anna', ''), ('bob', 'Bob', '')");
  hands = openHandStorage(state);
});
afterEach(() => void vi.useRealTimers());

type Graded = {
  cards?: string;
  street?: 'FLOP' | 'TURN';
  played?: string;
  best?: string;
  lossBb?: number;
  number?: number;
};

/** Stores a hand in which one decision was wrong, each a minute after the one before. */
function play({ cards = 'AhTh', street = 'TURN', played = 'F', best = 'C', lossBb = 3, number }: Graded = {}) {
  const record = readShortHand({ ...HAND, cards, board: 'Ks7d2c5h' });
  // The counter gives each hand a number of its own, while a number passed in twice stands for the
  // same hand stored again.
  const header = { ...record.header, handid: String(number ?? ++handid), timestamp: NOW };
  const id = hands.addHand('anna', { ...record, header } as HandRecord);
  grade(id, record, [
    { snapshotIndex: street === 'TURN' ? 4 : 2, street, playedActionId: played, bestActionId: best, evLoss: lossBb },
  ]);
  return id;
}

/**
 * Moves the clock on by a minute before it stores, so that gradings have different times. The
 * study decision is laid over the last one of the analysis.
 */
function grade(id: string, record: HandRecord, mistakes: object[] = [], studyDecision = {}) {
  vi.advanceTimersByTime(60_000);
  const missteps = mistakes.map(one => ({ severity: 30, label: 'mistake', ...one })) as Misstep[];
  const analysis = { ...failedAnalysis(record, ''), scoredDecisionCount: 1, mistakes: missteps };
  Object.assign(analysis.studyDecisions.at(-1)!, studyDecision);
  hands.storeAnalysis(id, analysis);
}

/** Plays hands of a block, and has them graded. */
function drill(signature: DrillSignature, count: number, studyDecision = {}): string {
  const storage = openDrillPlayStorage(state);
  const session = storage.addSession('anna', { seedSource: 'signature', signature });
  const record = { ...readShortHand({ ...HAND, cards: 'AhTh', board: 'Ks7d2c5h' }), source: 'drill-play' };
  for (let played = 0; played < count; played++) {
    const id = hands.reserveId('anna');
    storage.addHand(id, session.id, {} as never);
    hands.addPlayed('anna', id, { ...record, header: { ...record.header, handid: '' } } as HandRecord);
    grade(id, record as HandRecord);
    grade(id, record as HandRecord, [], studyDecision); // its study comes in several steps
  }
  // The plan storage asks just whether an end is set, not when. Once it is, the last graded hand
  // is the limit of the drill, or its beginning if it had none.
  state.prepare('UPDATE drill_sessions SET ended_at_ms = 1 WHERE id = ?').run(session.id);
  return session.id;
}

/**
 * Opens the endpoints anew for each call, so whatever carries over from one read to the next comes
 * from the tables.
 */
function planOf(user = 'anna', query = {}): TrainingPlan {
  const call = { user: { id: user }, query: new URLSearchParams(query) } as unknown as Call;
  const answer = trainingPlanEndpoints(state)['GET /v1/training-plan']!(call);
  return (answer as { data: TrainingPlan }).data;
}
const keysOf = ({ blocks = [] }: TrainingPlan) => blocks.map(({ key }) => key);
const repsOf = ({ blocks = [] }: TrainingPlan) => blocks.map(({ handsPlayed }) => handsPlayed);

/** Overcards, middle pairs, and third pairs. */
const [ACE, SEVEN, DEUCE] = ['AhTh', 'Ah7h', 'Ah2h'];

test('two hands of one kind on two surfaces make a plan, against what cost the most', () => {
  expect(planOf()).toMatchObject({ eligible: false, reason: 'no_drillable_signatures', blocksAvailable: 0 });
  play({ cards: SEVEN, number: 700 });
  play({ cards: SEVEN, number: 700 }); // the same hand, stored again
  expect(planOf().reason).toBe('no_drillable_signatures');
  play({ cards: SEVEN });
  expect(planOf()).toMatchObject({
    eligible: false,
    reason: 'not_enough_blocks',
    bestThemeTitle: 'Folding too often',
    blocksAvailable: 1,
  });

  for (const cards of [SEVEN, SEVEN, DEUCE, DEUCE]) play({ cards, street: 'FLOP', played: 'C', best: 'F', lossBb: 1 });
  // Two folds at 9 outweigh the sevens at 3, so the deuces on the turn make the first block.
  for (const cards of [DEUCE, DEUCE]) play({ cards, lossBb: 9 });
  const plan = planOf();
  expect(plan).toMatchObject({
    eligible: true,
    title: 'Folding too often',
    axis: 'overfold',
    otherThemes: [{ title: 'Going on too often', axis: 'overcontinue' }],
    evidence: { confirmed: 1, provisional: 0 },
    cycle: { lastCompleted: null },
  });
  // The pattern has 4 examples since it covers the whole turn, two sevens and two deuces, though
  // the block has just the deuces.
  expect(plan.blocks![0]).toEqual({
    key: 'overfold|weak_bluff_catcher|turn',
    order: 1,
    handLabel: 'weak bluff catchers',
    handFunction: 'weak_bluff_catcher',
    street: 'turn',
    handsPlayed: 0,
    handsToComplete: 10,
    signature: { axis: 'overfold', handFunction: 'weak_bluff_catcher', context: { street: 'turn' } },
    answers: { correct: 'call', mistake: 'fold' },
    citation: {
      confirmed: [{ title: 'Folding too often on the turn', examples: 4, health: 'occasional', sources: ['session'] }],
      provisionalCount: 0,
      strength: 'confirmed',
    },
  });
  expect(planOf('bob').eligible).toBe(false);
});

test('wrong answers to drilled spots count, too', () => {
  const storage = openDrillStorage(state);
  // Each holding gets one played mistake and one drilled one, so neither source alone would reach
  // the two hands for a block.
  for (const [place, cards] of [SEVEN, DEUCE].entries()) {
    play({ cards });
    const spotId = `spot${place}`;
    storage.addSpot('anna', { facts: { _id: spotId }, solveKeys: [] });
    const attempt = { spotId, street: 'TURN', selectedActionType: 'fold', optimalAction: 'call', heroCards: cards };
    storage.addAttempt('anna', {
      ...attempt,
      board: ['Ks', '7d', '2c', '5h'],
      createdAt: Date.now(),
      concept: '',
      result: 'incorrect',
    } as never);
  }
  // Both blocks share the same two patterns, one from play and one from drills, which makes 2
  // confirmed and not 4.
  const { blocks, evidence } = planOf();
  expect(blocks!.map(({ citation }) => citation!.provisionalCount)).toEqual([0, 0]);
  expect(blocks![0]!.citation!.confirmed!.map(({ sources }) => sources)).toEqual([['session'], ['spot-drill']]);
  expect(evidence).toEqual({ confirmed: 2, provisional: 0 });
});

test('a plan that is made while a session is studied grows with it until a drill is begun', () => {
  state.exec("INSERT INTO sessions (user_id, file, study_status) VALUES ('anna', '{}', 'running')");
  for (const cards of [SEVEN, SEVEN, DEUCE, DEUCE]) play({ cards });
  // This plan is marked as early because of the running session, so the next read deletes it and
  // makes one from all mistakes so far.
  expect(keysOf(planOf()).length).toBe(2);
  for (const cards of [ACE, ACE]) play({ cards, lossBb: 9 });
  state.exec("UPDATE sessions SET study_status = 'done'");
  const plan = planOf();
  expect(keysOf(plan)[0]).toMatch(/^overfold.(overcards|low_showdown_value).turn$/);
  // Made after the study was done, the plan is no longer early, and even far dearer mistakes leave
  // it alone.
  for (const cards of [ACE, ACE]) play({ cards, street: 'FLOP', lossBb: 90 });
  expect(planOf()).toEqual(plan);

  state.exec("DELETE FROM training_plans; UPDATE sessions SET study_status = 'running'");
  const early = planOf();
  // A drill without a single hand is enough: it has begun after the plan, which is what
  // removeEarly looks for.
  drill(early.blocks![0]!.signature!, 0);
  for (const cards of [SEVEN, SEVEN]) play({ cards, street: 'FLOP', lossBb: 90 });
  expect(planOf()).toEqual(early);
});

test('a plan stays as it was made until ten graded hands have finished each block, then new mistakes make the next one', () => {
  for (const cards of [SEVEN, SEVEN, DEUCE, DEUCE]) play({ cards });
  const first = planOf();
  const [one, other] = first.blocks!.map(({ signature }) => signature!) as [DrillSignature, DrillSignature];
  for (const cards of [ACE, ACE, SEVEN, SEVEN]) play({ cards, played: 'C', best: 'A 975', lossBb: 50 });
  expect(planOf()).toEqual(first);

  drill(one, 9);
  drill(other, 12);
  expect(repsOf(planOf())).toEqual([9, 12]);
  // The tenth hand finishes the first block and, with it, the plan. It stays on display, since no
  // new mistake has come after it.
  drill(one, 1);
  state.exec('DELETE FROM graded_hands WHERE is_drilled'); // newer rules may grade none of them
  expect(repsOf(planOf())).toEqual([10, 12]);
  expect(planOf().cycle).toEqual({ lastCompleted: null });
  // The second block needed its last two hands no more. Each hand takes two minutes.
  const [second, last] = [planOf().blocks![1]!.doneAt!, planOf().blocks![0]!.doneAt!].map(Date.parse) as [
    number,
    number,
  ];
  // The 11th and 12th hand of the second block and the tenth of the first: three hands of two
  // minutes each.
  expect((last - second) / 60_000).toBe(6);

  // A hand from before, stored again, is no news.
  for (const number of [1, 2, 3, 4]) play({ cards: number < 3 ? SEVEN : DEUCE, number });
  // One new hand is news but makes no block, so the finished plan stays.
  play({ cards: SEVEN });
  expect(keysOf(planOf())).toEqual(keysOf(first));
  for (const cards of [SEVEN, DEUCE, DEUCE]) play({ cards });
  // The dearer calls from before the finish are no news either, which is why the keys match the
  // first plan.
  const next = planOf();
  expect([keysOf(next), repsOf(next)]).toEqual([keysOf(first), [0, 0]]);
  expect(lastCompletedPlan(next)).toMatchObject({ title: 'Folding too often', reps: 22 });
  drill(one, 1);
  expect(repsOf(planOf())).toEqual([1, 0]);
  expect(repsOf(planOf().cycle!.lastCompleted!)).toEqual([10, 12]);
});

test('a plan that was made while the clock was ahead is done by the hands that come later', () => {
  vi.setSystemTime(NOW + 365 * 86_400_000);
  for (const cards of [SEVEN, SEVEN, DEUCE, DEUCE]) play({ cards });
  const early = planOf();
  // The gradings to come have earlier times than the plan, so they count only because places, not
  // times, are compared.
  vi.setSystemTime(NOW);
  for (const { signature } of early.blocks!) drill(signature!, 10);
  expect(repsOf(planOf())).toEqual([10, 10]);
  for (const cards of [SEVEN, SEVEN, DEUCE, DEUCE]) play({ cards });
  expect(repsOf(planOf())).toEqual([0, 0]);
});

test('a block says that its hands still show the mistake, and a drill keeps the plan for which it was played', () => {
  for (const cards of [SEVEN, SEVEN, DEUCE, DEUCE]) play({ cards });
  const { title, blocks } = planOf();
  const [one, other] = blocks!.map(({ signature }) => signature!) as [DrillSignature, DrillSignature];
  const folded = { playedActionId: 'F', bestActionId: 'C', label: 'mistake' };
  // The second block is split over two drills, 9 and 1, to show below what had been played at the
  // end of each.
  const drills = [drill(one, 10, folded), drill(other, 9), drill(other, 1)] as const;
  const done = planOf().blocks!;
  expect(done.map(({ stillWrong }) => stillWrong)).toEqual([{ right: 0, asked: 10 }, undefined]);
  expect(planStillWrong(done)).toBe('Where the solver goes on, you went on 0 of 10 times.');

  // The same blocks again, in a new plan.
  for (const cards of [SEVEN, SEVEN, DEUCE, DEUCE]) play({ cards });
  expect(repsOf(planOf())).toEqual([0, 0]);
  // Each drill looks back at the plan that stood when it began, and counts up to its own last
  // hand. The second one sees 9, not the 10 that came later.
  const matches = drills.map((id, i) => findPlanBlock(planOf('anna', { drill: id }), i === 0 ? one : other)!);
  expect(matches.map(({ plan }) => repsOf(plan))).toEqual([
    [10, 0],
    [10, 9],
    [10, 10],
  ]);
  expect(matches[0]).toMatchObject({ block: done[0], next: null, nextPlan: { title } });
  const now = drill(one, 2);
  expect(findPlanBlock(planOf('anna', { drill: now }), one)).toMatchObject({ block: { handsPlayed: 2 }, total: 2 });
  // A drill is looked up together with its user, so for anyone else there is no plan behind it.
  expect(planOf('bob', { drill: now })).toEqual({ eligible: false });
});
