import Database from 'better-sqlite3';
import { expect, test } from 'vitest';
import { failedAnalysis } from '../../study/handAnalysis';
import type { Misstep } from '../../study/studyRecords';
import { readShortHand } from '../../testing/shortHand';
import { openHandStorage } from '../hands/handStorage';
import { updateTables } from '../tables/updateTables';
import { type HandResult, openDrillPlayStorage } from './drillPlayStorage';
import { startHandStudies } from './handStudies';

test('a drilled hand that is judged anew has its new grades in the report, which is summed up again', () => {
  const state = new Database(':memory:');
  updateTables(state);
  state.exec("INSERT INTO users VALUES ('anna', 'Anna', '')");
  const [hands, storage] = [openHandStorage(state), openDrillPlayStorage(state)];
  const session = storage.addSession('anna', {});
  const record = readShortHand({ hero: 'BTN', cards: 'AhKh', preflop: 'BTN r2.5, BB f' });
  const [drilled, own] = [hands.reserveId('anna'), hands.addHand('anna', record)];
  hands.addPlayed('anna', drilled, record);
  storage.addHand(drilled, session.id, {} as never);
  const result = { headline: 'Poor', mistakeCount: 2, lossBb: 9, completedAt: 7, evDeltaBB: 3 } as HandResult;
  storage.storeHand({ id: drilled, sessionId: session.id, status: 'studied', hand: {} as never, result });
  storage.storeSummary(session.id, { status: 'ready' });
  const mistakes = [{ evLoss: 4 }] as Misstep[];
  for (const id of [drilled, own])
    hands.storeAnalysis(id, { ...failedAnalysis(record, ''), headline: 'Fair', mistakes });

  const studies = startHandStudies({ storage, hands } as unknown as Parameters<typeof startHandStudies>[0]);
  for (const id of [own, drilled]) studies.takeGrades(id);
  const renewed = { headline: 'Fair', mistakeCount: 1, lossBb: 4, completedAt: 7, evDeltaBB: 3 };
  expect(storage.hand(drilled)).toMatchObject({ status: 'studied', result: renewed });
  expect(storage.session(session.id)!.summary).toBeNull();
});
