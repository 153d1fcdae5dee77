/*
 * Draws one button with a bar for each day and reports the date of the one that is clicked. It
 * holds no state: the parent owns the chosen day and passes it back in. One button at a time can
 * be reached with Tab, and the key handler of the toolbar takes care of the rest.
 */
import type { DrillCalendarDay } from '../../bridge/service';
import { countOf } from '../../words/forms';
import { classes } from '../look';
import { moveByArrows } from '../pieces/chooseByArrows';

type ActivityStripProps = { days: DrillCalendarDay[]; today: string; chosen: string; onChoose: (day: string) => void };

const LEAST_SCALE = 10;

/** A bar for each day, as high as the player was busy. */
export function ActivityStrip({ days, today, chosen, onChoose }: ActivityStripProps) {
  // With 5 spots on the busiest day the scale stays 10, and that bar is half as high as it could
  // be. With 40 on the busiest, a day with 4 would get 10% and is raised to 12%, still above the
  // 10% of an empty day.
  const scale = Math.max(LEAST_SCALE, ...days.map(({ spots }) => spots));
  // The chosen day may lie before the strip, and without this fallback no button could be reached
  // with Tab.
  const stop = days.some(({ date }) => date === chosen) ? chosen : today;
  return (
    <div role="toolbar" aria-label="Last 30 days" onKeyDown={moveByArrows} className="flex gap-[3px]">
      {days.map(({ date, spots }, place) => {
        const isChosen = date === chosen;
        // Thirty days get labels at places 0, 5, 10, 15, 20, 25 and 29.
        const isLabelled = place % 5 === 0 || place === days.length - 1;
        const words = `${date} · ${countOf(spots, 'spot')}`;
        return (
          <button
            key={date}
            type="button"
            title={words}
            aria-label={words}
            aria-pressed={isChosen}
            tabIndex={date === stop ? 0 : -1}
            onClick={() => onChoose(date)}
            className="group min-w-0 flex-1 rounded-md"
          >
            <span className="relative flex h-16 items-end low:h-10">
              {date === today && !isChosen && (
                <span className="-translate-x-1/2 absolute top-0 left-1/2 size-1 rounded-full bg-text-2" />
              )}
              <span
                className={classes(
                  'w-full rounded-[3px] transition-[height,background-color] duration-300',
                  spots === 0
                    ? 'bg-white/6 group-hover:bg-white/12'
                    : isChosen
                      ? 'bg-accent shadow-[0_0_16px_rgb(238_123_48/45%)]'
                      : 'bg-white/30 group-hover:bg-white/50',
                )}
                style={{ height: `${spots === 0 ? 10 : Math.max(12, (spots / scale) * 100)}%` }}
              />
            </span>
            <span
              className={classes(
                'mt-1.5 block text-center text-[11px] leading-4',
                isChosen ? 'font-bold text-accent' : 'text-text-2',
                !isLabelled && !isChosen && 'invisible',
              )}
            >
              {Number(date.slice(-2))}
            </span>
          </button>
        );
      })}
    </div>
  );
}
