/*
 * Tells a signed-in user what a chart plays at the decision his query describes. The kind of
 * decision and the branch are checked here against fixed words, while an unknown position or
 * opponent shows by there being no chart, a 404.
 */
import { chartDecision, type LineAction } from '../study/preflop/chartDecision';
import { CHART_FAMILIES, type ChartFamily } from '../study/preflop/chartReading';
import { type Endpoints, forUser, refuse } from './ground/http';

const BRANCHES: readonly string[] = ['raise', 'jam', 'call'] satisfies LineAction[];

/** What the charts do at a decision before the flop. */
export const preflopChartEndpoints: Endpoints = {
  'GET /v1/drill/preflop-decision': forUser(({ query }) => {
    // The cast proves nothing until the check below has passed.
    const decision = query.get('decision') as ChartFamily;
    const branch = query.get('branch');
    if (!CHART_FAMILIES.includes(decision)) return refuse(400, 'A decision is "rfi", "open", "3bet" or "4bet"');
    if (branch !== null && !BRANCHES.includes(branch)) return refuse(400, 'A branch is "raise", "jam" or "call"');
    // Missing numbers read as 0 and garbled ones as NaN, and both become undefined.
    const chart = chartDecision({
      decision,
      position: query.get('position') ?? '',
      versus: query.get('versus') ?? undefined,
      players: Number(query.get('players')) || undefined,
      stackBB: Number(query.get('stackBB')) || undefined,
      price: query.get('price') ?? undefined,
      branch: (branch ?? undefined) as LineAction | undefined,
    });
    return chart ?? refuse(404, 'No chart has this spot');
  }),
};
