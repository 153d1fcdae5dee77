/*
 * Sums up the opponents in labelled figures and draws them as a strip. The figures are made apart
 * from the drawing and exported, so that the line for low windows shows the same ones.
 */
import { useMemo } from 'react';
import { formatSignedDelta } from '../../kit/figures';
import {
  isRecreational,
  isRegular,
  isWantedPlayer,
  type ListedPlayer,
  poolBbPer100,
  WANTED_NOTE,
} from '../playersList';

/**
 * Returns text grouped for the reader's locale, not a number to reckon with. Each kind is counted
 * by its own pass over the list, so the counts needn't add up to the total.
 */
const count = (players: ListedPlayer[], is: (player: ListedPlayer) => boolean) =>
  players.filter(is).length.toLocaleString();

/** The whole file in five figures, whatever the list below it shows. */
export const poolFigures = (players: ListedPlayer[]): { label: string; value: string; note?: string }[] => [
  { label: 'On file', value: players.length.toLocaleString() },
  { label: 'Regs', value: count(players, isRegular) },
  { label: 'Recreational', value: count(players, isRecreational) },
  { label: 'Wanted · +EV', value: count(players, isWantedPlayer), note: WANTED_NOTE },
  { label: 'Net bb/100 avg', value: formatSignedDelta(poolBbPer100(players), 1) },
];

export function PlayersSummaryStrip({ players }: { players: ListedPlayer[] }) {
  // Worked out again only when the array itself is another one, not on every render.
  const figures = useMemo(() => poolFigures(players), [players]);
  return (
    <dl className="grid grid-cols-5 divide-x divide-line rounded-card border border-line bg-card">
      {figures.map(({ label, value, note }) => (
        <div key={label} title={note} className="flex min-w-0 flex-col-reverse justify-end px-4 py-3">
          <dt className="type-caption text-text-2">{label}</dt>
          <dd className="font-bold text-[24px] leading-8 tabular-nums">{value}</dd>
        </div>
      ))}
    </dl>
  );
}
