/*
 * Draws the grades of a session as a row of bars, with a card above the bar that has the pointer
 * or the focus. useHovered keeps the index of that bar; from it follow the dimming of the others,
 * the entry in the card and, by way of cardPlace, where the card stands. Leaving a bar starts a
 * short timer, and entering another bar or the card stops it, so the pointer can cross from bar to
 * card.
 */
import { useEffect, useRef, useState } from 'react';
import { handScoreBar } from '../../drillPlay/grading/handScore';
import { classes } from '../../look';
import { moveByArrows } from '../../pieces/chooseByArrows';
import type { JourneyEntry } from '../journey';
import { HandPeekCard } from './HandPeekCard';

type DrillDecisionQualityChartProps = {
  /**
   * Drawn in the order given: the number of a hand in its label and in its card is its place here.
   */
  entries: readonly JourneyEntry[];
  /** Of the hands' grades. */
  meanScore: number | null;
  /**
   * Without it the bars are disabled.
   */
  onReview?: (entry: JourneyEntry) => void;
};

/** For the labels below the bars. */
const LEAST_WIDTH_PX = 340;
/**
 * Sets the width from four hands on, 4 × 88 being 352. Three would make 264, so the 340 above
 * counts instead. Both are upper limits, and a narrower window squeezes the bars.
 */
const WIDEST_BAR_PX = 88;

/** So long the pointer may be between a bar and its card. */
const HIDDEN_AFTER_MS = 120;

/** One bar for each hand, as high as it was graded. */
export function DrillDecisionQualityChart({ entries, meanScore, onReview }: DrillDecisionQualityChartProps) {
  const { hovered, show, hideSoon } = useHovered();
  // Has to come after the hook, which must run at every render. Below this line there is at least
  // one entry, so the gap is never divided by 0.
  if (entries.length === 0) return null;
  // Undefined also when the index lies beyond the entries, and then no card is drawn.
  const peeked = hovered === null ? undefined : entries[hovered];
  // An index, not a yes or no: that of the first hand with an id. Tab reaches this bar alone, and
  // the arrow keys move on from it. If no hand has an id it is -1, no bar gets a tab stop, and all
  // of them are disabled as well.
  const hasTabStop = entries.findIndex(({ handId }) => handId);
  return (
    <section aria-label="Decision quality">
      <header className="flex items-end justify-between gap-4">
        <div>
          <h2 className="font-semibold text-[17px]">Decision quality</h2>
          <p className="type-small text-text-2">Per-hand grade, in the order you played them</p>
        </div>
        {meanScore !== null && (
          <p className="type-small shrink-0 text-text-2">
            avg <b className="text-text">{Math.round(meanScore)}</b>
          </p>
        )}
      </header>
      {/* Few hands make no slabs, and two hundred leave no room for wide gaps. */}
      <div className="relative mt-5" style={{ maxWidth: Math.max(LEAST_WIDTH_PX, entries.length * WIDEST_BAR_PX) }}>
        <div
          role="toolbar"
          aria-label="Hands"
          onKeyDown={moveByArrows}
          className="flex h-[92px] items-end"
          style={{ columnGap: `min(3px, ${30 / entries.length}%)` }}
        >
          {entries.map((entry, index) => {
            const { label, color, heightPct } = handScoreBar(entry.handScore);
            return (
              <button
                // biome-ignore lint/suspicious/noArrayIndexKey: the hands keep their order, and some have no id
                key={index}
                type="button"
                aria-label={`Hand ${index + 1}, ${label}`}
                tabIndex={index === hasTabStop ? 0 : -1}
                disabled={!entry.handId || !onReview}
                onClick={() => onReview?.(entry)}
                onPointerEnter={() => show(index)}
                onPointerLeave={hideSoon}
                onFocus={() => show(index)}
                onBlur={hideSoon}
                className="group flex h-full min-w-0 flex-1 items-end outline-none"
              >
                <span
                  className={classes(
                    'w-full rounded-t-[3px] transition group-focus-visible:outline-2 group-focus-visible:outline-accent',
                    hovered !== null && (hovered === index ? 'brightness-135' : 'opacity-42'),
                  )}
                  style={{
                    height: `${heightPct}%`,
                    background: `linear-gradient(${color}, color-mix(in srgb, ${color} 28%, transparent))`,
                  }}
                />
              </button>
            );
          })}
        </div>
        {peeked && (
          <div
            className="-translate-x-1/2 absolute bottom-[116px] z-10 pb-2"
            style={{ left: cardPlace(hovered!, entries.length) }}
            onPointerEnter={() => show(hovered!)}
            onPointerLeave={hideSoon}
          >
            <HandPeekCard entry={peeked} index={hovered!} onReview={onReview} />
          </div>
        )}
        <p className="mt-2 flex justify-between font-semibold text-[11px] text-text-2 uppercase leading-4 tracking-[0.08em]">
          <span>first hand</span>
          <span>{entries.length} hands</span>
          <span>last hand</span>
        </p>
      </div>
    </section>
  );
}

/**
 * The card is centred on its place, so this is how near its middle may come to either edge. It has
 * to follow the width of the card.
 */
const HALF_CARD_PX = 124;

/** Above its bar. Over the first and the last ones the card stays within the chart. */
function cardPlace(index: number, count: number): string {
  // A single hand stands at 50, as its share would be 0 / 0. Five hands would lie at 0, 25, 50, 75
  // and 100, and the outer two are moved to 14 and 86. In a narrow chart the pixels decide: 14% of
  // 340px is about 48px, which the clamp raises to 124.
  const pct = count === 1 ? 50 : Math.max(14, Math.min(86, (index / (count - 1)) * 100));
  return `clamp(${HALF_CARD_PX}px, ${pct}%, calc(100% - ${HALF_CARD_PX}px))`;
}

function useHovered() {
  const [hovered, setHovered] = useState<number | null>(null);
  // The timer that is to hide the card. It sits in a ref because a change of it needs no render.
  const hiding = useRef<ReturnType<typeof setTimeout>>(undefined);
  // Stops a timer still under way when the chart goes.
  useEffect(() => () => clearTimeout(hiding.current), []);
  return {
    hovered,
    // Drops the hiding that leaving the last bar began. Otherwise that timer would run out 120 ms
    // later and clear the bar just entered.
    show(index: number) {
      clearTimeout(hiding.current);
      setHovered(index);
    },
    // Starts the wait afresh, so there is one timer at most. A second would overwrite the handle
    // of the first, which show could then no longer stop.
    hideSoon() {
      clearTimeout(hiding.current);
      // setTimeout hands its last argument on, so this calls setHovered(null).
      hiding.current = setTimeout(setHovered, HIDDEN_AFTER_MS, null);
    },
  };
}
