/*
 * Draws a hand as a narrow list: the seats, a section for each street with its actions, and the
 * result. `buildHandStory` works out what is told, and the parts here lay it out. Rows know a
 * decision by its ordinal in the story; the table alone translates that into a snapshot of the
 * analysis. It keeps no state: the current decision comes in as `decisionIndex`, and a choice goes
 * out through `onDecisionChange`.
 */
import { ArrowUp, Check, ChevronsUp, Equal, type LucideIcon, X } from 'lucide-react';
import { type ReactNode, useMemo } from 'react';
import { classes } from '../../look';
import { ComboChip, PlayingCard } from '../../table';
import { buildHandStory, type StoryBlock, type StoryEnd, type StoryRow } from './handStory';
import { snapshotOfDecision } from './heroDecisions';
import type { StoryHand } from './storyHand';

type HandHistoryTableProps = {
  hand: StoryHand;
  /** Of the analysis: the snapshot of the decision on the table, and those of the hero's decisions after the flop. */
  decisionIndex: number;
  /**
   * Ordinals of the story are looked up in here, so it has to belong to the same hand as `hand`.
   */
  snapshots: readonly number[];
  /**
   * Gets the index of a snapshot, not the ordinal of the row.
   */
  onDecisionChange: (snapshotIndex: number) => void;
};

/** The hand from the blinds to its end. The hero's decisions after the flop lead to their solves. */
export function HandHistoryTable({ hand, decisionIndex, snapshots, onDecisionChange }: HandHistoryTableProps) {
  // Goes by the identity of `hand`: a caller that makes a new object for each render has the story
  // built each time.
  const { seats, blocks, end } = useMemo(() => buildHandStory(hand), [hand]);
  // Marking and choosing use the same lookup, so they can't disagree: if ordinal 1 belongs to
  // snapshot 3, its row is marked while `decisionIndex` is 3, and a click on it passes 3. Cards of
  // a seat are drawn only when both are known.
  return (
    <div className="type-small space-y-5 px-3 pb-4">
      <section>
        <Heading title="Table">{seats.length} handed</Heading>
        {seats.map(({ seat, name, cards, stackBb, hero }) => (
          <p key={`${seat} ${name}`} className={classes(ROW, !hero && 'text-text-2')}>
            <Seat>{seat}</Seat>
            <span className="min-w-0 flex-1 truncate" title={name}>
              {name}
            </span>
            {cards.length === 2 && <ComboChip combo={cards.join('')} />}
            <span className="font-study">{stackBb}</span>
          </p>
        ))}
      </section>
      {blocks.map(block => (
        <Street
          key={block.street}
          block={block}
          isCurrent={ordinal => snapshotOfDecision(ordinal, snapshots) === decisionIndex}
          onChoose={ordinal => onDecisionChange(snapshotOfDecision(ordinal, snapshots))}
        />
      ))}
      {end && <End end={end} heroSeat={seats.find(({ hero }) => hero)?.seat ?? ''} />}
    </div>
  );
}

/**
 * Shared by paragraphs and buttons. The full width matters for the buttons, which would otherwise
 * shrink to their content.
 */
const ROW = 'flex min-h-7 w-full items-center gap-2 px-2';
/**
 * The fixed width lines up what follows the seat from row to row.
 */
const Seat = ({ children }: { children: string }) => (
  <span className="w-11 shrink-0 text-[12px] text-text-2">{children}</span>
);

/**
 * The card serves as its own key, which works because no card is on a board twice.
 */
const Heading = ({ title, cards = [], children }: { title: string; cards?: string[]; children?: ReactNode }) => (
  <div className="mb-1 flex min-h-6 items-center gap-2 border-line border-b px-2 pb-1">
    <h3 className="font-semibold">{title}</h3>
    {cards.length > 0 && (
      <span className="flex gap-0.5">
        {cards.map(card => (
          <PlayingCard key={card} card={card} size="xs" variant="review" />
        ))}
      </span>
    )}
    <span className="ml-auto whitespace-nowrap text-[12px] text-text-2">{children}</span>
  </div>
);

type StreetProps = {
  block: StoryBlock;
  /**
   * Takes the ordinal of a decision, not the place in `block.actions`, which holds rows without a
   * decision, too.
   */
  isCurrent: (ordinal: number) => boolean;
  onChoose: (ordinal: number) => void;
};

/**
 * A row without an ordinal is never marked. The null check has to come first, as `isCurrent` takes
 * only numbers.
 */
const Street = ({ block, isCurrent, onChoose }: StreetProps) => (
  <section aria-label={block.label}>
    <Heading title={block.label} cards={block.cards}>
      <span className="font-study">{block.potBb}</span> · {block.players} players
    </Heading>
    {block.blinds && <p className="px-2 py-1 text-[12px] text-text-2">{block.blinds}</p>}
    {block.actions.map((row, place) => (
      <Row
        // biome-ignore lint/suspicious/noArrayIndexKey: what was played doesn't change
        key={place}
        row={row}
        isChosen={row.decisionOrdinal !== null && isCurrent(row.decisionOrdinal)}
        onChoose={onChoose}
      />
    ))}
  </section>
);

