/*
 * Draws one key moment as a card of fixed height that is a button as a whole. MomentCard has
 * momentCardView turn the moment and its live study row into texts, tones and figures, and only
 * arranges them. Where the moment has a hand, AnalysisMark adds how far its study has come.
 * Selection and the tab stop are decided by the list and arrive as props.
 */
import { memo } from 'react';
import { classes } from '../../../look/classes';
import { ToneBadge } from '../../../pieces/ToneBadge';
import type { LiveStudyRow } from '../../../replay/analysis/liveStudy';
import { describeHandStudyStatus } from '../../../replay/analysis/studyStatus';
import type { ReplayHand } from '../../../replay/hand/replayHand';
import type { SessionMilestone } from '../../../replay/replayState';
import { PlayingCard } from '../../../table/cards/PlayingCard';
import { HandStudyMarks, HandStudyStatusMark } from '../HandStudyMarks';
import type { Moment } from './highlights.view';
import { MomentScoreRing } from './MomentScoreRing';
import { momentCardView } from './momentCard.view';

/**
 * The list uses this number as its row height and the card fills it, so the two can't drift apart.
 * What the card holds must fit in: title and details are cut after two lines for that reason.
 */
export const MOMENT_HEIGHT = 130;

const VALUE_COLORS = { biggest: 'text-caution', good: 'text-good', bad: 'text-bad', none: 'text-text-2' };

/**
 * The card is memoized, so it draws again only when one of these changes identity. An onClick
 * created anew on each render of the caller would undo that.
 */
type MomentCardProps = {
  moment: Moment;
  liveRow: LiveStudyRow | null;
  isBiggest: boolean;
  /** Its hand is on the table. Null while none is. */
  isSelected: boolean | null;
  isTabStop: boolean;
  onClick: (milestone: SessionMilestone) => void;
};

/** One key moment of a session. A press leads to its hand. */
export const MomentCard = memo(function MomentCard(props: MomentCardProps) {
  // The three values of isSelected look different: true highlights the card, false dims it because
  // another hand is on the table, and null leaves it plain. Null also drops aria-current, through
  // the undefined.
  const { moment, liveRow, isBiggest, isSelected, isTabStop, onClick } = props;
  const { milestone, hand } = moment;
  const view = momentCardView(moment, liveRow, isBiggest);
  // The button is disabled only if the milestone has no handId and no hand was found either, since
  // a press would then have nothing to open.
  const { icon: Icon, label, tone, cards, place, details, time, score, loss, hasNoSolver } = view;
  return (
    <button
      type="button"
      disabled={milestone.handId == null && !hand}
      aria-current={isSelected ?? undefined}
      tabIndex={isTabStop ? 0 : -1}
      onClick={() => onClick(milestone)}
      className={classes(
        'type-small -outline-offset-2 flex h-full w-full flex-col border-line border-b px-5 py-3 text-left transition',
        isSelected ? 'bg-white/10' : 'enabled:hover:bg-card-hover',
        isSelected === false && 'opacity-50 hover:opacity-85 focus-visible:opacity-85',
      )}
    >
      <span className="flex h-5 w-full items-center gap-2">
        <Icon size={16} strokeWidth={1.75} className="shrink-0 text-text-2" aria-hidden />
        {label && (
          <ToneBadge size="sm" tone={tone}>
            {label}
          </ToneBadge>
        )}
        {isBiggest && (
          <ToneBadge size="sm" tone="max">
            Biggest
          </ToneBadge>
        )}
        <span className={classes('ml-auto font-semibold', VALUE_COLORS[view.valueTone])}>{view.value}</span>
      </span>
      <span className="mt-1 line-clamp-2 font-medium" title={view.title}>
        {view.title}
      </span>
      <span className="mt-auto flex h-8 w-full items-center gap-2 text-[12px] text-text-2 leading-4">
        {cards.length > 0 && (
          <span className="flex shrink-0 gap-0.5">
            {cards.map(card => (
              <PlayingCard key={card} card={card} size="xs" />
            ))}
          </span>
        )}
        <span className="line-clamp-2 min-w-0 flex-1" title={details ?? place}>
          {details ?? place}
        </span>
        {hand && <AnalysisMark hand={hand} liveRow={liveRow} />}
        {time && <span className="shrink-0">{time}</span>}
        {loss && (
          <span className={classes('shrink-0 font-medium', loss.isMistake ? 'text-accent' : 'text-caution')}>
            {loss.text}
          </span>
        )}
        {score !== null && <MomentScoreRing score={score} />}
        {hasNoSolver && <span className="shrink-0">No solver data</span>}
      </span>
    </button>
  );
});

/**
 * A status of solving or narrating goes first, even if an older analysis exists. Without one, a
 * hand that has no analysis and isn't marked complete shows nothing. Otherwise the finished marks
 * appear, and the solver mark needs at least one snapshot with solver or solverRef.
 */
function AnalysisMark({ hand, liveRow }: { hand: ReplayHand; liveRow: LiveStudyRow | null }) {
  const { solve, narration } = describeHandStudyStatus(hand, liveRow);
  if (solve || narration) return <HandStudyStatusMark hand={hand} liveRow={liveRow} />;
  if (!hand.analysis && hand.analysis_status !== 'complete') return null;
  return (
    <HandStudyMarks prose solver={hand.analysis?.snapshots?.some(({ solver, solverRef }) => solver || solverRef)} />
  );
}
