/*
 * Measures how long the event loop is busy for each event of a study, with a made-up bridge in
 * place of the real one. `eventMs` builds the hands, follows the session until all are read, and
 * then sends three kinds of events, one kind after the other. The run with ten hands gives the
 * floor for the run with `HANDS`. The page's modules are imported only after the loader hook is
 * registered, as they bring style sheets that Node cannot load.
 */
import { register } from 'node:module';
import { performance } from 'node:perf_hooks';
import type { ListedHandRow } from '../../../bridge/rows';
import { reportBench } from '../../../testing/benchmark';
import { givePageBridge } from '../../../testing/pageBridge';

/** What an event of the study costs the page in a session of 20,000 hands, 2,000 of them analysed, beside one of ten hands. */
const HANDS = 20_000;
/**
 * With the pause below, each measurement lasts at least 100 × 10 ms, one second. That leaves room
 * for several of the 250 ms pauses with which studied hands are taken over.
 */
const EVENTS = 100;
const PAUSE_MS = 10;

// Components lie on the way, and bring their styles.
const withoutStyles = `export const load = (url, context, next) =>
  url.endsWith('.css') ? { format: 'module', source: '', shortCircuit: true } : next(url, context)`;
register(`data:text/javascript,${encodeURIComponent(withoutStyles)}`);
const { followSession } = await import('../followSession');
const { handFilterTabs, listedHands } = await import('../handList/handList.view');
const { openSession } = await import('../openSession');

const study = JSON.stringify({ pipeline: 'study-v3', studySummary: { score: 50 }, inaccuracies: [] });
const mistakes = JSON.stringify([{ street: 'RIVER', playedActionId: 'F', bestActionId: 'C', evLoss: 3, severity: 40 }]);
const stored = { headline: 'The fold on the river cost 3bb', hand_score: 50, mistakes, study };
const analysis = JSON.stringify(stored);

// Writing logs would otherwise count as busy time.
for (const name of ['debug', 'info'] as const) console[name] = () => {};
const floor = await eventMs(10);
const cost = await eventMs(HANDS);
for (const type of Object.keys(cost) as (keyof typeof cost)[]) {
  reportBench(`event "${type}" of a study`, {
    value: cost[type],
    floor: floor[type],
    unit: 'ms',
    floorName: 'ten hands',
  });
}

/**
 * Each tenth hand is analysed: 2,000 of 20,000, but of ten only hand 0.
 */
async function eventMs(count: number) {
  const hands = Array.from({ length: count }, (_, id) => ({
    id,
    remote_id: `h${id}`,
    index_in_session: id,
    hero_cards: 'AhKd',
    hero_position: 'BU',
    is_vpip: 1,
    total_pot_bb: 10,
    analysis_status: id % 10 === 0 ? 'complete' : 'pending',
    analysis: id % 10 === 0 ? analysis : null,
  })) as ListedHandRow[];
  const { send } = givePageBridge({
    analysis: {
      getServerSession: async () => ({ session: null, grown: false, isReachable: true }),
      getAnalysis: async () => ({ success: true, analysis: null }),
    },
    db: {
      getSession: async () => ({ id: 1, hand_count: count, remote_id: null }) as never,
      getListedHands: async ({ offset = 0, limit = count } = {}) => hands.slice(offset, offset + limit),
      getHandResults: async () => [],
      setPreference: async () => ({ success: true }),
    },
  });
  const stop = followSession({ kind: 'session', id: 1 });
  // Waits until the reading is over, so that it does not count towards the first measurement.
  while (!openSession.getState().hasAllHands) await new Promise(resolve => setTimeout(resolve, 5));

  const origin = { localSessionId: 1, containerKind: 'session', remoteSessionId: null };
  const tell = (type: string, data: object) => send('analysis:studyEvent', { ...origin, type, data } as never);
  // Picks analysed hands only. In the large session event 7 means `h70`, while among ten hands
  // each event means `h0`.
  const handAt = (event: number) => `h${(event * 10) % count}`;
  // Gives the study some scored hands before anything is measured: 200 in the large session, one
  // in the small.
  for (let event = 0; event < Math.min(200, count / 10); event++)
    tell('hand', { handId: handAt(event), phase: 'scored', status: 'ready' });
  /** All that the page does meanwhile, as long as they keep coming. */
  const measure = async (act: (event: number) => void) => {
    const before = performance.eventLoopUtilization();
    for (let event = 0; event < EVENTS; event++) {
      act(event);
      await new Promise(resolve => setTimeout(resolve, PAUSE_MS));
    }
    // Given the earlier reading, this answers with the difference since then. The pauses between
    // events are idle and do not count as active.
    return performance.eventLoopUtilization(before).active / EVENTS;
  };
  let listed: unknown;
  const result = {
    step: await measure(event => tell('step', { handId: handAt(event), step: 'library', result: 'exact' })),
    hand: await measure(event => tell('hand', { handId: handAt(event), phase: 'narrating', status: 'ready' })),
    /** With the list beside it, which sorts its hands anew. */
    synced: await measure(event => {
      const localHandId = (event * 10) % count;
      const hand = { ...origin, localHandId, remoteHandId: `h${localHandId}`, analysis: stored };
      send('analysis:studyHandSynced', hand as never);
      const { hands: now } = openSession.getState();
      // Hands are taken over with pauses, so an event may find the same array as the one before.
      // The list is then not sorted again, just as a page would have no reason to.
      if (now === listed) return;
      listed = now;
      handFilterTabs(now);
      listedHands(now, 'all', 'score_asc');
    }),
  };
  stop();
  return result;
}
