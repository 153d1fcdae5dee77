import type { DashboardStats, VovStatus } from '../../bridge/requests';
import { formatSignedNumber } from '../app/dashboard/dashboardFigures';

/** The figures over everything that was imported. */
export const totalsView = ({ totalHands, totalSessions, totalProfitBB, bb100 }: DashboardStats) => [
  { label: 'Sessions', value: totalSessions.toLocaleString() },
  { label: 'Hands', value: totalHands.toLocaleString() },
  { label: 'Result', value: formatSignedNumber(totalProfitBB), suffix: 'BB' },
  { label: 'Per 100 hands', value: formatSignedNumber(bb100), suffix: 'BB' },
];

/** Big blinds of cash games and of tournaments are never added up. */
export const countsOnlyCash = ({ basis, cashHands = 0, totalHands }: DashboardStats) =>
  basis === 'cash' && cashHands < totalHands;

/** How far hand analytics have come. `pct` only while there is something left to do. */
export function analyticsView({ enabled, total, classified, pending }: VovStatus): { text: string; pct?: number } {
  if (!enabled) return { text: 'Off. Turn this on to have every decision in your hands classified on this computer.' };
  if (total === 0) return { text: 'On. Your hands are classified as they arrive.' };
  if (pending > 0) {
    return {
      text: `${classified.toLocaleString()} of ${total.toLocaleString()} hands classified`,
      pct: (classified / total) * 100,
    };
  }
  const failed = total - classified;
  const exception = failed > 0 ? `, ${failed.toLocaleString()} can't be` : '';
  return { text: `${classified.toLocaleString()} hands classified${exception}` };
}
