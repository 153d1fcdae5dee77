/*
 * Shows a session's study as it runs: the steps of one hand, and below them the tally and the time
 * left. A ticking clock renders the panel again and again, and followedHand picks the hand from
 * the progress records, holding a freshly graded one for a moment. A hand chosen by the parent
 * goes before that pick. While there is no progress record for the hand to show, the reading
 * screen takes the whole place.
 */
import { Check } from 'lucide-react';
import { motion } from 'motion/react';
import { useMemo, useState } from 'react';
import type { StudyCounts } from '../../../bridge/service';
import { selectStudyHands } from '../../../study/selectStudyHands';
import { useTickingNow } from '../../kit/tickingNow';
import { Button } from '../../pieces';
import type { LiveStudyRow, ReplayHand } from '../../replay';
import { NO_STUDY_COUNTS } from '../../studyRuns/sessionStudy';
import type { StudyProgress } from '../../studyRuns/studyProgress';
import { DotSphereSpinner, PlayingCard } from '../../table';
import { StudyProgressSteps } from '../progress/StudyProgressSteps';
import { followedHand } from './followedHand';
import { handHeroCombo, heroSeat } from './heroOfHand';
import { StudyReadingScreen } from './StudyReadingScreen';
import { StudyTallyFooter } from './StudyTallyFooter';
import { studyTally } from './studyTally';
import { studyTimeLeft } from './studyTimeLeft';

type SessionStudyPanelProps = {
  /** Those that the service has. `_id` is its id of the hand. */
  hands: readonly ReplayHand[];
  /**
   * Where it is null or its total is 0, the total is counted from `hands` instead.
   */
  counts: StudyCounts | null;
  /** What was heard of each hand, by its id at the service, like `stepsByHand`. */
  rows: Readonly<Record<string, LiveStudyRow>>;
  stepsByHand: Readonly<Record<string, StudyProgress>>;
  /** The hand that the player follows. Null: the one in which something happens. */
  chosenHandId: string | null;
  /**
   * Called here with null alone, by the button that goes back to following.
   */
  onChoose: (handId: string | null) => void;
  onOpenHand: (handId: string) => void;
};

/** A session while it is studied: one hand after the other as it is solved, and how far the whole is. It fills its place. */
export function SessionStudyPanel(props: SessionStudyPanelProps) {
  const { hands, rows, stepsByHand, chosenHandId, onChoose, onOpenHand } = props;
  // The clock drives more than the time left. The hold on a graded hand ends by time, without any
  // new data, so without ticks the panel could stay on that hand.
  const nowMs = useTickingNow();
  const [followed, setFollowed] = useState<string | null>(null);
  // State is set during render, so React renders again at once, before children are drawn with the
  // old value. This settles, because followedHand returns the same id when it is given its own
  // result with the same records and time. It also runs while a hand is chosen, so that going back
  // to following lands on the current one.
  const next = followedHand(stepsByHand, followed, nowMs);
  if (next !== followed) setFollowed(next);

  // Memoised, because the fallback builds a new object, which would otherwise make the tally be
  // worked out again at each tick.
  const counts = useMemo(
    () => (props.counts?.total ? props.counts : { ...NO_STUDY_COUNTS, total: selectStudyHands(hands).length }),
    [props.counts, hands],
  );
  // The time left is asked for the hands that get a solve: of 20 hands, with 3 on notes only and 1
  // failed, it is worked out for 16.
  const tally = useMemo(() => studyTally(counts, stepsByHand, hands, rows), [counts, stepsByHand, hands, rows]);
  const shownId = chosenHandId ?? next;
  // May be undefined where the list lacks the hand. The steps are still shown then, without cards
  // and seat.
  const hand = useMemo(() => hands.find(({ _id }) => _id === shownId), [hands, shownId]);
  // A chosen hand without a record also leads to the reading screen, even while other hands have
  // one.
  const progress = shownId === null ? undefined : stepsByHand[shownId];
  if (shownId === null || !progress) return <StudyReadingScreen tally={tally} />;

  const isGraded = progress.scoredAt !== undefined;
  // The header draws cards only from a text of four characters: "AsTh" is cut into "As" and "Th".
  const combo = hand ? handHeroCombo(hand) : null;
  return (
    <section role="status" aria-label="Study" className="@container flex h-full min-h-0 flex-col">
      <div className="mx-auto flex min-h-0 w-full max-w-[928px] flex-1 flex-col">
        <header className="flex min-h-20 shrink-0 flex-wrap items-center gap-x-4 gap-y-2 px-6 py-3">
          <span className="grid size-7 shrink-0 place-items-center">
            {isGraded ? (
              <Check size={20} strokeWidth={1.75} className="text-good" aria-hidden />
            ) : (
              <DotSphereSpinner size={28} />
            )}
          </span>
          <div>
            <h2 className="type-small font-semibold">{titleOf(isGraded, chosenHandId !== null)}</h2>
            <p className="type-small mt-1 flex h-8 items-center gap-1 text-text-2">
              {combo?.length === 4 &&
                [combo.slice(0, 2), combo.slice(2)].map(card => (
                  <PlayingCard key={card} card={card} size="xs" variant="review" />
                ))}
              <span className="ml-1">{hand && heroSeat(hand)}</span>
            </p>
          </div>
          <div className="ml-auto flex gap-2">
            {chosenHandId !== null && (
              <Button look="quiet" onClick={() => onChoose(null)}>
                Follow the latest
              </Button>
            )}
            {/* It keeps its place while there is nothing to open. */}
            <Button onClick={() => onOpenHand(shownId)} className={isGraded ? '' : 'invisible'}>
              Open the hand
            </Button>
          </div>
        </header>
        <motion.div
          key={shownId}
          initial={{ opacity: 0 }}
          animate={{ opacity: 1 }}
          transition={{ duration: 0.25 }}
          className="min-h-0 flex-1 overflow-y-auto border-line border-t p-6"
        >
          <StudyProgressSteps steps={progress} heroCards={hand?.preflopSummary?.cards} embedded eyebrow={null} />
        </motion.div>
        <StudyTallyFooter
          tally={tally}
          secondsLeft={studyTimeLeft(stepsByHand, tally.total - tally.notesOnly - tally.failed, nowMs)}
        />
      </div>
    </section>
  );
}

/**
 * Graded goes first, so a chosen hand also changes its title once it has its grades.
 */
function titleOf(isGraded: boolean, isChosen: boolean): string {
  if (isGraded) return 'Graded';
  return isChosen ? 'Following this hand' : 'Solving now';
}
