/*
 * Slides one player's range in from the left as a dialog, with the square of hands beside its
 * figures, families and insights. `PlayerRangeModal` keeps `isOpen` for the `Modal` and hands the
 * rest to `Panel`, which derives the texts and decides which blocks appear. A caller can replace
 * the square, the header's width and the large figure one by one; whatever it leaves out is built
 * from the range entry. Without a range, a notice stands in for all of these but the header.
 */
import { Info, TriangleAlert, X } from 'lucide-react';
import { motion } from 'motion/react';
import { type ReactNode, useId } from 'react';
import type { PlayerRangeEntry } from '../../../reads/preflop/rangeRows';
import { classes, drawer } from '../../look';
import { IconButton } from '../../pieces/IconButton';
import { Modal } from '../../pieces/Modal';
import { RangeGrid } from '../../widgets';
import { insightIcon } from './insightIcons';
import { RangeFamilyDonut } from './RangeFamilyDonut';
import { eachCapitalized, matchBadge, shortStackNote, sortInsights } from './ranges.view';

/**
 * The entry's fields are optional because the modal is also rendered closed, when no row is chosen
 * and there is nothing to pass.
 */
type PlayerRangeModalProps = Partial<PlayerRangeEntry> & {
  isOpen: boolean;
  onClose: () => void;
  title: string;
  /** In place of the range's own square, its width and the card that tells it large. */
  grid?: ReactNode;
  /**
   * Stands in the header where "24% of hands" would be.
   */
  subtitle?: ReactNode;
  /**
   * Fills the card at the top of the side column, in place of `RangeWidth`.
   */
  stats?: ReactNode;
};

/** One player's range at its full size, from the left over the page. */
export function PlayerRangeModal({ isOpen, onClose, ...range }: PlayerRangeModalProps) {
  return (
    <Modal isOpen={isOpen} onClose={onClose} className="justify-start bg-black/60 backdrop-blur-sm">
      <Panel onClose={onClose} {...range} />
    </Modal>
  );
}

