/*
 * Draws the bars as one row of toggle buttons over a shared zero line, each with a card that
 * floats above it. `scaleResultBars` turns the results into pixels once for the whole strip, and
 * `Bar` only places what it is given. Which bar is selected belongs to the parent; the strip
 * itself remembers just the bar that last had the focus, so that Tab enters the row at one place.
 */
import { motion } from 'motion/react';
import { useState } from 'react';
import { classes } from '../../look/classes';
import { moveByArrows } from '../../pieces/chooseByArrows';
import { FloatingCard } from '../../pieces/FloatingCard';
import { type ResultBar, scaleResultBars } from './resultBars.view';

type ResultBarStripProps = {
  bars: ResultBar[];
  heightPx: number;
  selectedId: string | null;
  onSelect: (id: string) => void;
};

/** Results side by side: wins grow upwards from the zero line, losses downwards. Arrow keys lead from one to the next. */
export function ResultBarStrip({ bars, heightPx, selectedId, onSelect }: ResultBarStripProps) {
  // The selection is only the first value; after that the focus alone moves it.
  const [reachedId, setReachedId] = useState(selectedId);
  // When the remembered bar has left the strip, or there was none, the last and latest takes over.
  // Otherwise each button would have a tabIndex of -1 and Tab would pass the strip by.
  const stop = bars.find(bar => bar.id === reachedId) ?? bars.at(-1);
  // With 60px, counted results of 100 and -25 have roots of 10 and 5, so a unit is 4px: the zero
  // line lies at 40, the win is 40 high and the loss 20.
  const { zero, heights } = scaleResultBars(bars, heightPx);
  return (
    <div className="min-w-0 flex-1">
      {/* biome-ignore lint/a11y/noStaticElementInteractions: the keys come from the buttons in it */}
      <div className="relative flex gap-1.5" style={{ height: heightPx }} onKeyDown={moveByArrows}>
        <div className="absolute inset-x-0 h-px bg-white/12" style={{ top: zero }} />
        {bars.map((bar, index) => (
          <Bar
            key={bar.id}
            bar={bar}
            zero={zero}
            height={heights[index]!}
            growsAfterSeconds={index * 0.03}
            isSelected={bar.id === selectedId}
            isDimmed={selectedId !== null && bar.id !== selectedId}
            isTabStop={bar === stop}
            onFocus={() => setReachedId(bar.id)}
            onSelect={() => onSelect(bar.id)}
          />
        ))}
      </div>
      <div className="mt-2 flex low:hidden justify-between text-[12px] text-text-2 leading-4">
        <span>{bars[0]?.when}</span>
        <span>Latest</span>
      </div>
    </div>
  );
}

type BarProps = {
  bar: ResultBar;
  zero: number;
  height: number;
  growsAfterSeconds: number;
  isSelected: boolean;
  isDimmed: boolean;
  isTabStop: boolean;
  onFocus: () => void;
  onSelect: () => void;
};

function Bar({ bar, zero, height, growsAfterSeconds, isSelected, isDimmed, isTabStop, onFocus, onSelect }: BarProps) {
  const { result } = bar;
  // A result of 0 has a height of 0 too. It is drawn as a grey dash 2px high, one above the zero
  // line and one below, so that the night can still be seen.
  const look = result > 0 ? 'rounded-t bg-good' : result < 0 ? 'rounded-b bg-bad' : 'bg-text-2';
  const strength = isSelected ? 'opacity-100' : isDimmed ? 'opacity-20' : 'opacity-60 group-hover:opacity-95';
  return (
    <FloatingCard content={<BarCard {...bar} />} placement="top" openAfterMs={0} isUntouchable className="px-4 py-3">
      <button
        type="button"
        aria-label={`${bar.title}: ${bar.text}`}
        aria-pressed={isSelected}
        tabIndex={isTabStop ? 0 : -1}
        onFocus={onFocus}
        onClick={onSelect}
        className="group relative h-full min-w-0 flex-1 rounded"
      >
        <motion.span
          initial={{ scaleY: 0 }}
          animate={{ scaleY: 1 }}
          transition={{ duration: 0.5, delay: growsAfterSeconds }}
          className={classes('absolute inset-x-0 mx-auto max-w-[22px] transition-opacity', look, strength)}
          style={{
            top: result > 0 ? zero - height : result < 0 ? zero : zero - 1,
            height: height || 2,
            originY: result > 0 ? 1 : 0,
          }}
        />
      </button>
    </FloatingCard>
  );
}

const BarCard = ({ title, result, text, hands, when }: ResultBar) => (
  <div className="max-w-60">
    <p className="type-caption truncate text-text-2">{title}</p>
    <p className={classes('type-title', result > 0 ? 'text-good' : result < 0 && 'text-bad')}>{text}</p>
    <p className="text-[12px] text-text-2 leading-[18px]">
      {hands} · {when}
    </p>
  </div>
);
