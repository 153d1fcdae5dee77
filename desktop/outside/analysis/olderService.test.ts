/*
 * Runs the application against a service whose files are swapped for older copies or whose ids
 * have got mixed up, and checks which stored ids still count and that no hand gets the results of
 * another. The tests share one service and one database and run in order, so each imports hands
 * under numbers of its own. A restart or a sign-in makes the application learn anew whose ids it
 * meets.
 */
import { cpSync, mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import type { CoachChatResponse } from '../../../bridge/service';
import { FOLDED_NUTS, RAISED_NUTS } from '../../../testing/quickHands';
import { openAnalysis } from '../../../testing/scriptedService';
import { shareService } from '../../../testing/sharedService';
import { type ShortHand, writeShortHand } from '../../../testing/shortHand';
import { tokensFor } from '../../../testing/signIn';

for (const method of ['log', 'info', 'warn', 'error'] as const) vi.spyOn(console, method).mockReturnValue();

const { service } = shareService();
const copies = mkdtempSync(join(tmpdir(), 'ostelvan-'));
let analysis: ReturnType<typeof openAnalysis>;
let tokens: { anna: string; bob: string };
beforeAll(async () => {
  const tokenOf = async (name: string) => (await tokensFor(service.url, name)).accessToken;
  tokens = { anna: await tokenOf('anna'), bob: await tokenOf('bob') };
  analysis = openAnalysis(service.url, { accessToken: tokens.anna });
});
afterAll(() => {
  analysis.close();
  rmSync(copies, { recursive: true });
});

/** Does something with the service's files, as a player may while the application is closed. */
async function whileClosed(act: () => void) {
  // The files are touched between stop and start, while the service doesn't use them. The
  // application restarts last, when the service can answer again.
  await service.stop();
  act();
  await service.start();
  await analysis.restart();
}
const keepCopy = (name: string) => whileClosed(() => cpSync(service.folder, join(copies, name), { recursive: true }));
const putBack = (name: string) =>
  whileClosed(() => {
    // Removed first, since copying alone would leave newer files among the old ones.
    rmSync(service.folder, { recursive: true });
    cpSync(join(copies, name), service.folder, { recursive: true });
  });

const importNight = (name: string, hand: ShortHand, number: number) =>
  analysis.importHands(writeShortHand(hand).replace('24000000001', String(number)), name);
async function study({ sessionId }: { sessionId: number }) {
  expect(await analysis.handlers['analysis:analyzeSession'](sessionId)).toMatchObject({ success: true });
  // The handler may answer before the results are stored, so wait for these.
  await vi.waitFor(() =>
    expect(analysis.db.getSession(sessionId)).toMatchObject({ analysis_complete: 1, results_due: 0 }),
  );
}
const idsOf = ({ sessionId, handIds }: ReturnType<typeof importNight>) => [
  analysis.db.getSession(sessionId)!.remote_id,
  analysis.db.getHand(handIds[0]!)!.remote_id,
];

test('an older copy of the service gives no night the results of another', async () => {
  await keepCopy('empty');
  const folded = importNight('folded.txt', FOLDED_NUTS, 1);
  await study(folded);
  const ids = idsOf(folded);
  const summary = analysis.db.getSession(folded.sessionId)!.analysis_summary;
  await keepCopy('folded');

  // This copy knows nothing of the folded night, so the raised one must not end up with ids that
  // night already has.
  await putBack('empty');
  const raised = importNight('raised.txt', RAISED_NUTS, 2);
  await study(raised);
  expect(idsOf(raised)).not.toContain(ids[0]);
  expect(idsOf(raised)).not.toContain(ids[1]);
  // Asking again about a night that this copy doesn't know must leave its results alone.
  await analysis.handlers['analysis:reconcileSession'](folded.sessionId);
  expect(analysis.db.getSession(folded.sessionId)).toMatchObject({ analysis_summary: summary, analysis_complete: 1 });
  expect(idsOf(folded)).toEqual([null, null]);

  await putBack('folded');
  // The same ids count again once the copy that gave them is back, and now the raised night has
  // none.
  expect(idsOf(folded)).toEqual(ids);
  expect(idsOf(raised)).toEqual([null, null]);
});

test('ids that an earlier version has given twice lead to their own hands and chats, whoever signs in first', async () => {
  const [own, other] = [importNight('own.txt', FOLDED_NUTS, 3), importNight('other.txt', RAISED_NUTS, 4)];
  await study(own);
  const [sessionId, handId] = idsOf(own) as [string, string];
  const ask = await service.as('anna');
  const { body } = await ask<CoachChatResponse>('POST', '/v1/coach/chat', { message: 'Why?', handId });
  const known = [sessionId, handId, body.data!.chatId!];
  const all = ({ handIds, ...night }: typeof own) => [
    ...idsOf({ handIds, ...night }),
    analysis.db.getAnalysis(handIds[0]!)!.chat_id,
  ];

  // From here both nights carry the ids that belong to the first, as if they had been given twice.
  analysis.db.insertAnalysis({ ...analysis.db.getAnalysis(own.handIds[0]!)!, hand_id: other.handIds[0]! });
  for (const night of [own, other]) {
    // `results_due` without a summary looks like a study whose results have yet to come.
    analysis.db.updateSession(night.sessionId, { remote_id: sessionId, results_due: 1, analysis_summary: null });
    analysis.db.updateHand(night.handIds[0]!, { remote_id: handId });
    analysis.db.updateAnalysis(night.handIds[0]!, { chat_id: known[2] });
  }
  // Since then the service's file has got another name.
  for (const table of ['sessions', 'hands', 'hand_analysis']) {
    // The source is a service and an account parted by a space. What stands before the space is
    // replaced, so 'abc u1' becomes 'earlier u1'.
    analysis.db
      .getDb()
      .exec(`UPDATE ${table} SET remote_source = 'earlier' || substr(remote_source, instr(remote_source, ' '))`);
  }
  // Run here directly, the migration leaves these ids without effect until they are confirmed. Its
  // path is relative, so the tests must run from the root of the repository.
  analysis.db.getDb().exec(readFileSync('desktop/database/migrations/045_confirmed_ids.sql', 'utf8'));
  expect(all(own)).toEqual([null, null, null]);

  // Bob's sign-in must neither confirm Anna's ids nor lose them, since she is to get them back.
  await analysis.signIn(tokens.bob);
  expect([all(own), all(other)]).toEqual([
    [null, null, null],
    [null, null, null],
  ]);
  await analysis.signIn(tokens.anna);
  expect([all(own), all(other)]).toEqual([known, [null, null, null]]);
  // A study that was under way arrives.
  await vi.waitFor(() => expect(analysis.db.getSession(own.sessionId)!.analysis_summary).not.toBeNull());
  expect(analysis.db.getSession(other.sessionId)!.analysis_summary).toBeNull();
});

test('a hand that the service has lost is sent again', async () => {
  const { handIds } = importNight('lost.txt', FOLDED_NUTS, 5);
  const [handId] = handIds as [number];
  // The service knows no hand 12, so the id is dropped and the text sent instead; the hand ends
  // with a new id of 16 digits.
  analysis.db.updateHand(handId, { remote_id: '12' });
  await analysis.handlers['analysis:analyzeHand'](handId);
  await vi.waitFor(() => expect(analysis.db.getHand(handId)!.analysis_status).toBe('complete'));
  expect(analysis.db.getHand(handId)!.remote_id).toMatch(/^\d{16}$/);
});
