import { classes } from '../look/classes';
import type { Performance } from './usePerformance';

/** The totals of the chart, and what the last days brought. */
export const PerformanceFigures = ({ tiles, recent }: Pick<Performance, 'tiles' | 'recent'>) => (
  <>
    <dl className="mt-6 grid grid-cols-2 gap-4 border-line border-t pt-6 @min-[640px]:grid-cols-4">
      {tiles.map(({ label, value, unit, isLoss }) => (
        <div key={label} className="min-w-0">
          <dt className="type-caption text-text-2">{label}</dt>
          <dd className={classes('mt-1 whitespace-nowrap font-semibold text-[17px]', isLoss && 'text-text-2')}>
            {value}
            <span className="type-small ml-1 font-medium text-text-2">{unit}</span>
          </dd>
        </div>
      ))}
    </dl>
    <table className="type-small mt-6 w-full border-line border-t">
      <tbody className="divide-y divide-line">
        {recent.map(({ label, sessions, hands, result, isWin }) => (
          <tr key={label} className="text-right text-text-2 *:py-2.5">
            <th scope="row" className="text-left font-medium text-text">
              {label}
            </th>
            <td className="w-24">{sessions} sess</td>
            <td className="w-32">{hands}</td>
            <td className={classes('w-32 font-medium', isWin && 'text-good')}>{result} BB</td>
          </tr>
        ))}
      </tbody>
    </table>
  </>
);
