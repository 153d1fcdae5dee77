/*
 * Draws one row of the hand list. The stored hand and what the player entered during this visit
 * are merged by handListRowView, and the row only lays out the result. Because the row is
 * memoized, it draws again for new props or for a change in the stores it reads: the entries of
 * its own hand, and in AnalysisMark the open study. A press goes through chooseHand to the replay
 * store, and the choice comes back as isChosen.
 */
import { NotebookPen } from 'lucide-react';
import { memo } from 'react';
import { HandTagDots } from '../../handTags/HandTagDots';
import { classes } from '../../look/classes';
import { ToneBadge } from '../../pieces/ToneBadge';
import { getLiveStudyRow } from '../../replay/analysis/liveStudy';
import { isStudyAnalysis } from '../../replay/hand/handAnalysis';
import { PlayingCard } from '../../table/cards/PlayingCard';
import { chooseHand } from '../chosenHand';
import { useHandEntries } from '../handEntries';
import { HandStudyStatusMark } from '../insights';
import type { SessionHand } from '../sessionHand';
import { useOpenStudy } from '../study/openStudy';
import { handListRowView } from './handListRow.view';

/**
 * The order is that of the saw array: saw[0] stands for the flop, saw[3] for the showdown.
 */
const STREETS = ['Flop', 'Turn', 'River', 'Showdown'];
/**
 * Keyed by the sign of the result. Zero has no entry and falls back to the neutral colour.
 */
const RESULT_COLORS = new Map([
  [1, 'text-good'],
  [-1, 'text-bad'],
]);

/**
 * The row with isTabStop can be reached with Tab, while the others get -1 and take focus only by a
 * press or from code.
 */
type HandListRowProps = { hand: SessionHand; isChosen: boolean; isTabStop: boolean };

/** One hand. A press brings it to the table. */
export const HandListRow = memo(function HandListRow({ hand, isChosen, isTabStop }: HandListRowProps) {
  // The entries are undefined until something is saved for this hand. Saving for another hand
  // keeps this entry the same object, so this row isn't drawn again for it.
  const { cards, position, saw, tags, hasNotes, stakes, score, result, isFolded } = handListRowView(
    hand,
    useHandEntries(hand.id),
  );
  // Only a hand of exactly two cards is drawn as cards. Any other number is written as text, and
  // no cards at all give "XX". A folded hand is dimmed, but not while it is chosen, hovered or
  // focused by keyboard.
  return (
    <button
      type="button"
      aria-current={isChosen}
      tabIndex={isTabStop ? 0 : -1}
      onClick={() => chooseHand(hand.id)}
      className={classes(
        'type-small -outline-offset-2 flex h-full w-full items-center gap-3 border-line border-b px-5 text-left transition',
        isChosen ? 'bg-white/10' : 'hover:bg-card-hover',
        isFolded && !isChosen && 'opacity-40 hover:opacity-100 focus-visible:opacity-100',
      )}
    >
      <span className="flex w-[50px] shrink-0 gap-0.5">
        {cards.length === 2
          ? cards.map(card => <PlayingCard key={card} card={card} size="xs" />)
          : cards.join('') || 'XX'}
      </span>
      <span className="w-12 shrink-0">{position && <ToneBadge size="sm">{position}</ToneBadge>}</span>
      <Streets saw={saw} />
      <span className="flex min-w-0 flex-1 items-center justify-end gap-1.5 overflow-hidden text-text-2 *:shrink-0">
        <HandTagDots tags={tags} max={2} />
        <AnalysisMark hand={hand} />
        {hasNotes && <NotebookPen size={14} strokeWidth={1.75} role="img" aria-label="Has notes" />}
      </span>
      <span className="shrink-0 text-text-2">{stakes}</span>
      {score && (
        <ToneBadge size="sm" tone={score.tone} title={score.title}>
          {score.score}
        </ToneBadge>
      )}
      <span
        className={classes('min-w-14 shrink-0 text-right font-medium', RESULT_COLORS.get(result.sign) ?? 'text-text-2')}
      >
        {result.text}
      </span>
    </button>
  );
});

/** How far the analysis of the hand is. */
function AnalysisMark({ hand }: { hand: SessionHand }) {
  // The live row is found by the remote id, not by the local id that chooseHand takes.
  const row = useOpenStudy(study => getLiveStudyRow(study, hand.remote_id));
  const { analysis, analysis_status } = hand;
  // A live row, a narration or a study analysis gets the full mark. What is left gets a plain bar
  // if its status is complete, and otherwise nothing.
  if (row || analysis?.narration || isStudyAnalysis(analysis)) {
    return <HandStudyStatusMark hand={{ analysis }} liveRow={row} />;
  }
  if (analysis_status !== 'complete') return null;
  return <span role="img" aria-label="Hand analyzed" title="Hand analyzed" className="h-3 w-0.5 rounded bg-text-2" />;
}

/** How far the hero came. */
function Streets({ saw }: { saw: boolean[] }) {
  // With saw as [true, true, false, false] the label reads "Saw Flop, Turn". If nothing is true it
  // reads "Preflop", as the four dots have none for that street.
  const seen = STREETS.filter((_, street) => saw[street]);
  const label = seen.length > 0 ? `Saw ${seen.join(', ')}` : 'Preflop';
  return (
    <span className="flex shrink-0 gap-1 @max-[400px]:hidden" role="img" aria-label={label} title={label}>
      {STREETS.map((street, index) => (
        <span
          key={street}
          className={classes(
            'size-1.5 rounded-full',
            saw[index] ? (street === 'Showdown' ? 'bg-text' : 'bg-text-2') : 'bg-white/10',
          )}
        />
      ))}
    </span>
  );
}
