/*
 * Checks what a user is told about his repeated mistakes, from stored hands and drill answers to
 * the finished patterns. `play` stores a hand with a made-up analysis, and `found` calls the
 * handler of the endpoint directly, without a server between them. They share `state`, a new
 * database in memory for each test, so hands must be stored before `found` is asked. The date
 * stands still at noon on 24 December 2026, which gives "days ago" a firm meaning.
 */
import Database from 'better-sqlite3';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { FoundPattern, LeakPatterns } from '../../bridge/service';
import type { HandRecord } from '../../handHistory/handRecord';
import { failedAnalysis } from '../../study/handAnalysis';
import type { HandAnalysis, Misstep } from '../../study/studyRecords';
import { readShortHand, type ShortHand } from '../../testing/shortHand';
import { openDrillStorage } from '../drills/drillStorage';
import type { Call } from '../ground/http';
import type { State } from '../ground/state';
import { handEndpoints } from '../hands/handEndpoints';
import { type HandStorage, openHandStorage } from '../hands/handStorage';
import { openReviewedHands } from '../hands/reviewedHands';
import { updateTables } from '../tables/updateTables';
import { patternEndpoints } from '.';

/**
 * The big blind decides five times: call, check, call, check, fold. Counted from 0, the fold on
 * the turn is decision 4. It answers a bet, hence the line "facing_bet" in the patterns.
 */
const FOLDED_TURN: ShortHand = {
  hero: 'BB',
  cards: 'AhTh',
  board: 'Ts7d2c5h',
  preflop: 'BTN r2.5, BB c',
  flop: 'BB x, BTN b2, BB c',
  turn: 'BB x, BTN b6, BB f',
};
const RECORD = readShortHand(FOLDED_TURN);
/** The hero's decisions are counted with the one before the flop. */
const TURN_FOLD = misstep(4, 'TURN', 'F', 'C');

let state: State;
let hands: HandStorage;
// The tables have to be there before the users, and the users before their hands. Just the date is
// faked, so timers still run. Noon lies past the end of a day of play at six, so a hand of today
// belongs to the 24th.
beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 11, 24, 12) });
  state = new Database(':memory:');
  updateTables(state);
  state.exec("INSERT INTO users VALUES ('anna', 'Anna', ''), ('bob', 'Bob', '')");
  hands = openHandStorage(state);
});
afterEach(() => void vi.useRealTimers());

/**
 * By default a mistake costs 3. The severity has a fraction to show that patterns and examples
 * round it, 30.4 to 30.
 */
function misstep(snapshotIndex: number, street: string, playedActionId: string, bestActionId: string, evLoss = 3) {
  return { snapshotIndex, street, playedActionId, bestActionId, evLoss, severity: 30.4, label: 'mistake' } as Misstep;
}

/**
 * `autoPlayed` is the index of a decision in the analysis, not a number of decisions.
 */
type Played = { daysAgo?: number; hour?: number; source?: string; user?: string; autoPlayed?: number };

/** Stores a hand of its own number, which has been graded. */
function play(
  handid: number,
  mistakes: Misstep[],
  { daysAgo = 0, hour = 11, source, user = 'anna', autoPlayed }: Played = {},
) {
  // A day below 1 runs back into earlier months: 40 days ago is "December -16", which is 14
  // November.
  const timestamp = new Date(2026, 11, 24 - daysAgo, hour).getTime();
  const record = { ...RECORD, source, header: { ...RECORD.header, handid: String(handid), timestamp } } as HandRecord;
  // The same number stored again gets a new id but stays the same played hand. The mark for
  // `autoPlayed` has to be set before the analysis is stored, or the database wouldn't have it.
  const id = hands.addHand(user, record);
  const analysis = { ...failedAnalysis(record, ''), scoredDecisionCount: 1, mistakes };
  if (autoPlayed) Object.assign(analysis.studyDecisions[autoPlayed]!, { autoPlayed: true });
  hands.storeAnalysis(id, analysis);
  return { id, analysis };
}

function found(user = 'anna'): LeakPatterns {
  const answer = patternEndpoints(state)['GET /v1/leak-patterns']!({ user: { id: user } } as Call);
  return (answer as { data: LeakPatterns }).data;
}
/**
 * Puts order, titles and counts into one string, as in "Missing raises on the flop 2x".
 */
const named = (patterns: FoundPattern[]) =>
  patterns.map(({ title, counts }) => `${title} ${counts.examples}x`).join(', ');

