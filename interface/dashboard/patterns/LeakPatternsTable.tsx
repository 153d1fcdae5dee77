/*
 * Lays out patterns as a table made of grids, where each row is one button that hands its entry to
 * onOpen. The heading and the rows share COLUMNS, which keeps their cells in line although they
 * are separate grids. Widths follow the surrounding container and not the window, so an ancestor
 * has to be marked as a container.
 */
import { motion } from 'motion/react';
import { classes } from '../../look/classes';
import { arriving } from '../../look/motion';
import {
  formatCount,
  medianPatternSeverity,
  PatternColumnHeading,
  type PatternEntry,
  PatternHealthBars,
  PatternReviewedCount,
  PatternTitle,
  ScoreRing,
} from '../../patterns';
import { sessionsText } from './patternsTable.view';

type LeakPatternsTableProps = { entries: PatternEntry[]; onOpen: (entry: PatternEntry) => void };

/**
 * Three columns when narrow, four from 640px on. The order is title, times, last 30 days,
 * severity.
 */
const COLUMNS = classes(
  'grid w-full grid-cols-[minmax(0,1fr)_64px_64px] items-center gap-3 px-3',
  '@min-[640px]:grid-cols-[minmax(0,1fr)_68px_72px_64px]',
);
/**
 * Has to end just below the 640px of COLUMNS. A hidden cell takes no place in the grid, so three
 * cells meet three columns; with different limits the severity would slip into a wrong column or a
 * new row.
 */
const WHERE_WIDE = '@max-[639px]:hidden';

export const LeakPatternsTable = ({ entries, onOpen }: LeakPatternsTableProps) => (
  <>
    <div className={`${COLUMNS} border-line border-b pb-2`}>
      <PatternColumnHeading>Pattern</PatternColumnHeading>
      <PatternColumnHeading isRight>Times</PatternColumnHeading>
      <span className={WHERE_WIDE}>
        <PatternColumnHeading isRight>Last 30d</PatternColumnHeading>
      </span>
      <PatternColumnHeading isRight>Severity</PatternColumnHeading>
    </div>
    <ul>
      {entries.map((entry, place) => (
        <motion.li key={entry.pattern.groupId} {...arriving(place)} className="border-line border-b">
          <PatternTableRow entry={entry} onOpen={() => onOpen(entry)} />
        </motion.li>
      ))}
    </ul>
  </>
);

/**
 * A pattern without examples has nothing to open, so its row is disabled.
 */
function PatternTableRow({ entry, onOpen }: { entry: PatternEntry; onOpen: () => void }) {
  const { counts, trend, examples } = entry.pattern;
  // Counts and trend may be missing, and a figure that is not known shows as a dash, without the
  // x.
  const times = formatCount(counts?.examples);
  // This is text by now, which is why the cell compares it with '0' to grey it. A known 0 thus
  // looks different from an unknown figure.
  const recent = formatCount(trend?.recentSessionHits);
  // Compared with null and not by truth, so that a severity of 0 still gets its ring.
  const severity = medianPatternSeverity(entry.pattern);
  return (
    <button
      type="button"
      disabled={!examples?.length}
      onClick={onOpen}
      className={`${COLUMNS} -outline-offset-2 rounded-control py-3 text-left transition enabled:hover:bg-card-hover`}
    >
      <PatternTitle {...entry}>
        <span className="flex flex-wrap items-center gap-x-4 gap-y-1">
          <PatternHealthBars pattern={entry.pattern} />
          <PatternReviewedCount pattern={entry.pattern} />
        </span>
      </PatternTitle>
      <span className="text-right" title={sessionsText(counts?.sessions)}>
        {times ?? '-'}
        {times && <small className="text-text-2">x</small>}
      </span>
      <span className={classes('text-right', WHERE_WIDE, recent === '0' && 'text-text-2')}>{recent ?? '-'}</span>
      <span className="flex justify-end text-accent">
        {severity === null ? <span className="text-text-2">-</span> : <ScoreRing value={severity} />}
      </span>
    </button>
  );
}
