/*
 * Tries the drills through the endpoints of a running service: dealing, answering, history,
 * ranges, the coach's chat and his reads. The tests share one service and one player, so what an
 * earlier test answers still counts in a later one, and their order matters. Most of them get a
 * spot with next, send an answer, and compare the reply with what the grading code or another
 * endpoint says of the same spot.
 */
import { expect, test, vi } from 'vitest';
import type { CoachReadReport, DrillAttempt, DrillDay, DrillSpot, PlayerRange, Refusal } from '../../bridge/service';
import { solverChoiceOf } from '../../drills/grading';
import { gradeSpotAnswer } from '../../drills/verdict';
import { shareService } from '../../testing/sharedService';
import { askCoach } from '../../testing/tellHands';

const { service, ask } = shareService();

/**
 * Asks again as long as the service replies 503, since a spot may first have to be solved. Any
 * other status ends the wait, and its body is returned even if it is a refusal.
 */
const next = (query: string) =>
  vi.waitUntil(
    async () => {
      const { status, body } = await ask<DrillSpot>('GET', `/v1/drill/next?${query}`);
      return status !== 503 && body; // until then it is in work
    },
    { timeout: 100_000 },
  );
const answer = (spot: DrillSpot, selectedAction: string, selectedSizeBB: number | null = null) =>
  ask<DrillAttempt>('POST', `/v1/drill/${spot._id}/submit`, { selectedAction, selectedSizeBB, sessionId: 'night' });

test('an answer is graded as on the page, stands under its day, and keeps its spot over a restart', async () => {
  const spot = await next('concept=3bp-ip-aggressor');
  // The number in the action is ten times the size in big blinds: "Bet 90" goes with 9, as "Raise
  // 900" goes with 90 further down.
  const { body: attempt } = await answer(spot, 'Bet 90', 9);
  const { result, sizingResult } = gradeSpotAnswer(spot, 'Bet 90', 9);
  expect(attempt).toMatchObject({
    spotId: spot._id,
    result,
    sizingResult,
    selectedActionType: 'bet',
    selectedSizeCategory: 'medium',
    optimalAction: solverChoiceOf(spot)!.action,
  });
  // An answer that is sent again is the same one.
  expect((await answer(spot, 'Check')).body).toEqual(attempt);

  // After a kill nothing is left in memory, so the spot below can only come from what was stored.
  await service.killAndStartAgain();
  expect((await ask('GET', `/v1/drill/${spot._id}/hydrate`)).body).toEqual(spot);
  // These zones are 25 hours apart, so one moment has a different date in each: 10:30 UTC on 1 May
  // is 00:30 on 2 May in the first and 23:30 on 30 April in the second. A day cut by UTC would
  // fail in one of them at least at some hours.
  for (const tz of ['Pacific/Kiritimati', 'Pacific/Pago_Pago']) {
    // The Swedish format writes a date as 2026-12-24, the form that the endpoint reads.
    const date = new Intl.DateTimeFormat('sv', { timeZone: tz }).format(attempt.createdAt);
    const { body } = await ask<DrillDay>('GET', `/v1/drill/history?date=${date}&tz=${tz}&limit=200&offset=0`);
    // Exactly one, because this is the first answer that the shared player gives.
    expect([body.totalSpots, body.attempts]).toEqual([1, [attempt]]);
    const calendar = await ask('GET', `/v1/drill/history/calendar?month=${date.slice(0, 7)}&tz=${tz}`);
    expect(calendar.body.days).toMatchObject([{ date, spots: 1, accuracy: body.accuracy }]);
  }
});

test('later streets are solved on the way, and the coach reads their solve', { timeout: 200_000 }, async () => {
  const spot = await next('concept=facing-river-bet');
  expect([spot.street, spot.board!.length, spot.actionHistory!.length]).toEqual(['RIVER', 5, 8]);
  expect(spot.solverTags).not.toEqual([]);
  const told = await askCoach(ask, { drillSpotId: spot._id, message: 'How often do I call?' });
  // toSorted leaves the spot's own list as it is. The first entry is the action that the solver
  // takes most often.
  const [most] = spot.comboStrategy!.topActions!.toSorted((a, b) => b.freq! - a.freq!);
  expect(told).toContain('*River');
  // Only the first word of the action is matched, with room for an ending and a size. A "call" of
  // 61.6 thus accepts "The solver: calls 62%".
  expect(told).toMatch(
    new RegExp(`The solver: ${most!.action.split(' ')[0]}\\S* (?:[\\d.]+bb )?${Math.round(most!.freq!)}%`),
  );
});

