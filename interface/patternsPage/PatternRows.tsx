/*
 * Lists the patterns as rows of buttons, either in one run or under a heading for each kind of
 * mistake. The parent owns the entries and the hovered kind, and hears through callbacks when a
 * row is pointed at, focused or opened. The list itself keeps only the id of the row last focused.
 * From that it derives the single row that Tab reaches, while the arrow keys are handled on the
 * list element.
 */
import { motion } from 'motion/react';
import { Fragment, useState } from 'react';
import { MAIN_LIST, useMainList } from '../kit/mainList';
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
import { moveByArrows } from '../pieces/chooseByArrows';
import { groupPatterns } from './patternsPage.view';

type RowsProps = {
  entries: PatternEntry[];
  hoveredKind: string | null;
  /**
   * Null means that nothing is pointed at any more.
   */
  onHover: (kind: string | null) => void;
  onOpen: (entry: PatternEntry) => void;
};
type PatternId = PatternEntry['pattern']['groupId'];

/**
 * The headings and the rows share this grid, which keeps their columns in line.
 */
const COLUMNS = 'grid w-full grid-cols-[minmax(0,1fr)_68px_64px_60px] items-center gap-3 px-2';

/** All patterns below each other, or those of each kind of mistake below its heading. */
export function PatternRows({ isGrouped, ...list }: RowsProps & { isGrouped: boolean }) {
  // The plain list is treated as one group without a kind, so both layouts share the code below.
  // The null kind also suppresses the heading and lets the rows show their own icon.
  const groups = isGrouped ? groupPatterns(list.entries) : [{ kind: null, entries: list.entries }];
  const [focused, setFocused] = useState<PatternId>(null);
  // Rows without examples are disabled and cannot take focus, so they must not become the Tab
  // stop.
  const openable = groups.flatMap(({ entries }) => entries).filter(({ pattern }) => pattern.examples?.length);
  // The row last focused keeps the Tab stop as long as it can be opened. If it has left the list,
  // or none was focused yet, the first openable row takes over, so that the list stays reachable
  // by keyboard.
  const stop = (openable.find(({ pattern }) => pattern.groupId === focused) ?? openable[0])?.pattern.groupId;
  const row = { stop, onFocus: setFocused, onHover: list.onHover, onOpen: list.onOpen };
  useMainList(openable.length > 0);
  // Rows appear one after another, 0.03 seconds apart. The delay stops growing at 14 × 0.03 = 0.42
  // seconds, so a long list does not keep its last rows waiting. The index starts anew in each
  // group.
  return (
    <>
      <div className={`${COLUMNS} border-line border-b pb-2`}>
        <PatternColumnHeading>Pattern</PatternColumnHeading>
        <PatternColumnHeading isRight>Times</PatternColumnHeading>
        <PatternColumnHeading isRight>Last 30d</PatternColumnHeading>
        <PatternColumnHeading isRight>Severity</PatternColumnHeading>
      </div>
      <ul aria-label="Recurring patterns" onKeyDown={moveByArrows} {...MAIN_LIST}>
        {groups.map(({ kind, entries }) => (
          <Fragment key={kind?.key ?? 'all'}>
            {kind && <BehaviorGroupHeader kind={kind} count={entries.length} {...list} />}
            {entries.map((entry, index) => (
              <motion.li
                key={entry.pattern.groupId}
                initial={appear.initial}
                animate={appear.animate}
                transition={{ duration: 0.3, delay: Math.min(index, 14) * 0.03 }}
                className="border-line border-b last:border-b-0"
              >
                <PatternRow entry={entry} hideGlyph={kind !== null} {...row} />
              </motion.li>
            ))}
          </Fragment>
        ))}
      </ul>
    </>
  );
}

type BehaviorGroupHeaderProps = Pick<RowsProps, 'hoveredKind' | 'onHover'> & { kind: MistakeKind; count: number };

/**
 * Pointing at a heading reports its kind just as pointing at one of its rows does.
 */
const BehaviorGroupHeader = ({ kind, count, hoveredKind, onHover }: BehaviorGroupHeaderProps) => (
  <li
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
  </li>
);

type PatternRowProps = Pick<RowsProps, 'onHover' | 'onOpen'> & {
  entry: PatternEntry;
  /**
   * Set under a heading, which already shows the icon; the title is indented instead.
   */
  hideGlyph: boolean;
  /** The one that Tab leads to. */
  stop: PatternId;
  onFocus: (id: PatternId) => void;
};

function PatternRow({ entry, hideGlyph, onHover, onOpen, stop, onFocus }: PatternRowProps) {
  const { groupId, counts, trend, behavior, examples } = entry.pattern;
  // A missing or unreadable count becomes NaN, which is not above 0, so it ends as null like a
  // plain 0 and shows as a dash.
  const recent = Number(trend?.recentSessionHits) > 0 ? formatCount(trend?.recentSessionHits) : null;
  // The raw behavior goes through mistakeKindOf, so what is reported is a key that can equal a
  // heading's kind, whichever alias the service sent.
  const enter = () => onHover(mistakeKindOf(behavior).key);
  const leave = () => onHover(null);
  return (
    <button
      type="button"
      disabled={!examples?.length}
      onClick={() => onOpen(entry)}
      onPointerEnter={enter}
      onPointerLeave={leave}
      tabIndex={groupId === stop ? 0 : -1}
      onFocus={() => {
        // Focus moves the Tab stop to this row and also highlights its kind, so keyboard users see
        // what a pointer would show. Blur clears the highlight but leaves the Tab stop.
        onFocus(groupId);
        enter();
      }}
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

/**
 * Null is a dash, whereas a formatted "0" would still read "0x".
 */
const Count = ({ value }: { value: string | null }) => (
  <span className="text-right text-text tabular-nums">{value === null ? '—' : `${value}x`}</span>
);
