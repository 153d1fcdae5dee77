/*
 * Answers the requests of the drill trainer: it deals a spot, grades the answer, and reports
 * totals, history, ranges and coach reads. A dealt spot is registered under its player before it
 * is sent, and both hydrate and submit find it again by player and id. The stored answers are then
 * the one source for the concept totals, the day's history and the calendar, which differ only in
 * the period they ask for. Handlers give back either plain data or a refusal made by refuse.
 */
import type { DrillAnswerSubmission, PositionPair } from '../../bridge/service';
import { CONCEPT_SPOTS } from '../../drills/conceptSpots';
import { DRILL_CONCEPTS } from '../../drills/concepts';
import { SPOT_IN_WORK } from '../../drills/drillSpot';
import { JAM_STACKS_BB } from '../../drills/preflopSpots';
import { type Endpoints, forUser, refuse } from '../ground/http';
import { attemptOf } from './attempts';
import type { Boards } from './boards';
import { conceptTotals, dayAfter, dayOf, periodOf, readDate, timeZoneOr, totalsOf } from './calendar';
import type { openCoachReads } from './coachReads';
import type { DrillStorage } from './drillStorage';
import type { Jams } from './jams';
import type { createNextSpots } from './nextSpots';
import { preflopRange } from './preflopRange';
import type { Spots } from './spots';
import { DRILL_PLACES, type DrillPlace, readWish } from './wishes';

type Parts = {
  storage: DrillStorage;
  spots: Spots;
  nextSpot: ReturnType<typeof createNextSpots>;
  boards: Boards;
  jams: Jams;
  reads: ReturnType<typeof openCoachReads>;
  /** Somebody is about to drill. */
  prepare: () => void;
};

/**
 * Also the reply for a spot that belongs to another player, so nobody learns from it whether an id
 * exists.
 */
const NO_SPOT = refuse(404, 'There is no such spot');
const NONE_LEFT = refuse(404, 'No spot is left that fits your choice');
const STILL_IN_WORK = refuse(503, 'Your next spot is still being worked out', SPOT_IN_WORK);
const MOST_ATTEMPTS = 200;

