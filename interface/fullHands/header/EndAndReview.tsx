import { Flag } from 'lucide-react';
import { Button } from '../../pieces';

/** Leads from the table to the report. */
export const EndAndReview = ({ hasGradedHand, onEnd }: { hasGradedHand: boolean; onEnd: () => void }) => (
  <span
    title={
      hasGradedHand
        ? 'End the session and generate a graded review'
        : 'Play at least one hand before ending the session'
    }
  >
    <Button
      icon={Flag}
      aria-label="End session and review"
      disabled={!hasGradedHand}
      onClick={onEnd}
      className="max-sm:px-2.5!"
    >
      <span className="max-sm:hidden">End & review</span>
    </Button>
  </span>
);
