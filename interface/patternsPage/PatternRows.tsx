import { motion } from 'motion/react';
import { classes } from '../look/classes';
import { appear } from '../look/motion';
import {
  formatCount,
  type MistakeKind,
  MistakeKindIcon,
  medianPatternSeverity,
  mistakeKindOf,
  PatternColumnHeading,
  type PatternEntry,
  PatternTitle,
  ScoreRing,
} from '../patterns';
import { groupPatterns } from './patternsPage.view';

type RowsProps = {
  entries: PatternEntry[];
  hoveredKind: string | null;
  onHover: (kind: string | null) => void;
  onOpen: (entry: PatternEntry) => void;
};

const COLUMNS = 'grid w-full grid-cols-[minmax(0,1fr)_68px_64px_60px] items-center gap-3 px-2';

/** All patterns below each other, or those of each kind of mistake below its heading. */
export function PatternRows({ isGrouped, ...rows }: RowsProps & { isGrouped: boolean }) {
  return (
    <>
      <div className={`${COLUMNS} border-line border-b pb-2`}>
        <PatternColumnHeading>Pattern</PatternColumnHeading>
        <PatternColumnHeading isRight>Times</PatternColumnHeading>
        <PatternColumnHeading isRight>Last 30d</PatternColumnHeading>
        <PatternColumnHeading isRight>Severity</PatternColumnHeading>
      </div>
      {isGrouped ? (
        groupPatterns(rows.entries).map(({ kind, entries }) => (
          <section key={kind.key} aria-label={kind.label}>
            <BehaviorGroupHeader kind={kind} count={entries.length} {...rows} />
            <Rows {...rows} entries={entries} hideGlyph />
          </section>
        ))
      ) : (
        <Rows {...rows} />
      )}
    </>
  );
}

type BehaviorGroupHeaderProps = Pick<RowsProps, 'hoveredKind' | 'onHover'> & { kind: MistakeKind; count: number };

const BehaviorGroupHeader = ({ kind, count, hoveredKind, onHover }: BehaviorGroupHeaderProps) => (
  <h2
    onPointerEnter={() => onHover(kind.key)}
    onPointerLeave={() => onHover(null)}
    className={classes(
      'type-small flex items-center gap-2 px-2 pt-4 pb-1 font-medium transition',
      kind.key === hoveredKind ? 'text-text' : 'text-text-2',
    )}
  >
    <MistakeKindIcon kind={kind.key} size={16} />
    {kind.label}
    <span className="text-text-2">{count}</span>
  </h2>
);

const Rows = ({ entries, onHover, onOpen, hideGlyph = false }: RowsProps & { hideGlyph?: boolean }) => (
  <ul>
    {entries.map((entry, index) => (
      <motion.li
        key={entry.pattern.groupId}
        initial={appear.initial}
        animate={appear.animate}
        transition={{ duration: 0.3, delay: Math.min(index, 14) * 0.03 }}
        className="border-line border-b last:border-b-0"
      >
        <PatternRow entry={entry} hideGlyph={hideGlyph} onHover={onHover} onOpen={onOpen} />
      </motion.li>
    ))}
  </ul>
);

type PatternRowProps = Pick<RowsProps, 'onHover' | 'onOpen'> & { entry: PatternEntry; hideGlyph: boolean };

function PatternRow({ entry, hideGlyph, onHover, onOpen }: PatternRowProps) {
  const { counts, trend, behavior, examples } = entry.pattern;
  const recent = Number(trend?.recentSessionHits) > 0 ? formatCount(trend?.recentSessionHits) : null;
  const enter = () => onHover(mistakeKindOf(behavior).key);
  const leave = () => onHover(null);
  return (
    <button
      type="button"
      disabled={!examples?.length}
      onClick={() => onOpen(entry)}
      onPointerEnter={enter}
      onPointerLeave={leave}
      onFocus={enter}
      onBlur={leave}
      className={`${COLUMNS} -outline-offset-2 rounded-control py-3 text-left transition enabled:hover:bg-card-hover`}
    >
      <span className={hideGlyph ? 'pl-6' : undefined}>
        <PatternTitle {...entry} hasIcon={!hideGlyph} />
      </span>
      <Count value={formatCount(counts?.examples)} />
      <Count value={recent} />
      <span className="flex justify-end">
        <ScoreRing value={medianPatternSeverity(entry.pattern)} className="text-accent" />
      </span>
    </button>
  );
}

const Count = ({ value }: { value: string | null }) => (
  <span className="text-right text-text tabular-nums">{value === null ? '—' : `${value}x`}</span>
);