export const drillEndpoints = ({ storage, spots, nextSpot, boards, jams, reads, prepare }: Parts): Endpoints => ({
  'GET /v1/drill/next': forUser(async ({ user, query }) => {
    const dealt = await nextSpot(user.id, readWish(query));
    if (!dealt) return NONE_LEFT;
    // Both special outcomes must be gone before the next line reads dealt.spot: null means that
    // nothing fits, SPOT_IN_WORK that asking again will help. The 503 carries SPOT_IN_WORK as
    // well, which sets this wait apart from the other refusals here.
    if (dealt === SPOT_IN_WORK) return STILL_IN_WORK;
    // Without this the player would hold a spot that hydrate and submit can't find.
    spots.add(user.id, dealt.spot, dealt.stored);
    return dealt.spot;
  }),
  'GET /v1/drill/:id/hydrate': forUser(
    async ({ user, params }) => (await spots.spotOf(user.id, params.id!)) ?? NO_SPOT,
  ),
  'POST /v1/drill/:id/submit': forUser(async ({ user, params, body }) => {
    const { selectedAction, selectedSizeBB = null, sessionId } = body as Partial<DrillAnswerSubmission>;
    // The body is only claimed to be a submission, so its fields are checked here. A missing
    // action and one of blanks alone are both refused before the spot is looked up, and nothing is
    // stored.
    if (typeof selectedAction !== 'string' || !selectedAction.trim()) return refuse(400, 'There is no answer');
    // A missing size has become null above and passes. Number.isFinite converts nothing, so the
    // text "9" is refused just like NaN.
    if (selectedSizeBB !== null && !Number.isFinite(selectedSizeBB)) return refuse(400, 'A size is a number');
    const spot = await spots.spotOf(user.id, params.id!);
    if (!spot) return NO_SPOT;
    const answer = { selectedAction, selectedSizeBB, sessionId: String(sessionId ?? '') };
    // A spot is answered once. An answer that is sent again has been lost on its way back.
    return storage.attemptAt(spot._id) ?? storage.addAttempt(user.id, attemptOf(spot, answer, Date.now()));
  }),

  'GET /v1/drill/concepts': forUser(({ user }) => {
    prepare(); // whoever reads them may soon begin
    // The end of a period is left out, so the added millisecond lets an answer count that was
    // stored at this very moment.
    const totals = new Map(
      conceptTotals(storage.resultsIn(user.id, { fromMs: 0, untilMs: Date.now() + 1 })).map(total => [
        total.concept,
        total,
      ]),
    );
    // Many places share a concept. The set keeps each id once, in the order in which the places
    // first name it.
    return [...new Set(DRILL_PLACES.map(({ concept }) => concept))].map(id => {
      const solved = CONCEPT_SPOTS.get(id);
      // Each flop leads to spots on later streets, and before the flop each seat has its own.
      const count = solved
        ? boards.ready({ ...solved, before: [] }, () => true).length
        : DRILL_PLACES.filter(({ concept }) => concept === id).length;
      // Here spots is a number and hides the Spots of the outer function. A concept without
      // answers gets zeros, but its accuracy stays undefined, because there is nothing to take a
      // share of.
      const { spots = 0, correct = 0, accuracy } = totals.get(id) ?? {};
      return { id, count, totalPlayed: spots, totalCorrect: correct, accuracy };
    });
  }),
  'GET /v1/drill/stack-depths': forUser(() => ({
    spotTrainer: { cash: [100], mtt: JAM_STACKS_BB },
    fullHand: { cash: [100] },
  })),
  'GET /v1/drill/position-pairs': forUser(() => POSITION_PAIRS),

  'GET /v1/drill/history': forUser(({ user, query }) => {
    const timeZone = timeZoneOr(query.get('tz'));
    const date = readDate(query.get('date') ?? dayOf(Date.now(), timeZone), 'day');
    if (!date) return refuse(400, 'A day is written 2026-12-24');
    const period = periodOf(date, timeZone);
    // Whatever is given becomes a whole number from 0 up: "12.9" gives 12, "-5" gives 0, and "abc"
    // gives 0 rather than the usual value, which stands in only for a missing parameter. A
    // negative limit must not get through, because SQLite reads it as no limit.
    const numberOf = (name: string, usual: number) => Math.max(0, Math.floor(Number(query.get(name) ?? usual)) || 0);
    // The totals cover the whole day, whichever page of attempts limit and offset choose.
    const { spots: totalSpots, ...totals } = totalsOf(storage.resultsIn(user.id, period));
    const limit = Math.min(MOST_ATTEMPTS, numberOf('limit', MOST_ATTEMPTS));
    return { date, totalSpots, ...totals, attempts: storage.attemptsIn(user.id, period, limit, numberOf('offset', 0)) };
  }),
  'GET /v1/drill/history/calendar': forUser(({ user, query }) => {
    const timeZone = timeZoneOr(query.get('tz'));
    const month = readDate(query.get('month') ?? dayOf(Date.now(), timeZone).slice(0, 7), 'month');
    if (!month) return refuse(400, 'A month is written 2026-12');
    const days = [];
    // Dates are compared as text: from 2026-12-01 the loop goes on while the date begins with
    // 2026-12, and 2027-01-01 ends it. So it needs no length of the month.
    for (let date = `${month}-01`; date.startsWith(month); date = dayAfter(date)) {
      // Each day gets its own period in the player's time zone, so the calendar agrees with the
      // history of that day.
      const { spots, correct, accuracy } = totalsOf(storage.resultsIn(user.id, periodOf(date, timeZone)));
      if (spots > 0) days.push({ date, spots, correct, accuracy });
    }
    return { days };
  }),

  'GET /v1/drill/preflop-range': forUser(
    async ({ query }) => (await preflopRange(query, jams)) ?? refuse(404, 'There is no chart for this'),
  ),

  'GET /v1/drill/coach-read': forUser(({ user }) => reads.reportOf(user.id)),
  'POST /v1/drill/coach-read/generate': forUser(
    ({ user }) => reads.generate(user.id) ?? refuse(403, 'There are too few new spots for a read'),
  ),
});

/**
 * Built once, when the module loads. It may stand below the handler that names it, since that one
 * reads it only when a request comes.
 */
const POSITION_PAIRS = {
  spotTrainer: pairsOf(DRILL_PLACES),
  fullHand: pairsOf(DRILL_PLACES.filter(({ concept }) => DRILL_CONCEPTS.get(concept)!.fullHandReady)),
};

function pairsOf(places: readonly DrillPlace[]): Record<string, PositionPair[]> {
  const pairs: Record<string, PositionPair[]> = {};
  for (const { concept, hero, villain, stackBb, gameType } of places) {
    pairs[concept] ??= [];
    pairs[concept].push([hero, villain, stackBb, gameType]);
  }
  return pairs;
}
