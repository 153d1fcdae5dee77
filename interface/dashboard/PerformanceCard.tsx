/*
 * Draws everything from the `performance` it is given and works out no figures itself. Whether
 * there is a chart decides the rest: with one come the headline, the legend, the lines and the
 * figures, without one NoPerformance. The filters stay in both cases, so a player who chose a
 * period without sessions can choose another. The same card serves on the page and in the full
 * window, and `isFull` changes its size and its button.
 */
import { Maximize2, Minimize2 } from 'lucide-react';
import { useDeferredValue } from 'react';
import { LineChart } from '../charts/LineChart';
import { classes } from '../look/classes';
import { Card } from '../pieces/Card';
import { IconButton } from '../pieces/IconButton';
import { SegmentedControl } from '../pieces/SegmentedControl';
import { ToneBadge } from '../pieces/ToneBadge';
import { DATE_RANGE_OPTIONS, GAME_TYPE_OPTIONS } from '../sessions/filterOptions';
import { Legend } from './Legend';
import { NoPerformance } from './NoPerformance';
import { PerformanceFigures } from './PerformanceFigures';
import type { Performance } from './usePerformance';

type PerformanceCardProps = {
  performance: Performance;
  onImport: () => void;
  /** It fills the window. */
  isFull?: boolean;
  /**
   * One button serves both ways. The card only reports the click, and its owner decides what is
   * full.
   */
  onToggleFull: () => void;
};

/** The running result between its filters and its figures. */
export function PerformanceCard({ performance, onImport, isFull = false, onToggleFull }: PerformanceCardProps) {
  const { chart, total, volume } = performance;
  // The first render gets null and React draws the chart in a later one. After a change of filter
  // the earlier chart stays until the new one is ready. The box around it has its height without
  // the chart, so the figures below don't move.
  const drawn = useDeferredValue(chart, null); // the chart comes after all figures
  // In the full window the button stays even without a chart. Otherwise choosing a filter that
  // leaves nothing to draw would take away the button that leads out.
  return (
    <Card
      aria-label="Performance"
      className={classes('@container', isFull && 'mx-auto flex h-full min-h-[680px] w-full max-w-[1920px] flex-col')}
    >
      <header className="flex flex-wrap items-start justify-between gap-x-6 gap-y-4">
        <Headline {...performance} />
        <div className="flex flex-wrap items-center gap-2">
          <Filters {...performance} />
          {(chart || isFull) && (
            <IconButton
              icon={isFull ? Minimize2 : Maximize2}
              label={isFull ? 'Exit fullscreen (Esc)' : 'Fullscreen'}
              onClick={onToggleFull}
            />
          )}
        </div>
      </header>
      {chart ? (
        <>
          <Legend />
          <div className={isFull ? 'min-h-0 flex-1' : 'h-[280px]'}>
            {drawn && (
              <LineChart label={`${total} BB over ${volume}`} chart={drawn} className="h-full animate-[arrive_0.4s]" />
            )}
          </div>
          <PerformanceFigures {...performance} />
        </>
      ) : (
        <NoPerformance gameType={performance.gameType} onImport={onImport} />
      )}
    </Card>
  );
}

/**
 * Without a chart only the caption is left. The badge needs a win rate, and a losing one is shown
 * in a neutral tone.
 */
const Headline = ({ chart, total, winRate, volume }: Performance) => (
  <div className="min-w-0">
    <h2 className="type-caption text-text-2">Performance</h2>
    {chart && (
      <>
        <p className="mt-1 flex flex-wrap items-center gap-x-3">
          <span className="type-figure whitespace-nowrap">
            {total}
            <span className="ml-2 font-medium text-[15px] text-text-2">BB</span>
          </span>
          {winRate && <ToneBadge tone={winRate.isWin ? 'hero' : 'neutral'}>{winRate.text}</ToneBadge>}
        </p>
        <p className="type-small text-text-2">{volume}</p>
      </>
    )}
  </div>
);

/**
 * The choices live in `performance`, so a change here comes back to the card as new props.
 */
const Filters = ({ range, setRange, gameType, setGameType }: Performance) => (
  <>
    <SegmentedControl isLabelShown label="Period" options={DATE_RANGE_OPTIONS} value={range} onChange={setRange} />
    <SegmentedControl isLabelShown label="Game" options={GAME_TYPE_OPTIONS} value={gameType} onChange={setGameType} />
  </>
);
