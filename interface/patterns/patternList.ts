import { createLiveOfUser } from '../account';
import { apiClient } from '../service';
import { type PatternEntry, patternEntriesOf } from './leakPattern';

/** The patterns of the signed-in user, in the order of the service. Who is signed out has none. */
export const usePatterns = createLiveOfUser<PatternEntry[]>({
  failure: '[LeakPatterns] fetch error',
  read: async () => patternEntriesOf((await apiClient.get('/v1/leak-patterns')).data),
  signedOut: [],
  isNothing: entries => entries.length === 0,
});
