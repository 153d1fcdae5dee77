import { useMemo } from 'react';
import { formatSignedDelta } from '../../kit/figures';
import { isRecreational, isRegular, isWantedPlayer, type ListedPlayer, poolBbPer100 } from '../playersList';

const count = (players: ListedPlayer[], is: (player: ListedPlayer) => boolean) =>
  players.filter(is).length.toLocaleString();

/** The whole file in five figures, whatever the list below it shows. */
export function PlayersSummaryStrip({ players }: { players: ListedPlayer[] }) {
  const cells = useMemo(
    () => [
      { label: 'On file', value: players.length.toLocaleString() },
      { label: 'Regs', value: count(players, isRegular) },
      { label: 'Recreational', value: count(players, isRecreational) },
      { label: 'Wanted · +EV', value: count(players, isWantedPlayer) },
      { label: 'Net bb/100 avg', value: formatSignedDelta(poolBbPer100(players), 1) },
    ],
    [players],
  );
  if (players.length === 0) return null;
  return (
    <dl className="mt-5 grid grid-cols-5 divide-x divide-line rounded-card border border-line bg-card low:mt-2">
      {cells.map(({ label, value }) => (
        <div key={label} className="flex min-w-0 flex-col-reverse px-4 py-3 low:px-3 low:py-1.5">
          <dt className="type-caption truncate text-text-2">{label}</dt>
          <dd className="font-bold text-[24px] leading-8 tabular-nums low:text-[17px] low:leading-6">{value}</dd>
        </div>
      ))}
    </dl>
  );
}
