import type { LiveStudyRow } from '../replay';

type StudiedRows = {
  live: Record<string, LiveStudyRow>;
  polled: readonly LiveStudyRow[];
  /** The whole study has ended. */
  done: boolean;
};
export type SyncKey = { key: string; handId: string };

/** After each of these stages the service has something new about a hand: first which of ours it is, at last its comments. */
export function studySyncKeys({ live, polled, done }: StudiedRows): SyncKey[] {
  const keys = new Map<string, string>();
  for (const { handId, status, phase, narration } of [...Object.values(live), ...polled]) {
    if (!handId) continue;
    const stages = [
      status === 'running' && 'begun',
      narration === 'ready' && 'narrated',
      status === 'ready' && (phase ?? 'prepared'),
      status === 'unsupported' && 'refused',
    ];
    for (const stage of stages) if (stage) keys.set(`${handId}:${stage}`, handId);
    if (done && (status === 'ready' || narration === 'ready')) keys.set(`${handId}:final`, handId);
  }
  // What was graded while nobody here listened, the main process hasn't heard of either.
  for (const { handId, status, phase = 'prepared' } of polled) {
    if (status === 'ready' && phase !== 'prepared' && !live[handId]) keys.set(`${handId}:missed`, handId);
  }
  return Array.from(keys, ([key, handId]) => ({ key, handId }));
}

/**
 * The keys that nobody has taken yet. Some never have to be, and count as `handled` from then on: graded and narrated hands are
 * stored by the main process, and what is complete has nothing to come.
 */
export function pendingSyncKeys(
  keys: readonly SyncKey[],
  handled: Set<string>,
  { isComplete }: { isComplete: (handId: string) => boolean },
): SyncKey[] {
  for (const { key } of keys) if (/:(scored|narrated)$/.test(key)) handled.add(key);
  return keys.filter(({ key, handId }) => {
    if (handled.has(key)) return false;
    const isFinal = key.endsWith(':final');
    const isNeedless =
      (isFinal && handled.has(`${handId}:scored`)) ||
      ((isFinal || /:(refused|missed)$/.test(key)) && isComplete(handId));
    if (isNeedless) handled.add(key);
    return !isNeedless;
  });
}
