import { createStore } from 'zustand/vanilla';
import type { ChartDecision, ChartDecisionRequest } from '../../../study/preflop/chartDecision';
import { apiClient } from '../../service';

/** What the service said of each spot, for the life of the page. Null where it gave no chart the last time. */
export const chartAnswers = createStore<Partial<Record<string, ChartDecision | null>>>(() => ({}));

const underWay = new Map<string, Promise<ChartDecision | null>>();
const ANSWERED_WITHIN_MS = 10_000;

/** The same for equal requests. */
export const requestKey = (request: ChartDecisionRequest) => JSON.stringify(request);

/** Asks once, however many want to know. What failed is asked anew the next time. */
export function fetchChartDecision(key: string): Promise<ChartDecision | null> {
  const known = underWay.get(key);
  if (known) return known;
  const params: ChartDecisionRequest = JSON.parse(key);
  const answer = apiClient.get('/v1/drill/preflop-decision', { params, timeout: ANSWERED_WITHIN_MS }).then(
    ({ data }) => data ?? null,
    () => {
      underWay.delete(key);
      return null;
    },
  );
  underWay.set(key, answer);
  return answer.then(chart => {
    if (chartAnswers.getState()[key] !== chart) chartAnswers.setState({ [key]: chart });
    return chart;
  });
}