type RowProps = { row: StoryRow; isChosen: boolean; onChoose: (ordinal: number) => void };

function Row({ row, isChosen, onChoose }: RowProps) {
  const ordinal = row.decisionOrdinal;
  const look = classes(ROW, brightnessOf(row, isChosen));
  const content = <Action row={row} isChosen={isChosen} />;
  // A row that leads to no solve is plain text, so it can't be clicked or reached by keyboard. The
  // test is for null because an ordinal of 0 would be falsy as well.
  if (ordinal === null) return <p className={look}>{content}</p>;
  // The `!` makes `min-h-8` win over the `min-h-7` that `ROW` brings along, whichever comes later
  // in the stylesheet.
  return (
    <button
      type="button"
      aria-current={isChosen ? 'step' : undefined}
      onClick={() => onChoose(ordinal)}
      className={classes(
        look,
        '-outline-offset-2 min-h-8! rounded-control text-left transition',
        isChosen ? 'bg-white/10' : 'bg-white/4 hover:bg-white/8',
      )}
    >
      {content}
    </button>
  );
}

/**
 * Leads the eye to the hero and to aggression. An opponent's fold is the dimmest, their checks and
 * calls are a step brighter, their bets and raises are at full strength. The hero's rows are at
 * full strength except for a fold, which is so only while it is chosen.
 */
function brightnessOf({ move, hero }: StoryRow, isChosen: boolean): string {
  if (isChosen || hero) return move === 'fold' && !isChosen ? 'text-text-2' : 'text-text';
  if (move === 'fold') return 'text-text-2/70';
  return move === 'bet' || move === 'raise' ? 'text-text' : 'text-text-2';
}

/**
 * Typed as a full record, so a move that is added to the story without an icon fails to compile.
 */
const MOVE_ICONS: Record<StoryRow['move'], LucideIcon> = {
  fold: X,
  check: Check,
  call: Equal,
  bet: ArrowUp,
  raise: ChevronsUp,
};

/**
 * The icon repeats what the verb says, so it is hidden from screen readers. The dot at the end is
 * only for the eye as well: the button around it carries `aria-current`.
 */
function Action({ row: { seat, move, verb, amount, note }, isChosen }: { row: StoryRow; isChosen: boolean }) {
  const Icon = MOVE_ICONS[move];
  return (
    <>
      <Seat>{seat}</Seat>
      <Icon size={14} strokeWidth={1.75} className="shrink-0 opacity-60" aria-hidden />
      <span className={classes((move === 'bet' || move === 'raise') && 'font-medium')}>
        {verb} {amount && <span className="font-study">{amount}</span>}
      </span>
      <span className="ml-auto text-right text-[12px] text-text-2 leading-4">{note}</span>
      {isChosen && <span className="size-1.5 shrink-0 rounded-full bg-accent" />}
    </>
  );
}

/**
 * A loss is written with the minus character, not a hyphen. An even result has no entry to show,
 * so it gets neither sign nor colour.
 */
const SIGNS = { win: { sign: '+', color: 'text-good' }, loss: { sign: '−', color: 'text-bad' }, even: null };

/**
 * The seat of the hero is passed in because the outcome doesn't carry one.
 */
function End({ end: { potBb, shown, winner, outcome, how }, heroSeat }: { end: StoryEnd; heroSeat: string }) {
  // Decides the wording of the section: without shown hands the heading is 'Result' and the winner
  // 'wins it uncontested'.
  const isShown = shown.length > 0;
  // The outcome may be missing, and an even one maps to null. Both fall back to an empty object,
  // without which taking it apart would throw.
  const { sign = '', color = '' } = (outcome && SIGNS[outcome.sign]) ?? {};
  // The winner and the hero's outcome are checked apart from each other, so either line can stand
  // without the other.
  return (
    <section aria-label="Result">
      <Heading title={isShown ? 'Showdown' : 'Result'}>
        <span className="font-study">{potBb}</span> final pot
      </Heading>
      {shown.map(({ seat, cards, made, won }) => (
        <p key={seat} className={classes(ROW, won ? 'font-medium' : 'text-text-2')}>
          <Seat>{seat}</Seat>
          <ComboChip combo={cards.join('')} />
          <span className="min-w-0">{made}</span>
        </p>
      ))}
      {winner && (
        <p className={ROW}>
          <Seat>{winner}</Seat>
          {isShown ? 'wins the pot' : 'wins it uncontested'}
        </p>
      )}
      {outcome && (
        <p className={ROW}>
          <Seat>{heroSeat}</Seat>
          <span className={classes('font-medium font-study', color)}>
            {sign}
            {outcome.amountBb}
          </span>
          <span className="ml-auto text-text-2">{how}</span>
        </p>
      )}
    </section>
  );
}
