/*
 * Plays an update on a real service: three hands are studied, the service is stopped, and its file
 * is changed to look as if older rules had judged them. After the start the judging is interrupted
 * by a kill and must finish after the next one. The analyses read before the change are the
 * measure for those at the end.
 */
import { join } from 'node:path';
import Database from 'better-sqlite3';
import { expect, test, vi } from 'vitest';
import { SERVICE_FILE } from '../../bridge/outside';
import type { HandAnalysis, JudgedAnew, LeakPatterns } from '../../bridge/service';
import { JUDGEMENT_VERSION } from '../../study/judgeMove';
import { CHECKED_ACES, FOLDED_NUTS, RAISED_NUTS } from '../../testing/quickHands';
import { shareService } from '../../testing/sharedService';
import { writeShortHand } from '../../testing/shortHand';

const { service, ask } = shareService();

const analysisOf = async (id: string) =>
  (await ask<{ data: { analysis: HandAnalysis } }>('GET', `/v1/hands/${id}`)).body.data.analysis;
/**
 * Asking for news also starts the judging, so the polls below drive the work as well as watch it.
 */
const news = async () =>
  (await ask<{ data: { news: JudgedAnew[]; isUnderWay: boolean } }>('GET', '/v1/judged-anew?from=0')).body.data;
/** Without what each study has for itself. */
const saidIn = ({ narration, ...analysis }: HandAnalysis) => ({ ...analysis, narration: narration?.status });

/** Changes the file of the service while nobody else does. */
function change(act: (file: Database.Database) => void) {
  const file = new Database(join(service.folder, SERVICE_FILE));
  act(file);
  file.close();
}

test('after an update hands have the grades of today, though the service is killed on the way, and those without a solve keep theirs', {
  timeout: 200_000,
}, async () => {
  const ids: string[] = [];
  for (const [place, hand] of [FOLDED_NUTS, RAISED_NUTS, CHECKED_ACES].entries()) {
    // Gives the hands different numbers, ending in 0, 1 and 2.
    const description = writeShortHand(hand).replace('24000000001', `2400000000${place}`);
    await ask('POST', '/v1/hands/analyze-text', { description, requestId: `r${place}`, embedFullSolver: place === 0 });
    const last = await vi.waitUntil(
      async () => {
        const { body } = await ask<{ data: { events: { data: { phase?: string; handId: string } }[] } }>(
          'GET',
          `/v1/analysis-requests/r${place}/events?from=0`,
        );
        return body.data.events.find(({ data }) => data.phase === 'narrated');
      },
      { timeout: 100_000, interval: 50 },
    );
    ids.push(last.data.handId);
  }
  const today = await Promise.all(ids.map(analysisOf));
  const [folded, , checked] = today;
  // One number for each pattern: how many examples it has. So [3] means a single mistake found in
  // three hands.
  const repeated = async () => {
    const { body } = await ask<{ data: LeakPatterns }>('GET', '/v1/leak-patterns');
    return body.data.patterns.map(({ examples }) => examples.length);
  };
  // The rest relies on this: one mistake copied to three hands must give one pattern.
  expect(folded!.mistakes).toHaveLength(1);

  await service.stop();
  // As the rules of an earlier day had judged them: each hand has the mistake of the first.
  change(file => {
    const { mistakes } = folded!;
    const old = JSON.stringify({ headline: 'Poor', mistakes, evLossVersion: JUDGEMENT_VERSION - 1, handScore: 1 });
    // The patch replaces only the named fields, so the snapshots with their solves stay.
    file.prepare('UPDATE hands SET analysis = json_patch(analysis, ?)').run(old);
    // Filled again after the patch, so that the patterns count the old mistakes too.
    file.exec('DELETE FROM graded_hands; INSERT INTO graded_hands SELECT * FROM gradings');
    file.exec('INSERT INTO mistakes SELECT * FROM graded_mistakes');
    // A version other than today's makes the next start gather everything.
    file.prepare('UPDATE service SET judgement_version = ?').run(JUDGEMENT_VERSION - 1);
    // Without its solve the third hand can't be judged anew and has to keep "Poor".
    const { solveKey } = checked!.snapshots.at(-1)!.solverRef!;
    file.prepare("UPDATE solves SET status = 'failed', artifact = NULL WHERE key = ?").run(solveKey);
  });
  await service.start();
  // Nobody has asked for news since the start, so all three hands still have the old mistake.
  expect(await repeated()).toEqual([3]);
  // Polls every 5 ms to notice the first news within the 100 ms pause, so that the kill comes
  // while a hand is left.
  await vi.waitUntil(async () => (await news()).news.length === 1, { timeout: 60_000, interval: 5 });
  await service.killAndStartAgain();
  expect((await news()).isUnderWay).toBe(true);
  await vi.waitUntil(async () => !(await news()).isUnderWay, { timeout: 60_000, interval: 50 });

  const [first, second, gone] = await Promise.all(ids.map(analysisOf));
  expect(saidIn(first!)).toEqual(saidIn(folded!));
  expect(saidIn(second!)).toEqual(saidIn(today[1]!));
  expect(gone).toMatchObject({ headline: 'Poor', evLossVersion: JUDGEMENT_VERSION - 1 });
  // The newest hand comes first but keeps its judgement and makes no news. The second was
  // announced before the kill, the first after it.
  expect((await news()).news.map(({ id }) => id)).toEqual([ids[1], ids[0]]);
  // The first hand has the mistake by today's rules, the third by its old judgement; the second
  // has lost it.
  expect(await repeated()).toEqual([2]);
});
