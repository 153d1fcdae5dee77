/*
 * Lists the actions of a strategy as rows with a label, a rounded percentage and a bar. The
 * leading row stands out by weight, colour and a larger dot.
 */
import type { DecisionAction } from '../../../study/decisionSnapshot';
import { classes } from '../../look';
import { actionLabel, frequencyOf, mostFrequent } from './actionWords';
import { Bar } from './Bar';
import { whole } from './figures';

type ActionFrequencyBarsProps = { mix?: DecisionAction[] | null; actions?: DecisionAction[] | null };

/** What a strategy does, most frequent first. */
export function ActionFrequencyBars({ mix, actions }: ActionFrequencyBarsProps) {
  // An empty mix is still a mix: it draws nothing, and the actions step in only for null or
  // undefined.
  const shown = mostFrequent(mix ?? actions ?? [], 4);
  if (shown.length === 0) return null;
  // The rows borrow the columns of the list, which keeps figures and bars aligned. They arrive 60
  // ms apart, the third after 120 ms. The small dot's margins make it as wide as the large one.
  return (
    <ul className="grid grid-cols-[auto_auto_1fr] items-center gap-x-3 gap-y-1">
      {shown.map((action, place) => (
        <li
          // biome-ignore lint/suspicious/noArrayIndexKey: the rows don't move
          key={place}
          className={classes(
            'type-small col-span-3 grid animate-[arrive_0.25s_backwards] grid-cols-subgrid items-center',
            place === 0 ? 'font-semibold' : 'text-text-2',
          )}
          style={{ animationDelay: `${place * 60}ms` }}
        >
          <span className="flex items-center gap-2">
            <span
              aria-hidden
              className={classes('shrink-0 rounded-full', place === 0 ? 'size-2 bg-accent' : 'mx-0.5 size-1 bg-text-3')}
            />
            {actionLabel(action)}
          </span>
          <span className="text-right">{whole(frequencyOf(action))}%</span>
          <Bar
            pct={frequencyOf(action)}
            color={place === 0 ? 'bg-accent' : 'bg-white/30'}
            className={place === 0 ? '' : 'mr-[20%]'}
          />
        </li>
      ))}
    </ul>
  );
}
