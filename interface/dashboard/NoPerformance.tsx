/*
 * Fills the chart's place with a title, a button to import and a blurred curve behind them. The
 * title follows the game filter, and the curve is a fixed drawing that has nothing to do with the
 * player's results.
 */
import { Upload } from 'lucide-react';
import { Button } from '../pieces/Button';
import { EmptyState } from '../pieces/EmptyState';
import type { GameTypeFilter } from '../sessions/filterOptions';
import { PERFORMANCE_CHART_COLORS } from './performanceColors';

/**
 * The Record type makes a new filter ask for its title here.
 */
const TITLES: Record<GameTypeFilter, string> = {
  all: 'Your results will appear here',
  cash: 'No cash sessions yet',
  mtt: 'No MTT sessions yet',
};

/** Stands in place of the chart while there is nothing to draw. */
export const NoPerformance = ({ gameType, onImport }: { gameType: GameTypeFilter; onImport: () => void }) => (
  <div className="relative mt-6 grid min-h-[280px] place-items-center">
    <BlurredCurve />
    <EmptyState
      title={TITLES[gameType]}
      text="Import a session to see your winnings over time"
      action={
        <Button look="main" icon={Upload} onClick={onImport}>
          Import session
        </Button>
      }
      className="relative"
    />
  </div>
);

/**
 * It runs from the left edge to x 700, the full width of the viewBox.
 */
const CURVE = 'M0 118C70 96 130 150 230 158S420 170 490 146 630 52 700 18';

/**
 * The same path is drawn twice. V180H0Z leads from its end down to the bottom, back to the left
 * and up again, which closes the area for the fill.
 */
const BlurredCurve = () => (
  <svg
    viewBox="0 0 700 180"
    preserveAspectRatio="none"
    className="absolute inset-0 size-full opacity-60 blur-[6px]"
    aria-hidden
  >
    <path d={`${CURVE}V180H0Z`} fill="rgb(238 123 48 / 12%)" />
    <path d={CURVE} fill="none" stroke={PERFORMANCE_CHART_COLORS.result} strokeWidth="3" />
  </svg>
);
