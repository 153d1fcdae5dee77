/*
 * Lays out the groups of a read's breakdown, with the board group drawn as cards and bars and the
 * other groups as plain columns of labels and percentages. BreakdownView splits the groups by kind
 * and picks the grid, SharpestBoards sorts and scales the boards, and BreakdownColumn prints a
 * group in the order it was given. The caller's colour marks the peak entries in both.
 */
import { useState } from 'react';
import { boardFromArchetype } from '../../insights/pool/boardArchetypes';
import { type PoolRead, type ReadBreakdown, toWholePct } from '../../insights/pool/poolRead';
import { classes } from '../look/classes';
import { PlayingCard } from '../table';
import { RunoutIcon, SuitTextureDots } from './glyphs';
import { faded } from './palette';

/**
 * The kind is matched as exact text. A group spelled otherwise falls through to the plain columns.
 */
const isBoards = ({ kind }: ReadBreakdown) => kind === 'Board archetype';

/** Where the pool folds most: the flops, and what came later. */
export function BreakdownView({ breakdown, color }: { breakdown: PoolRead['breakdown']; color: string }) {
  // One board group is expected: find takes the first, while the filter below drops each group of
  // that kind.
  const boards = breakdown.find(isBoards);
  // Beside the boards these groups stack in one column. Without boards, two or more of them span
  // both columns and split the width themselves.
  const others = breakdown.filter(group => !isBoards(group));
  return (
    <div className={classes('grid gap-x-8 gap-y-5', breakdown.length > 1 && '@xl:grid-cols-2')}>
      {boards && <SharpestBoards boards={boards.vals} color={color} />}
      <div
        className={classes(
          'grid content-start gap-x-8 gap-y-5',
          !boards && others.length > 1 && '@xl:col-span-2 @xl:grid-cols-2',
        )}
      >
        {others.map(group => (
          <BreakdownColumn key={group.kind} {...group} color={color} />
        ))}
      </div>
    </div>
  );
}

/**
 * The kind picks the mark before a label, and the pattern for run-outs accepts "Runout" as well as
 * "run-out". For other kinds the slot stays empty but keeps its width, so the labels line up. As
 * raw is the React key, it must be unique within a group.
 */
const BreakdownColumn = ({ kind, vals, color }: ReadBreakdown & { color: string }) => (
  <div>
    <h5 className="type-caption mb-1.5 truncate text-(--read-soft)">{kind}</h5>
    <ul className="text-[13px] leading-7">
      {vals.map(({ label, raw, fold, peak }) => (
        <li key={raw} className="flex items-center gap-2.5" style={peak ? { color, fontWeight: 600 } : undefined}>
          <span className="grid w-8 place-items-center">
            {kind === 'Suit' && <SuitTextureDots texture={raw} />}
            {/^run-?out$/i.test(kind) && <RunoutIcon runout={raw} />}
            {kind === 'Role' && <span className="size-[7px] bg-current" />}
          </span>
          <span className="flex-1 truncate">{label}</span>
          <b className="font-semibold">{toWholePct(fold)}%</b>
        </li>
      ))}
    </ul>
  </div>
);

const BOARDS_AT_ONCE = 6;
/**
 * A fold of 2% against a top of 60% would give a bar of about 3%; it is drawn at 8% so that it can
 * still be seen.
 */
const SHORTEST_BAR_PCT = 8;

function SharpestBoards({ boards, color }: { boards: ReadBreakdown['vals']; color: string }) {
  // Whole means slice gets undefined as its end and returns the full list. The button appears from
  // the seventh board on.
  const [isWhole, setIsWhole] = useState(false);
  // toSorted returns a new array, so the read's own breakdown keeps its order.
  const sharpest = boards.toSorted((a, b) => b.fold - a.fold);
  // The sharpest board fills the track and the others are measured against it: with 0.60 on top,
  // 0.45 gets 75%. The floor of 0.01 prevents dividing by zero when nobody folds. At least one
  // board is required, since the first entry is read without a check.
  const scale = Math.max(0.01, sharpest[0]!.fold);
  return (
    <div>
      <h5 className="type-caption mb-2 text-(--read-soft)">Sharpest boards</h5>
      <ul className="flex flex-col gap-2">
        {sharpest.slice(0, isWhole ? undefined : BOARDS_AT_ONCE).map(({ label, raw, fold, peak }) => (
          <li key={raw} className="flex items-center gap-3" title={label}>
            <span className="flex gap-1">
              {boardFromArchetype(raw, ['s', 'h', 'd']).map(card => (
                <PlayingCard key={card} card={card} size="md" variant="review" />
              ))}
            </span>
            <b className="w-10 text-right text-[14px]" style={peak ? { color } : undefined}>
              {toWholePct(fold)}%
            </b>
            <span className="h-2 flex-1 rounded-full bg-(--read-fill)">
              <span
                className="block h-full rounded-full"
                style={{
                  width: `${Math.max(SHORTEST_BAR_PCT, (fold / scale) * 100)}%`,
                  background: peak ? color : faded(color, 55),
                }}
              />
            </span>
          </li>
        ))}
      </ul>
      {sharpest.length > BOARDS_AT_ONCE && (
        <button
          type="button"
          aria-expanded={isWhole}
          onClick={() => setIsWhole(!isWhole)}
          className="mt-2 h-8 rounded-md px-2 font-semibold text-(--read-soft) text-[13px] transition hover:bg-(--read-fill)"
        >
          {isWhole ? 'Fewer boards' : `All ${sharpest.length} boards ▸`}
        </button>
      )}
    </div>
  );
}