test('a mistake in two hands is a pattern, with the hands in which it happened', () => {
  play(1, [TURN_FOLD]);
  expect(found().patterns).toEqual([]);
  // At a cost of 8 it stands before the other hand with 3. The trend starts on 25 November, so
  // this hand of 14 November isn't in it. Health counts days with graded hands instead: there are
  // just two, both with the mistake, so the habit is chronic.
  const dearest = play(2, [misstep(4, 'TURN', 'F', 'A 975', 8)], { daysAgo: 40 });
  play(3, [TURN_FOLD], { user: 'bob' });
  const [pattern, ...others] = found().patterns;
  expect(others).toEqual([]);
  expect(pattern).toMatchObject({
    title: 'Folding too often on the turn',
    behavior: 'overfold',
    street: 'turn',
    line: 'facing_bet',
    potType: 'srp',
    counts: { examples: 2, sessions: 2, medianSeverity: 30 },
    trend: { recentSessionHits: 1 },
    health: { state: 'chronic', recentSessionHits: 2, sessionsSince: 0 },
    review: { reviewed: 0, total: 2 },
  });
  expect(pattern!.examples[0]).toEqual({
    handId: dearest.id,
    snapshotIndex: 4,
    street: 'turn',
    actual: 'fold',
    solverAction: 'all_in',
    severity: 30,
    lossBb: 8,
    heroCards: 'AhTh',
    board: 'Ts7d2c5h',
  });
});

test('a hand counts once and stays reviewed, however often it is stored and graded', () => {
  const reviewed = openReviewedHands(state);
  const [first, second] = [play(1, [TURN_FOLD]), play(2, [TURN_FOLD])];
  // Grading the same stored hand again must replace its mistakes, not add to them.
  hands.storeAnalysis(first.id, first.analysis);
  reviewed.mark([first.id, second.id], true);
  // Of a hand stored twice the highest id counts, so `first.id` gives way to `again.id`. The mark
  // survives because it belongs to the played hand and not to the stored copy.
  const again = play(1, [TURN_FOLD]);
  expect(found().patterns[0]).toMatchObject({ counts: { examples: 2 }, review: { reviewed: 2, total: 2 } });
  // Both cost the same, and sorting keeps equals in the order of their ids.
  expect(found().patterns[0]!.examples.map(({ handId }) => handId)).toEqual([second.id, again.id]);
  expect(reviewed.reviewedAt(again.id)).not.toBeNull();
  reviewed.mark([again.id], false);
  expect(found().patterns[0]!.review.reviewed).toBe(1);

  // Graded anew, it was no mistake; or nothing could be graded at all.
  const renewed: HandAnalysis = { ...again.analysis, mistakes: [] };
  // Now one hand with the mistake is left, and a pattern needs two.
  hands.storeAnalysis(again.id, renewed);
  expect(found().patterns).toEqual([]);
});

test('a player marks his own hands alone', () => {
  const reviewed = openReviewedHands(state);
  // The endpoints asked here get by without requests and retries, so empty objects stand in for
  // them.
  const endpoints = handEndpoints({ hands, reviewed, requests: {} as never, retries: {} as never });
  const { id } = play(1, [TURN_FOLD]);
  const other = play(2, [TURN_FOLD], { user: 'bob' });
  const ask = (body: object) =>
    endpoints['POST /v1/hands/reviewed']!({ user: { id: 'anna' }, body } as Call) as { status: unknown };
  expect(ask({ handIds: id, reviewed: true }).status).toBe(400);
  expect(ask({ handIds: [id], reviewed: 'yes' }).status).toBe(400);
  // One foreign hand refuses the whole list, and his own hand in it stays unmarked too.
  expect(ask({ handIds: [id, other.id], reviewed: true }).status).toBe(404);
  expect(reviewed.reviewedAt(id)).toBeNull();
  expect(ask({ handIds: [id], reviewed: true }).status).toBe('success');
  const hand = endpoints['GET /v1/hands/:id']!({ user: { id: 'anna' }, params: { id } } as unknown as Call);
  // The time can be compared exactly because the clock stands still.
  expect(hand).toMatchObject({ data: { _id: id, reviewedAt: new Date().toISOString() } });
});

test('the dearest pattern stands first, and those of drills stand apart', () => {
  const bet = misstep(1, 'FLOP', 'B 20', 'X', 1);
  // A bet in the wrong size is no kind of mistake. It would be the dearest with 9 a hand, yet it
  // must not show up. What remains is the turn with 2 × 3 = 6 before the flop with 2 × 1 = 2.
  const size = misstep(3, 'TURN', 'B 20', 'B 60', 9);
  play(1, [bet, TURN_FOLD, size]);
  play(2, [bet, TURN_FOLD, size]);
  // Decision 1, the check on the flop, is marked as played automatically. The mistake there isn't
  // held against the player, so the drills show the turn alone.
  for (const handid of [3, 4]) play(handid, [bet, TURN_FOLD], { source: 'drill-play', autoPlayed: 1 });
  const { patterns, practicePatterns } = found();
  expect(named(patterns)).toBe('Folding too often on the turn 2x, Betting too often on the flop 2x');
  expect(named(practicePatterns)).toBe('Folding too often on the turn 2x');
});