function Panel({ onClose, title, grid, subtitle, stats, ...range }: Omit<PlayerRangeModalProps, 'isOpen'>) {
  // Links the dialog to its heading, so that a screen reader announces the title as the dialog's
  // name.
  const titleId = useId();
  // The defaults here and in the next line let a closed or bare entry through: without a summary,
  // `vpip` and `shape` are undefined and `insights` is an empty list.
  const { rangeObject, rangeSummary = {}, scenario, versus, matched, matchQuality, suggestions } = range;
  const { vpip, shape, densities, insights = [] } = rangeSummary;
  // Used three times: it shows the caution box, repeats its detail under the notice for a missing
  // range, and makes the square smaller so that the box fits above it.
  const note = shortStackNote(suggestions);
  const badge = matchBadge(matched, matchQuality);
  // Decided by `rangeObject` alone. A `grid` or `stats` passed along with an empty range isn't
  // shown.
  const hasRange = Object.keys(rangeObject ?? {}).length > 0;
  // `vpip` is compared with undefined so that a width of 0 still reads "0% of hands"; 23.6 reads
  // "24% of hands". Without either source the value is false, which React renders as nothing.
  const width = subtitle ?? (vpip !== undefined && `${Math.round(vpip)}% of hands`);
  // `--grid` is the side of the square. In a window 900px high it is 900 - 160 = 740px, or 688px
  // with a note; at 500px the floor of 360px holds. The 453px added to it are the 48px of padding,
  // the 24px gap, the 380px side column and the 1px border. From 1100px of width the square sticks
  // below the sticky header while the side column scrolls.
  return (
    <motion.div
      role="dialog"
      aria-modal
      aria-labelledby={titleId}
      initial={{ x: '-100%' }}
      animate={{ x: 0 }}
      exit={{ x: '-100%' }}
      transition={drawer}
      // The square of hands is seen whole, whatever the window's height.
      className={classes(
        'h-full w-full max-w-[min(1400px,calc(var(--grid)+453px))] overflow-y-auto border-line-strong border-r bg-raised shadow-raised',
        note ? '[--grid:max(360px,calc(100vh-212px))]' : '[--grid:max(360px,calc(100vh-160px))]',
      )}
    >
      <header className="sticky top-0 z-2 flex items-start justify-between gap-4 border-line border-b bg-raised px-6 py-4">
        <div className="min-w-0">
          <h2 id={titleId} className="type-title">
            {title}
          </h2>
          <p className="type-small flex flex-wrap gap-x-2 text-text-2">
            {width}
            {shape && <span>· {eachCapitalized(shape)}</span>}
            <span className={badge.tone}>
              {badge.mark} {badge.text}
            </span>
            {scenario && (
              <span>
                · {scenario}
                {versus && ` vs ${versus}`}
              </span>
            )}
          </p>
        </div>
        <IconButton icon={X} label="Close" onClick={onClose} data-first />
      </header>
      <div className="space-y-4 p-6">
        {note && (
          <p className="type-small flex gap-3 rounded-xl bg-caution/10 p-3">
            <TriangleAlert size={16} strokeWidth={1.75} className="mt-0.5 shrink-0 text-caution" aria-hidden />
            <span>
              <b className="font-semibold">{note.text}</b>
              <span className="block text-text-2">{note.detail}</span>
            </span>
          </p>
        )}
        {!hasRange && (
          <div className="py-16 text-center text-text-2">
            <Info size={24} strokeWidth={1.75} className="mx-auto mb-3" aria-hidden />
            Range data unavailable for this spot
            {note && <p className="type-small">{note.detail}</p>}
          </div>
        )}
        {hasRange && (
          <div className="flex flex-wrap items-start gap-6 min-[1100px]:flex-nowrap">
            <div className="w-full max-w-(--grid) min-[1100px]:sticky min-[1100px]:top-[80px]">
              {grid ?? (
                <RangeGrid
                  range={rangeObject!}
                  isReadOnly
                  simplify
                  customColors={range.actionColors}
                  actionMap={range.actionMap}
                />
              )}
            </div>
            <div className="w-full space-y-4 min-[1100px]:w-[380px] min-[1100px]:shrink-0">
              {stats ? (
                <div className="rounded-card border border-line bg-card p-4">{stats}</div>
              ) : (
                vpip !== undefined && <RangeWidth vpip={vpip} shape={shape} />
              )}
              <RangeFamilyDonut densities={densities} />
              {insights.length > 0 && <RangeInsights insights={insights} />}
            </div>
          </div>
        )}
      </div>
    </motion.div>
  );
}

/**
 * Rounds as the header does, so both show the same percentage. `shape` may be missing, and its
 * half of the card goes with it.
 */
const RangeWidth = ({ vpip, shape }: { vpip: number; shape?: string }) => (
  <dl className="flex gap-10 rounded-card border border-line bg-card p-4">
    <div>
      <dd className="type-figure">{Math.round(vpip)}%</dd>
      <dt className="type-small text-text-2">VPIP</dt>
    </div>
    {shape && (
      <div>
        <dd className="type-title mt-3 leading-8">{eachCapitalized(shape)}</dd>
        <dt className="type-small text-text-2">Shape</dt>
      </div>
    )}
  </dl>
);

type Insights = NonNullable<NonNullable<PlayerRangeEntry['rangeSummary']>['insights']>;

/**
 * The text is each entry's key, so it has to be unique within a range. Entries arrive 60ms apart,
 * the third after 2 * 60 = 120ms, and `backwards` holds each in the animation's first frame until
 * its turn.
 */
const RangeInsights = ({ insights }: { insights: Insights }) => (
  <section className="rounded-card border border-line bg-card p-4">
    <h3 className="type-small mb-3 font-semibold">Key Insights</h3>
    <ul className="space-y-3">
      {sortInsights(insights).map(({ icon, text, detail }, place) => {
        // Held in a capitalized name because JSX would take a lowercase one for an HTML tag.
        const Icon = insightIcon(icon);
        return (
          <li
            key={text}
            className="type-small flex animate-[arrive_0.25s_backwards] gap-3"
            style={{ animationDelay: `${place * 60}ms` }}
          >
            <Icon size={16} strokeWidth={1.75} className="mt-0.5 shrink-0 text-accent" aria-hidden />
            <span>
              {text}
              {detail && <span className="block text-text-2">{detail}</span>}
            </span>
          </li>
        );
      })}
    </ul>
  </section>
);
