import type { EventLog } from './service';

/** A subscribed channel of the realtime client. Every event for its handlers goes through `emit`. */
export type EventChannel = {
  name: string;
  emit: (event: string, data?: unknown, metadata?: never) => unknown;
};

/** Nothing was ever heard of the request, or nothing for a long time. */
export type StallReason = 'never_started' | 'stale';

type Options = {
  channel: EventChannel;
  /** Whether somebody still listens to this very channel. */
  isActive: () => boolean;
  /** Reads what was told from a place of the log on. */
  readLog: (from: number) => Promise<EventLog | null | undefined>;
  onStalled?: (reason: StallReason) => void;
  now?: () => number;
  setTimer?: (work: () => void, delayMs: number) => unknown;
  clearTimer?: (timer: never) => void;
};

/** The log is read only after this long without a live event. */
const QUIET_MS = 10_000;
const CATCH_UP_POLL_MS = 4_000;
const IDLE_POLL_MS = 15_000;
const NEVER_STARTED_MS = 60_000;
const STALE_MS = 6 * 60_000;
const GIVE_UP_MS = 30 * 60_000;

/** The realtime client's own events tell nothing about the analysis. */
const CLIENT_EVENT = /^pusher(_internal)?:/;

/**
 * Realtime events get lost or come twice. This brings a channel those that it missed, out of the service's log and through
 * the channel's own handlers, and drops the ones that it has had. Start it before the first event can come.
 */
export function startEventReplay({
  channel,
  isActive,
  readLog,
  onStalled,
  now = Date.now,
  setTimer = setTimeout,
  clearTimer = clearTimeout,
}: Options) {
  const startedAtMs = now();
  const seen = new Set<unknown>();
  let lastEventAtMs = startedAtMs;
  let lastLiveAtMs = startedAtMs;
  let hasHeard = false;
  let hasHeardLive = false;
  let isReplaying = false;
  let isStopped = false;
  let place = 0;
  let timer: unknown;

  const isAlive = () => !isStopped && isActive() && now() - startedAtMs < GIVE_UP_MS;

  const deliver = channel.emit.bind(channel);
  channel.emit = (event, data, metadata) => {
    const id = idOf(data);
    if (id && seen.has(id)) return channel;
    if (id) seen.add(id);
    if (!CLIENT_EVENT.test(event)) {
      lastEventAtMs = now();
      hasHeard = true;
      if (!isReplaying) {
        lastLiveAtMs = now();
        hasHeardLive = true;
      }
    }
    return deliver(event, data, metadata);
  };

  function schedule(delayMs: number) {
    if (isAlive()) timer = setTimer(() => void poll(), Math.max(0, delayMs));
  }

  async function poll() {
    if (!isAlive()) return;
    const quietMs = now() - lastLiveAtMs;
    if (quietMs < QUIET_MS) return schedule(QUIET_MS - quietMs);

    const log = await readLog(place).catch(() => null); // the next look asks for the same again
    if (!isAlive()) return;
    const replayed = log?.found ? replay(log) : 0;
    if (replayed > 0) {
      console.info(`[analysis-fallback] ${channel.name} replayed ${replayed} event(s) Pusher did not deliver`);
    }
    if (!isAlive()) return; // the last of them may have been what everybody waited for

    if (!hasHeard && !log?.found && now() - startedAtMs >= NEVER_STARTED_MS) return stall('never_started');
    const idleMs = log?.found ? (log.idleMs ?? 0) : Infinity;
    if (now() - lastEventAtMs >= STALE_MS && idleMs >= STALE_MS) return stall('stale');
    schedule(replayed > 0 || !hasHeardLive ? CATCH_UP_POLL_MS : IDLE_POLL_MS);
  }

  /** In one go, so that no live event comes between them. Answers how many were missing. */
  function replay({ events, next }: EventLog): number {
    place = next ?? place;
    let missing = 0;
    isReplaying = true;
    for (const { event, data } of events) {
      if (!isAlive()) break;
      if (!seen.has(idOf(data))) missing += 1;
      try {
        channel.emit(event, data);
      } catch (error) {
        console.error(`[analysis-fallback] ${channel.name} could not take ${event}:`, error);
      }
    }
    isReplaying = false;
    return missing;
  }

  function stall(reason: StallReason) {
    isStopped = true;
    onStalled?.(reason);
  }

  schedule(QUIET_MS);
  return {
    stop() {
      isStopped = true;
      clearTimer(timer as never);
    },
  };
}

/** The service numbers its events, live and in the log alike. */
const idOf = (data: unknown) => (data as { _eid?: unknown } | null | undefined)?._eid;
