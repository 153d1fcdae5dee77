import { useAuth } from '../../account/authStore';
import { useLoaded } from '../../kit/latest';
import { apiClient } from '../../service';
import type { DealtLists } from './drillFilters';

/** Read once for as long as the page lives. After a failure the next who asks reads anew. */
function once<Value>(read: () => Promise<{ data: Value }>) {
  let reading: Promise<Value> | null = null;
  return () => {
    reading ??= read().then(
      ({ data }) => data,
      error => {
        reading = null;
        throw error;
      },
    );
    return reading;
  };
}

const readDepths = once(() => apiClient.get('/v1/drill/stack-depths'));
const readPairs = once(() => apiClient.get('/v1/drill/position-pairs', { timeout: 30_000 }));

/** Which stacks and seats the service deals. What it doesn't say narrows nothing. */
export const useDealtLists = (): DealtLists => ({
  depths: useLoadedFor(readDepths),
  pairs: useLoadedFor(readPairs),
});

/** What only a signed-in player can read. Null until it is there. */
export function useLoadedFor<Value>(read: () => Promise<Value>): Value | null {
  const { isAuthenticated } = useAuth();
  return useLoaded(isAuthenticated ? read : null).data;
}
