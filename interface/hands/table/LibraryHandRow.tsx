/*
 * Draws one hand as a table row that is placed by a pixel offset, since its neighbours may not be
 * in the document. The texts, colours and cards come ready from libraryRowView, and this code lays
 * them out in the widths of columnClass. Whether the hand is open or selected is read from the
 * library store by its id, and clicks and keys go back to that store as actions. The parent
 * decides the row's place and whether Tab reaches it.
 */
import { CircleAlert, NotebookPen } from 'lucide-react';
import { memo, type Ref } from 'react';
import type { LibraryHandRow as Hand } from '../../../bridge/rows';
import { HandTagList } from '../../handTags/HandTagList';
import { readTagIds } from '../../handTags/handTags';
import { takeKey } from '../../kit/keys';
import { classes } from '../../look/classes';
import { SelectBox } from '../../pieces/SelectBox';
import { Tooltip } from '../../pieces/Tooltip';
import { PlayingCard } from '../../table/cards/PlayingCard';
import { clickHand, openHand, toggleSelected, useLibrary } from '../library';
import { columnClass, ROW, ROW_HEIGHT } from './libraryColumns';
import { type HAND_STAT_BADGES, libraryRowView } from './libraryRow.view';

type LibraryHandRowProps = {
  /**
   * Goes on the tr, where the virtualizer measures the real height. It finds out which row it
   * measured from data-index, so the two belong together.
   */
  ref: Ref<HTMLTableRowElement>;
  hand: Hand;
  /**
   * Counts from 0 among the hands. For assistive technology rows count from 1 and the header is
   * the first, so index 0 becomes aria-rowindex 2.
   */
  index: number;
  /** Its distance from the first row, in pixels. */
  top: number;
  /**
   * Decides the tabIndex of the row and of its select box together. With false both get -1, which
   * takes them out of the Tab order but still lets them be focused by a click or by code.
   */
  isTabStop: boolean;
};