test('a habit of practice is one, in whole hands and in spots, and an answer without a price counts like the others', () => {
  const storage = openDrillStorage(state);
  // Stores a spot and a wrong answer to it. Without `price` the answer has neither loss nor
  // severity.
  const answer = (spotId: string, street: string, played: string, best: string, price = {}) => {
    storage.addSpot('anna', { facts: { _id: spotId }, solveKeys: [] });
    const attempt = {
      spotId,
      street,
      selectedActionType: played,
      optimalAction: best,
      heroCards: 'AhKd',
      sessionId: 'a',
    };
    const verdict = {
      selectedAction: played,
      resultBanner: 'Not Optimal',
      createdAt: Date.now(),
      concept: '',
      result: 'incorrect',
      ...price,
    };
    storage.addAttempt('anna', { ...attempt, board: ['Ks', '7d', '2c'], ...verdict } as never);
  };
  answer('a', 'FLOP', 'call', 'all-in 975', { lossBb: 0.5, lossPct: 9.6 });
  answer('b', 'FLOP', 'call', 'raise 90', { lossBb: 0.5, lossPct: 5 });
  // Bet against bet differs in size at most, so this answer belongs to no pattern.
  answer('c', 'FLOP', 'bet', 'bet 35');
  answer('d', 'PREFLOP', 'fold', 'call');
  answer('e', 'PREFLOP', 'fold', 'all-in 100');
  answer('f', 'TURN', 'fold', 'call', { lossBb: 7, lossPct: 60 });
  // The known prices are 0.5, 0.5, 3, 3 and 7, with the median 3. Each fold before the flop
  // therefore counts 3, together 6. That puts them between the turn with 3 + 3 + 7 = 13 and the
  // missed raises with 1.
  for (const handid of [1, 2]) play(handid, [TURN_FOLD], { source: 'drill-play', daysAgo: handid });
  const { patterns, practicePatterns } = found();
  expect(patterns).toEqual([]);
  expect(named(practicePatterns)).toBe(
    'Folding too often on the turn 3x, Folding too often before the flop 2x, Missing raises on the flop 2x',
  );
  const [both, unpriced, raises] = practicePatterns;
  // The two hands have no session and count by their days, the spot by its session "a", which
  // makes three.
  expect(both).toMatchObject({ lossBb: 13, counts: { medianSeverity: 30, sessions: 3 }, health: { state: 'chronic' } });
  expect(both!.examples.map(({ spotId, severity }) => [spotId, severity])).toEqual([
    ['f', 60],
    [undefined, 30],
    [undefined, 30],
  ]);
  // Both answers are from today, one day with the mistake. Spots can't be reviewed, so the total
  // is 0, and without a known severity there is no median.
  expect(unpriced).toMatchObject({ health: { state: 'occasional' }, review: { reviewed: 0, total: 0 } });
  expect(unpriced!.counts).toEqual({ examples: 2, sessions: 1 });
  expect(raises!.examples.find(({ spotId }) => spotId === 'a')).toEqual({
    spotId: 'a',
    street: 'flop',
    severity: 10,
    lossBb: 0.5,
    actual: 'call',
    solverAction: 'all_in',
    heroCards: 'AhKd',
    board: 'Ks7d2c',
    given: expect.objectContaining({ selectedAction: 'call', selectedSizeBB: null, resultBanner: 'Not Optimal' }),
  });
});

test('hands of several days are one session when they were studied as one', () => {
  state.exec("INSERT INTO sessions (id, user_id, file) VALUES (7, 'anna', '{}')");
  for (const handid of [1, 2, 3]) {
    const { id } = play(handid, [TURN_FOLD], { daysAgo: handid });
    // Hands 2 and 3 share session 7. Hand 1 has none and counts by its day, so there are two.
    if (handid > 1) state.prepare('UPDATE hands SET session_id = 7 WHERE id = ?').run(id);
  }
  expect(found().patterns[0]!.counts.sessions).toBe(2);
});

test('an evening that ends after midnight is one day of play', () => {
  // Eleven at night on the 23rd and one in the morning of the 24th are both the 23rd. Split at
  // midnight they would be two days, and the habit chronic.
  play(1, [TURN_FOLD], { daysAgo: 1, hour: 23 });
  play(2, [TURN_FOLD], { hour: 1 });
  expect(found().patterns[0]!.health).toMatchObject({ state: 'occasional', recentSessionHits: 1 });
});

// The two days with the mistake are the oldest. Nine newer days leave one of them among the last
// ten, ten leave none, and from thirty on the pattern is dormant.
test.each([
  [0, 'chronic', 2],
  [9, 'occasional', 1],
  [10, 'faded', 0],
  [29, 'faded', 0],
  [30, 'dormant', 0],
])('after %i days of play without it a pattern is %s', (days, health, hits) => {
  for (const daysAgo of [0, 1]) play(daysAgo, [TURN_FOLD], { daysAgo: 100 + daysAgo });
  // Days without a hand don't count.
  for (let day = 1; day <= days; day += 1) play(100 + day, [], { daysAgo: 2 * day });
  expect(found().patterns[0]!.health).toMatchObject({
    state: health,
    recentSessionHits: hits,
    sessionsSince: days,
  });
});
