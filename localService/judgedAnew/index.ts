import type { JudgedAnew } from '../../bridge/service';
import type { Channels } from '../ground/channels';
import { type Endpoints, forUser } from '../ground/http';
import { isDiskFull, type State } from '../ground/state';
import { type JudgedKind, type OldJudgement, openOldJudgements } from './oldJudgements';

/**
 * Works out what today's rules say. Answers what stores that, or null where the old judgement stands, as when its solve is gone. The
 * storing answers the ids under which the application has now an older copy.
 */
export type Judge = (id: string) => Promise<(() => string[]) | null>;
type Parts = { state: State; channels: Channels; version: number; judges: Record<JudgedKind, Judge> };

/** The start of the application has enough to do. */
const BEGINS_AFTER_MS = 5000;
/** Between two judgements, so that whoever waits for something comes first. */
const REST_MS = 100;

const channelOf = (userId: string) => `judged-anew-${userId}`;

/**
 * After an update, judges by today's rules what was judged by older ones, one after the other. It begins when the application asks what
 * has changed: until then it may send profiles again that are too old.
 */
export function startJudgingAnew({ state, channels, version, judges }: Parts) {
  const old = openOldJudgements(state);
  old.gather(version);
  let isStopped = false;
  let next: ReturnType<typeof setTimeout> | undefined;

  async function goOn() {
    try {
      const judged = old.next();
      if (!judged) return;
      await judge(judged);
      if (!isStopped) next = setTimeout(goOn, REST_MS);
    } catch (error) {
      // A full disk, for example. It must not end the service, which would begin here again at once.
      console.error('[LocalService] Old judgements stay until the next start (non-fatal):', error);
    }
  }

  async function judge(judged: OldJudgement) {
    const { kind, id } = judged;
    try {
      const store = await judges[kind](id);
      if (!isStopped) finish(judged, store);
    } catch (error) {
      if (isStopped) return; // the next start takes it again
      if (isDiskFull(error)) throw error;
      console.error(`[LocalService] The ${kind} ${id} could not be judged anew (non-fatal):`, error);
      old.remove(judged);
    }
  }

  const finish = state.transaction((judged: OldJudgement, store: Awaited<ReturnType<Judge>>) => {
    for (const id of store?.() ?? []) channels.publish(channelOf(judged.userId), judged.kind, { id });
    old.remove(judged);
  });

  const endpoints: Endpoints = {
    'GET /v1/old-profiles': forUser(({ user }) => ({ data: old.oldProfilesOf(user.id) })),
    'GET /v1/judged-anew': forUser(({ user, query }) => {
      next ??= setTimeout(goOn, BEGINS_AFTER_MS);
      const { events } = channels.readLog(channelOf(user.id), Number(query.get('from')) || 0);
      const news = events.map(({ event, data: { _eid, id } }) => ({
        place: Number(_eid),
        kind: event as JudgedAnew['kind'],
        id: String(id),
      }));
      return { data: { news, isUnderWay: old.hasAnyOf(user.id) } };
    }),
  };

  return {
    endpoints,
    stop() {
      isStopped = true;
      clearTimeout(next);
    },
  };
}