/** One hand, with the beginning of its notes below. */
export const LibraryHandRow = memo(function LibraryHandRow(props: LibraryHandRowProps) {
  const { ref, hand, index, top, isTabStop } = props;
  const { id } = hand;
  // Compared inside the selector, so the result changes just for the row that opens and the one
  // that closes, not for every row drawn.
  const isOpen = useLibrary(library => library.openId === id);
  const isSelected = useLibrary(library => library.selectedIds.has(id));
  // The age of the hand is reckoned at the moment of drawing. No timer renews it, so it stays as
  // it is until the row is drawn again.
  const row = libraryRowView(hand, Date.now());
  // The column has room for little, so the first two tags are shown and further ones are left out.
  const tags = readTagIds(hand.tags).slice(0, 2);

  return (
    <tr
      ref={ref}
      data-index={index}
      aria-rowindex={index + 2}
      aria-selected={isSelected}
      tabIndex={isTabStop ? 0 : -1}
      title={row.headline}
      onClick={event => {
        // A click inside a button of the row belongs to that button. Without this test it would
        // count as a click on the hand as well.
        if (!(event.target as Element).closest('button')) clickHand(id, event);
      }}
      onKeyDown={event => {
        // Enter opens the hand and Space selects it or takes it out of the selection. Any other
        // key finds undefined here.
        const deed = { Enter: openHand, ' ': toggleSelected }[event.key];
        // Keys pressed in something focused inside the row bubble up to here and are let through,
        // or Space on an inner control would also act on the row. takeKey comes after this test,
        // so keys that the row doesn't use are left alone.
        if (!deed || event.target !== event.currentTarget) return;
        takeKey(event);
        deed(id);
      }}
      style={{ transform: `translateY(${top}px)` }}
      className={classes(
        'type-small -outline-offset-2 absolute inset-x-0 top-0 block cursor-pointer select-none border-line border-b',
        isSelected ? 'bg-accent/12' : isOpen ? 'bg-white/8' : 'hover:bg-card-hover',
      )}
    >
      <td className="block">
        <div className={ROW} style={{ height: ROW_HEIGHT }}>
          <span className="-mr-1 w-8 shrink-0">
            <SelectBox
              label="Select hand"
              isChecked={isSelected}
              onToggle={() => toggleSelected(id)}
              tabIndex={isTabStop ? 0 : -1}
            />
          </span>
          <span className={`${columnClass('date')} text-text-2 leading-4`}>{row.date}</span>
          <RoomCell room={row.room} />
          <span className={`${columnClass('position')} font-semibold`}>{row.position}</span>
          <span className={`${columnClass('stakes')} truncate text-text-2`} title={row.stakes ?? undefined}>
            {row.stakes ?? '—'}
          </span>
          <span className={`${columnClass('seats')} text-text-2`}>{row.seats ?? '—'}</span>
          <span className={columnClass('stack')}>{row.stack}</span>
          <Cards column="hand" cards={row.holeCards} />
          <Cards column="flop" cards={row.flop} />
          <Cards column="turn" cards={row.turn} />
          <Cards column="river" cards={row.river} />
          <span className={classes(columnClass('score'), 'font-semibold', row.score?.colorClass ?? 'text-text-2')}>
            {row.score?.value ?? '—'}
          </span>
          <span className={classes(columnClass('bb'), 'font-semibold', row.result.colorClass)}>{row.result.text}</span>
          <span className={`${columnClass('flags')} @min-[940px]:flex! gap-1`}>
            {row.badges.map(badge => (
              <HandStatBadge key={badge.key} badge={badge} />
            ))}
          </span>
          <span
            className={`${columnClass('tags')} flex shrink! gap-1 overflow-hidden @max-[1100px]:[&_.truncate]:hidden`}
          >
            <HandTagList tags={tags} size="xs" />
          </span>
          <span className={`${columnClass('marks')} flex items-center justify-end gap-1.5 text-text-2`}>
            {row.hasNotes && <NotebookPen size={14} strokeWidth={1.75} role="img" aria-label="Has Notes" />}
            {row.mistakes && (
              <span className="inline-flex items-center gap-0.5 text-bad" title={row.mistakes.title}>
                <CircleAlert size={14} strokeWidth={1.75} aria-hidden />
                {row.mistakes.count}
                {row.mistakes.loss && <span className="ml-1 hidden @min-[760px]:inline">{row.mistakes.loss}</span>}
              </span>
            )}
          </span>
        </div>
        {row.excerpt && (
          <p className="-mt-1 line-clamp-2 pr-4 pb-2.5 pl-11 text-[12px] text-text-2 leading-4">{row.excerpt}</p>
        )}
      </td>
    </tr>
  );
});

/**
 * Three cases: a room with an icon shows it, a room without one gets a grey square of the same
 * size, and no room gets the square and a dash. The name appears from 1100px on, which is also
 * where the column widens; below that the icon's title carries it.
 */
const RoomCell = ({ room }: { room: ReturnType<typeof libraryRowView>['room'] }) => (
  <span className={columnClass('room')}>
    <span className="flex items-center gap-2 text-text-2">
      {room?.src ? (
        <img
          src={room.src}
          alt=""
          title={room.label}
          className={classes('size-5 shrink-0 rounded', room.lightBg && 'bg-white p-0.5')}
        />
      ) : (
        <span className="size-5 shrink-0 rounded bg-white/8" />
      )}
      <span className="hidden truncate @min-[1100px]:inline">{room?.label ?? '—'}</span>
    </span>
  </span>
);

/**
 * An empty list shows a dash, so the column keeps its place in the row. The card itself is the
 * key, which needs the cards within one cell to differ, as those of one deck do.
 */
const Cards = ({ column, cards }: { column: 'hand' | 'flop' | 'turn' | 'river'; cards: string[] }) => (
  <span className={`${columnClass(column)} flex gap-1`}>
    {cards.length === 0 && <span className="text-text-2">—</span>}
    {cards.map(card => (
      <PlayingCard key={card} card={card} size="xs" variant="review" />
    ))}
  </span>
);

/**
 * The title serves both as the tooltip and as the text for the image. The image must be the name
 * of a file below /assets/badges/.
 */
const HandStatBadge = ({ badge }: { badge: (typeof HAND_STAT_BADGES)[number] }) => (
  <Tooltip text={badge.title} openAfterMs={0}>
    <img src={`/assets/badges/${badge.image}`} alt={badge.title} draggable={false} className="size-6" />
  </Tooltip>
);
