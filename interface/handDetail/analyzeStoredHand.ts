import type { Events } from '../../bridge/events';

/** The events with which an analysis can end, and why it then came to nothing. */
const ENDS = {
  'analysis:complete': () => null,
  'analysis:error': ({ error }: { error: string }) => error,
  'analysis:notAHand': () => 'The service could not read this hand.',
  'analysis:clarificationNeeded': () => 'The service needs to know more about this hand.',
} satisfies { [Channel in keyof Events]?: (event: Events[Channel][0]) => string | null };

/** Has a stored hand analysed, and answers once the analysis is stored. */
export async function analyzeStoredHand(handId: number) {
  const { on, analysis } = window.ostelvan;
  const stops: (() => void)[] = [];
  const ended = new Promise<string | null>(resolve => {
    for (const [channel, failureOf] of Object.entries(ENDS) as [keyof typeof ENDS, (event: never) => string | null][]) {
      stops.push(on(channel, event => event.localHandId === handId && resolve(failureOf(event as never))));
    }
  });
  try {
    const started = await analysis.analyzeHand(handId);
    const failure = started.success ? await ended : started.error;
    if (failure) throw new Error(failure);
  } finally {
    for (const stop of stops) stop();
  }
}
