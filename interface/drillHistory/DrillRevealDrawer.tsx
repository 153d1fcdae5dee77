/*
 * Shows one answered drill spot in a drawer and leads to its neighbours by buttons or arrow keys.
 * Which attempt is open belongs to the parent: each step and the closing go out through onReveal
 * and come back as the revealed prop. Revealed then loads the spot by its id, and RevealedSpot
 * turns it into a replay for the table, next to the story and the result.
 */
import { ChevronLeft, ChevronRight, LoaderCircle } from 'lucide-react';
import { useCallback, useMemo } from 'react';
import type { DrillAttempt } from '../../bridge/service';
import type { DrillSpot } from '../../drills/drillSpot';
import { drillSpotToReplayHand } from '../../drills/spotHand';
import { GivenResult, readSpot, SpotStory, SpotSummaryCard } from '../drillSpots';
import { HandDrawer } from '../handReview';
import { useKeys } from '../kit';
import { useLoaded } from '../kit/latest';
import { IconButton } from '../pieces';
import { FailedState } from '../pieces/FailedState';
import { createReplay, ReplayScope } from '../replay';
import { PokerTable } from '../table';
import { timeOfDay } from './AttemptGroup';
import { CONCEPT_SHORT_LABELS } from './conceptShortLabels';
import { slugInWords } from './dayBrief.view';

type DrillRevealDrawerProps = {
  /** In the order in which the arrows lead through them. */
  attempts: DrillAttempt[];
  revealed: DrillAttempt | null;
  onReveal: (attempt: DrillAttempt | null) => void;
};

/**
 * A map takes any string as a key, so a concept without a short label gives undefined and falls
 * through to slugInWords.
 */
const SHORT_LABELS = new Map(Object.entries(CONCEPT_SHORT_LABELS));

/** An answered spot as it was dealt, with the verdict that was given then. The arrow keys lead to the others of the day. */
export function DrillRevealDrawer({ attempts, revealed, onReveal }: DrillRevealDrawerProps) {
  // The empty object lets the title and the neighbours be worked out while the drawer is closed.
  // Hence the default for the concept and the optional street.
  const { _id, concept = '', street, createdAt } = revealed ?? {};
  // Counted from 0: for the second of five attempts this is 1, the neighbours are 0 and 2, and the
  // title says "2 of 5".
  const place = attempts.findIndex(attempt => attempt._id === _id);
  // Past either end the index gives undefined, which disables the button and makes the arrow key
  // do nothing.
  const [previous, next] = [attempts[place - 1], attempts[place + 1]];
  const label = SHORT_LABELS.get(concept) ?? slugInWords(concept || 'drill');
  const title = [
    label,
    street?.toLowerCase() ?? 'spot',
    timeOfDay(createdAt),
    attempts.length > 1 && `${place + 1} of ${attempts.length}`,
  ];
  return (
    <HandDrawer
      isOpen={revealed !== null}
      onClose={() => onReveal(null)}
      title={title.filter(Boolean).join(' · ')}
      actions={
        <>
          <IconButton
            icon={ChevronLeft}
            label="Previous attempt"
            disabled={!previous}
            onClick={() => onReveal(previous!)}
          />
          <IconButton icon={ChevronRight} label="Next attempt" disabled={!next} onClick={() => onReveal(next!)} />
        </>
      }
      className="w-full max-w-[1720px] lg:w-[96%]"
    >
      {revealed && (
        <Revealed
          attempt={revealed}
          onPrevious={() => previous && onReveal(previous)}
          onNext={() => next && onReveal(next)}
        />
      )}
    </HandDrawer>
  );
}

type RevealedProps = { attempt: DrillAttempt; onPrevious: () => void; onNext: () => void };

function Revealed({ attempt, onPrevious, onNext }: RevealedProps) {
  const { spotId } = attempt;
  // Bound here because this component is rendered only with a revealed attempt, so a closed drawer
  // doesn't take the arrow keys.
  useKeys({ ArrowLeft: onPrevious, ArrowRight: onNext });
  // The callback stays the same function until spotId changes, so an ordinary render doesn't hand
  // useLoaded a new loader.
  const { data: spot, error } = useLoaded(useCallback(() => readSpot(spotId), [spotId]));
  if (error) return <FailedState title="Hydration failed" text="Could not load this spot." className="py-24!" />;
  // The key mounts the spot afresh for each attempt, even when two attempts are at the same spot.
  if (spot) return <RevealedSpot key={attempt._id} spot={spot} attempt={attempt} />;
  return (
    <p role="status" className="type-small flex h-full animate-loading items-center justify-center gap-2 text-text-2">
      <LoaderCircle size={16} strokeWidth={1.75} className="animate-spin" aria-hidden />
      Loading spot…
    </p>
  );
}

function RevealedSpot({ spot, attempt }: { spot: DrillSpot; attempt: DrillAttempt }) {
  const replay = useMemo(() => {
    const made = createReplay();
    const hand = drillSpotToReplayHand(spot);
    // The hand goes in before the index, since the index points into that hand's actions.
    made.getState().initializeWithHand(hand, [hand]);
    // Stands at the last action: with five actions that is index 4. An empty or absent script
    // would give -1, so 0 is the floor.
    made.getState().setCurrentActionIndex(Math.max(0, (hand.actionScript?.length ?? 0) - 1));
    return made;
  }, [spot]);
  return (
    <div className="grid h-full max-lg:overflow-y-auto lg:grid-cols-[minmax(0,1fr)_420px] xl:grid-cols-[240px_minmax(0,1fr)_460px] 2xl:grid-cols-[280px_minmax(0,1fr)_500px]">
      <SpotSummaryCard spot={spot} className="p-6 max-xl:hidden" />
      <div className="flex min-h-0 flex-col gap-4 p-4 max-lg:h-[420px]">
        <SpotStory spot={spot} animate={false} className="mx-auto max-w-[720px]" />
        <div className="min-h-0 flex-1">
          <ReplayScope replay={replay}>
            <PokerTable showControls={false} fitsHeight forceHorizontal />
          </ReplayScope>
        </div>
      </div>
      <div className="border-line p-6 max-lg:border-t lg:overflow-y-auto lg:border-l">
        <GivenResult spot={spot} given={attempt} />
      </div>
    </div>
  );
}