test('a hand that a question names costs neither this answer nor the next', async () => {
  const drillSpotId = (await next('concept=facing-cbet'))._id;
  for (const message of ['Does he bet with KQ?', 'And with queens?', 'What is my equity against AK?']) {
    expect(await askCoach(ask, { drillSpotId, message }), message).toBeTruthy();
  }
});

test('a spot is for its own player, and a bad answer is refused', async () => {
  const spot = await next('concept=preflop-rfi-open');
  const askAsBob = await service.as('bob');
  expect((await askAsBob('GET', `/v1/drill/${spot._id}/hydrate`)).status).toBe(404);
  expect((await askAsBob('POST', '/v1/coach/chat', { drillSpotId: spot._id, message: 'Hello' })).status).toBe(404);
  // The refused answer is not stored. Otherwise the total of 31 in the coach's test would be off.
  expect((await answer(spot, '')).status).toBe(400);
  expect((await ask<Refusal>('GET', '/v1/drill/next?concept=cbet-ip&heroPos=UTG')).body.message).toMatch(
    /No spot is left/,
  );
});

test('ranges come from the charts, or from the solved game of short stacks', async () => {
  const rangeOf = (query: string) => ask<PlayerRange>('GET', `/v1/drill/preflop-range?${query}`);
  // Ten big blinds in a tournament lead to the solved jam-or-fold game, while the request for 100
  // below is answered by the charts.
  const jams = (await rangeOf('scenario=SHOVE&gameType=mtt&stackBB=10&position=SB&players=8')).body.rangeObject;
  // Hands that are hardly ever played are left out of a range, so 72o may be missing instead of 0.
  expect([jams.AA, jams['72o'] ?? 0]).toEqual([1, 0]);
  expect((await rangeOf('scenario=RFI&position=HJ&stackBB=100')).body).toMatchObject({ position: 'HJ', matched: true });
  expect((await rangeOf('scenario=RFI&position=BB')).status).toBe(404);
});

test('the coach reads thirty new spots of three concepts', async () => {
  // Only the answer of the first test is stored so far, too few for a read.
  expect((await ask('POST', '/v1/drill/coach-read/generate')).status).toBe(403);
  for (let i = 0; i < 30; i++) {
    // One after the other, as each request deals on from the last. Folding everything gives the
    // coach a habit to find, which the title below names.
    await answer(await next('concepts=preflop-rfi-open,preflop-3bet-vs-open,preflop-4bet-vs-3bet'), 'Fold');
  }
  const { body } = await ask<CoachReadReport>('POST', '/v1/drill/coach-read/generate');
  // The 30 answers given here and the one from the first test.
  expect(body.current).toMatchObject({ version: 1, spotsTotal: 31 });
  expect(body.current!.narrative.insights.map(({ title }) => title)).toContain('You give up too soon');
  // The answers that went into the read are used up, so the count to the next one starts from 0.
  expect(body.unlockState).toMatchObject({ eligible: false, spotsCurrent: 0, spotsNeeded: 30 });
});

test.each(['preflop-rfi-open', 'cbet-ip'])(
  'the coach knows what was answered, and what the player has read of it: %s',
  async concept => {
    const spot = await next(`concept=${concept}`);
    const drillSpotId = spot._id;
    // Before the answer the coach must not speak of one. "Your" begins the line that he adds
    // afterwards.
    expect(await askCoach(ask, { drillSpotId, message: 'What should I do?' })).not.toContain('Your');
    const isPreflop = spot.street === 'PREFLOP';
    // The reply must quote the verdict that was stored, whatever it is, so the test takes banner
    // and subtext from the response and expects no fixed result.
    const { body } = isPreflop ? await answer(spot, 'Raise 900', 90) : await answer(spot, 'Check');
    const reply = await askCoach(ask, { drillSpotId, message: 'What did I do wrong?' });
    expect(reply).toContain(`**Your ${isPreflop ? 'raise to 90bb' : 'check'}: ${body.resultBanner}`);
    expect(reply).toContain(body.resultSubtext);
  },
);
