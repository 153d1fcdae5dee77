/*
 * Turns the dashboard statistics into a row of labelled tiles with finished texts. The basis of
 * the statistics decides the labels, and notes are added where a figure covers fewer hands than
 * the total or where there is more to tell.
 */
import type { DashboardStats } from '../../bridge/requests';
import { formatSignedMoney, formatSignedNumber } from '../kit/figures';
import { countedText } from '../sessions/counted';

export type TotalTile = {
  label: string;
  value: string;
  suffix?: string;
  note?: string;
  hasCashOuts?: boolean;
  /** What it counts, where that is less than all hands. */
  counted?: string;
};

/** The figures over everything that was imported. What tournaments cost stands in tiles of its own. */
export function totalsView(stats: DashboardStats): TotalTile[] {
  const game = stats.basis === 'mtt' ? 'MTT ' : '';
  // Without a separate cash count all hands pass as cash, so the comparison below adds no note.
  const { totalHands, cashHands = totalHands } = stats;
  // With 1,000 hands of which 800 are cash, the note speaks of 800. Profit and win rate share it.
  const counted = !game && cashHands < totalHands ? countedText({ what: 'cash', hands: cashHands }) : undefined;
  return [
    {
      label: 'Total Hands',
      value: totalHands.toLocaleString(),
      counted: otherHands(stats),
    },
    { label: 'Sessions', value: String(stats.totalSessions) },
    { ...profitTile(stats, game), counted },
    { label: `${game}BB/100`, value: formatSignedNumber(stats.bb100), hasCashOuts: !!stats.cashoutHands, counted },
  ];
}

/** What is stored besides the hands that he played. */
function otherHands({ repeatedHands, watchedHands }: DashboardStats): string | undefined {
  // A count that is missing or 0 yields a falsy part, which the filter below drops. If both drop
  // out, the result is undefined rather than an empty text.
  const parts = [
    repeatedHands && `each once · ${repeatedHands.toLocaleString()} repeated`,
    watchedHands && `${watchedHands.toLocaleString()} more only watched`,
  ];
  return parts.filter(Boolean).join(' · ') || undefined;
}

function profitTile(stats: DashboardStats, game: string): TotalTile {
  const { totalProfitBB, totalProfitMoney, currency = '$', profitByCurrency = [] } = stats;
  const inBb = formatSignedNumber(totalProfitBB, 1);
  // The loose comparison lets a profit of exactly 0 through as money. Only null and undefined fall
  // on to big blinds.
  if (totalProfitMoney != null) {
    return { label: 'Profit', value: formatSignedMoney(totalProfitMoney, currency), note: `${inBb} BB` };
  }
  // Amounts in different currencies can't be added, so they are listed side by side. A single one
  // gets no note.
  const inMoney = profitByCurrency.map(({ amount, currency: own }) => formatSignedMoney(amount, own));
  return {
    label: `${game}Profit`,
    value: inBb,
    suffix: 'BB',
    note: inMoney.length > 1 ? inMoney.join(' · ') : undefined,
  };
}
