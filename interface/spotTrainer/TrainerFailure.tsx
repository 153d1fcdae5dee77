/*
 * Shows why no spot could be loaded and offers the way out that fits. If nothing is left to drill,
 * trying again isn't offered, but dropping the filters is, provided some were set; after other
 * failures the player can retry. The way back to the drills is there in either case.
 */
import { TriangleAlert } from 'lucide-react';
import { useNavigate } from 'react-router';
import { Button } from '../pieces';
import { EmptyState } from '../pieces/EmptyState';
import type { LoadFailure } from './trainer';
import type { DrillWishes } from './trainerSession';

type TrainerFailureProps = { failure: LoadFailure; wishes: DrillWishes; onRetry: () => void };

/** Stands in place of the first spot. Where the filters leave none, they can be given up. */
export function TrainerFailure({ failure, wishes, onRetry }: TrainerFailureProps) {
  const navigate = useNavigate();
  // Whatever isn't a concept counts as a filter, so a wish added to `DrillWishes` later is cleared
  // along with the others.
  const { concept, concepts, ...filters } = wishes;
  const hasFilters = Object.values(filters).some(Boolean);
  // Keeps what is drilled and drops the rest: `concepts` if given, else the single concept, else
  // "random".
  const withoutFilters = new URLSearchParams(concepts ? { concepts } : { concept: concept ?? 'random' });
  return (
    <div role="alert" className="grid flex-1 place-items-center">
      <EmptyState
        picture={<TriangleAlert size={20} strokeWidth={1.75} className="text-caution" aria-hidden />}
        title={failure.text}
        action={
          <div className="flex flex-wrap justify-center gap-2">
            {failure.isNothingLeft && hasFilters && (
              <Button look="main" onClick={() => navigate(`/drill?${withoutFilters}`, { replace: true })}>
                Clear filters
              </Button>
            )}
            {!failure.isNothingLeft && (
              <Button look="main" onClick={onRetry}>
                Try Again
              </Button>
            )}
            <Button onClick={() => navigate('/drills')}>Back to Drills</Button>
          </div>
        }
      />
    </div>
  );
}
