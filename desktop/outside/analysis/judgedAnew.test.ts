/*
 * Plays a service that has judged hands anew, and checks what the application stores, announces
 * and asks for across restarts. Each test imports hands, sets their ids of the service directly,
 * scripts the answers and starts the analysis; a scripted 503 cuts a round short, and a restart
 * goes on from there. The first test is about taking over news from the stored place, the second
 * about old profiles going out before that news is asked for.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { VillainProfiles } from '../../../bridge/service';
import { openAnalysis, Refused, startScriptedService } from '../../../testing/scriptedService';
import { writeShortHand } from '../../../testing/shortHand';
import { toAnalysisRow } from './analysisRow';

for (const method of ['log', 'info', 'warn', 'error'] as const) vi.spyOn(console, method).mockReturnValue();

let service: Awaited<ReturnType<typeof startScriptedService>>;
let analysis: ReturnType<typeof openAnalysis>;
const PROFILES = { UTG: { name: 'UTG', hints: [] } } as unknown as VillainProfiles;
const buildVillainProfiles = vi.fn(async () => PROFILES);
beforeEach(async () => {
  service = await startScriptedService();
  analysis = openAnalysis(service.url, { buildVillainProfiles });
});
afterEach(() => {
  analysis.close();
  service.stop();
});

/**
 * The number becomes the hand's id in its text, which later has to agree with `handid` in the
 * service's answer.
 */
const handText = (number: number) =>
  writeShortHand({ hero: 'BB', cards: 'AhKd', preflop: 'UTG r2.5, BB c' }).replace('24000000001', String(number));
const OLD = {
  headline: 'The check cost 3bb',
  mistakes: [{ street: 'RIVER' }],
  // Figures that the new analysis lacks.
  snapshots: [{ streetComment: 'A mistake.', solver: { comboStrategy: { recommendedAction: 'Bet' } } }],
};
const NEW = { headline: 'You played this one like the solver', mistakes: [], snapshots: [{ streetComment: 'Right.' }] };
const answer = (...news: object[]) => ({ data: { news, isUnderWay: false } });

test('what the service has judged anew is taken over once, though we are ended in the middle', async () => {
  const { sessionId, handIds } = analysis.importHands([11, 12, 13].map(handText).join('\n\n\n'));
  analysis.db.updateSession(sessionId, { remote_id: '5', analysis_summary: '{"summary":"Poor"}' });
  // The three hands get the ids 30, 31 and 32 at the service, and an old analysis each.
  for (const [place, id] of handIds.entries()) {
    analysis.db.updateHand(id, { remote_id: `3${place}` });
    analysis.db.insertAnalysis({ ...toAnalysisRow(id, OLD as never, 'one_off', ''), hand_id: id });
  }
  const serverHand = (handid: string) => ({
    data: { _id: '', header: { room: 'pokerstars', gametype: 'cashgame', handid }, analysis: NEW },
  });
  // Places run from 7 to 11. No hand here has the id 99, so its news is passed over without a
  // request for it.
  const news = ['hand 99', 'hand 30', 'hand 31', 'hand 32', 'review 5'].map((name, place) => {
    const [kind, id] = name.split(' ');
    return { place: place + 7, kind, id };
  });
  const failure = new Refused(503, {});
  service.says({
    'GET /v1/judged-anew?from=0': answer(...news),
    'GET /v1/hands/30': serverHand('11'),
    'GET /v1/hands/31': failure,
  });
  const headlines = () => handIds.map(id => analysis.db.getAnalysis(id)!.headline);
  await analysis.start();
  // Hand 31 fails at place 9, after hand 30 at place 8 was stored, so 9 is the place to ask from
  // next.
  await vi.waitFor(() => expect(service.bodiesOf('GET /v1/hands/31')).toHaveLength(1));
  expect(headlines()).toEqual([NEW.headline, OLD.headline, OLD.headline]);
  // The new analysis replaces the old one whole, solver figures included, while its source is
  // kept.
  expect(analysis.db.getAnalysis(handIds[0]!)).toMatchObject({
    mistakes: '[]',
    snapshots: JSON.stringify(NEW.snapshots),
    analysis_source: 'one_off',
  });

  service.says({
    'GET /v1/judged-anew?from=9': answer(...news.slice(2)),
    'GET /v1/judged-anew?from=12': answer(),
    'GET /v1/hands/31': serverHand('12'),
    'GET /v1/hands/32': serverHand('77'), // another hand than ours
    'GET /v1/sessions/5': {
      status: 'success',
      fileUpload: { analysis: { summary: 'Solid' }, milestones: [{ handId: '31', title: 'A win' }] },
    },
  });
  await analysis.restart();
  // Milestones are stored after the hands and the summary, so those can be checked once they are
  // there. Hand 31 is the second of the session, hence index 1.
  await vi.waitFor(() => expect(analysis.db.getSession(sessionId)!.milestones).toContain('"handIndex":1'));
  expect(headlines()).toEqual([NEW.headline, NEW.headline, OLD.headline]);
  expect(analysis.db.getSession(sessionId)!.analysis_summary).toBe('{"summary":"Solid"}');
  expect(service.bodiesOf('GET /v1/hands/30')).toHaveLength(1);
  // The third hand isn't announced: its answer carries handid 77 instead of 13.
  const told = analysis.sent.map(([channel, payload]) => [channel, payload.localHandId ?? payload.id]);
  expect(told).toEqual([
    ['analysis:complete', handIds[0]],
    ['analysis:complete', handIds[1]],
    ['sessions:analysis-changed', sessionId],
  ]);

  // The review stood at place 11, so the next start asks from 12 and takes nothing twice.
  await analysis.restart();
  await vi.waitFor(() => expect(service.bodiesOf('GET /v1/judged-anew?from=12')).toHaveLength(1));
});

test('before the service judges anew, it gets the profiles again that are too old, though it fails on the way', async () => {
  const { sessionId, handIds } = analysis.importHands([11, 12].map(handText).join('\n\n\n'));
  analysis.db.updateSession(sessionId, { remote_id: '5' });
  analysis.db.updateHand(handIds[1]!, { remote_id: '31' });
  const sent = () => ['sessions/5', 'hands/31'].map(path => service.bodiesOf(`PATCH /v1/${path}`));
  // Session 99 has no counterpart here and leads to no PATCH.
  const old = ['session 99', 'session 5', 'hand 31'].map(name => {
    const [kind, id] = name.split(' ');
    return { kind, id };
  });
  let sentBefore: unknown;
  service.says({
    'GET /v1/old-profiles': { data: old },
    'PATCH /v1/sessions/5': {},
    'PATCH /v1/hands/31': new Refused(503, {}),
    'GET /v1/judged-anew?from=0': () => {
      sentBefore = sent();
      return answer();
    },
  });
  await analysis.start();
  // The 503 for the hand ends the round before the news is asked for.
  expect(sentBefore).toBeUndefined();
  service.says({ 'GET /v1/old-profiles': { data: old.slice(2) }, 'PATCH /v1/hands/31': {} });
  await analysis.restart();
  const body = { villainProfiles: PROFILES };
  // The session got its profiles in the first round, the hand in both: once refused, once
  // accepted.
  await vi.waitFor(() => expect(sentBefore).toEqual([[body], [body, body]]));
  expect(buildVillainProfiles.mock.calls).toEqual([
    [['UTG'], { UTG: 'UTG' }, null, { sessionIds: [sessionId] }],
    ...[1, 2].map(() => [['UTG'], { UTG: 'UTG' }, null, { sessionIds: [sessionId], beforeHandId: handIds[1] }]),
  ]);
});
