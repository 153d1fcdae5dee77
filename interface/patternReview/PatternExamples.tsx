/*
 * Draws the examples of a pattern as cards to choose from, either as a virtual list below each
 * other or as a strip side by side. Neither keeps the choice itself: a click reports an index
 * through onSelect, and activeIndex comes back from the parent to mark the card. Both share the
 * key, the card and the arrow handling, so a change to one of these shows in both layouts.
 */
import { useEffect, useRef } from 'react';
import { lossText } from '../../study/lossOfHand';
import { giveKeysToScreen } from '../kit/keys';
import { classes } from '../look/classes';
import { useIsLow } from '../look/useMediaQuery';
import { type LeakPatternExample, splitCards, streetLabelOf } from '../patterns';
import { chooseByArrows } from '../pieces/chooseByArrows';
import { VirtualList } from '../pieces/VirtualList';
import { PlayingCard } from '../table';
import { PatternSeverityBadge } from './PatternReviewHeader';

type ExamplesProps = {
  examples: readonly LeakPatternExample[];
  /**
   * Counted from 0 into examples. It decides which card is pressed, which one Tab reaches and what
   * is scrolled into view.
   */
  activeIndex: number;
  onSelect: (index: number) => void;
};

/**
 * The height of a card in both layouts. The list adds 8 for the gap, so its rows take 96 while the
 * card in them stays at 88.
 */
const CARD_PX = 88;
/** In a low window, the cards alone. */
const BRIEF_CARD_PX = 54;
/**
 * One hand can hold several mistakes, so its id alone would not be unique: decisions 2 and 5 of
 * hand "a" become "a 2" and "a 5". A drilled spot goes by its spotId even where a handId is there
 * too.
 */
const exampleKey = ({ spotId, handId, snapshotIndex }: LeakPatternExample) => `${spotId ?? handId} ${snapshotIndex}`;

/** The hands of a pattern below each other, beside the table. */
export const PatternExampleList = ({ examples, activeIndex, onSelect }: ExamplesProps) => (
  <aside
    onKeyDown={chooseByArrows}
    className="flex w-[264px] shrink-0 flex-col border-line border-r min-[1800px]:w-[292px]"
  >
    <h3 className="type-caption px-4 pt-4 pb-2 text-text-2">Example hands</h3>
    <VirtualList
      label="Example hands"
      items={examples}
      keyOf={exampleKey}
      rowHeight={CARD_PX + 8}
      activeIndex={activeIndex}
      renderRow={(example, index) => (
        <div style={{ height: CARD_PX }}>
          <PatternExampleCard example={example} active={index === activeIndex} onClick={() => onSelect(index)} />
        </div>
      )}
      className="min-h-0 flex-1 px-3 pb-3"
    />
  </aside>
);

/** The same side by side, where the table needs the width. */
export function PatternExampleStrip({ examples, activeIndex, onSelect }: ExamplesProps) {
  // Sets two things that belong together: the item shrinks from 88 to 54, and the card leaves out
  // its line of text to fit.
  const isLow = useIsLow();
  const strip = useRef<HTMLUListElement>(null);
  // Follows the choice when it is made by a command and the card may lie outside the strip. The
  // item is found by its position, so the list items must stay direct children in the order of
  // examples. With nothing at that index the optional chaining skips the scroll.
  useEffect(() => {
    strip.current?.children[activeIndex]?.scrollIntoView({ block: 'nearest' });
  }, [activeIndex]);
  return (
    <ul
      ref={strip}
      aria-label="Example hands"
      onKeyDown={chooseByArrows}
      className="flex shrink-0 gap-2 overflow-x-auto border-line border-b px-4 py-2"
    >
      {examples.map((example, index) => (
        <li
          key={exampleKey(example)}
          className="w-[188px] shrink-0 [contain-intrinsic-size:188px] [content-visibility:auto]"
          style={{ height: isLow ? BRIEF_CARD_PX : CARD_PX }}
        >
          <PatternExampleCard
            example={example}
            active={index === activeIndex}
            isBrief={isLow}
            onClick={() => onSelect(index)}
          />
        </li>
      ))}
    </ul>
  );
}

type PatternExampleCardProps = {
  example: LeakPatternExample;
  active: boolean;
  /**
   * Leaves out the line with street, loss and severity, except where no hero cards are known and
   * the card could otherwise be blank.
   */
  isBrief?: boolean;
  onClick: () => void;
};

/**
 * Only the active card is in the Tab order, the others have a tabIndex of -1 and are left to the
 * arrow keys. An unknown street reads "Postflop", and an empty loss text is filtered out together
 * with its separator. The dot between the cards needs both hero cards and a board.
 */
export function PatternExampleCard({ example, active, isBrief, onClick }: PatternExampleCardProps) {
  const [heroCards, board] = [splitCards(example.heroCards), splitCards(example.board)];
  return (
    <button
      type="button"
      aria-pressed={active}
      tabIndex={active ? 0 : -1}
      onClick={onClick}
      onMouseDown={giveKeysToScreen} // arrows go on replaying the hand
      className={classes(
        '-outline-offset-2 flex size-full flex-col justify-between rounded-control border px-2 py-2 text-left transition',
        active ? 'border-accent bg-accent/8' : 'border-line bg-card hover:bg-card-hover',
      )}
    >
      <span className="flex items-center gap-0.5">
        {heroCards.map(card => (
          <PlayingCard key={card} card={card} size="sm" variant="review" />
        ))}
        {heroCards.length > 0 && board.length > 0 && <span className="mx-1 size-1 rounded-full bg-white/30" />}
        <span className="flex *:not-first:-ml-1">
          {board.map(card => (
            <PlayingCard key={card} card={card} size="xs" />
          ))}
        </span>
      </span>
      {(!isBrief || heroCards.length === 0) && (
        <span className="flex items-center justify-between">
          <span className="type-small text-text-2">
            {[streetLabelOf(example.street) ?? 'Postflop', lossText(example.lossBb)].filter(Boolean).join(' · ')}
          </span>
          <PatternSeverityBadge severity={example.severity} label="Sev" />
        </span>
      )}
    </button>
  );
}
