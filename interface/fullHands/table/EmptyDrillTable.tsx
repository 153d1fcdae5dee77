import { LoaderCircle } from 'lucide-react';
import { FailedState } from '../../pieces/FailedState';

type EmptyDrillTableProps = { isBusy: boolean; onDeal: () => void };

/** A hand is asked for by itself. When none comes, the player can ask again. */
export const EmptyDrillTable = ({ isBusy, onDeal }: EmptyDrillTableProps) => (
  <div className="grid min-h-0 flex-1 place-items-center">
    {isBusy ? (
      <LoaderCircle
        size={20}
        strokeWidth={1.75}
        className="animate-[arrive_0.25s_0.15s_backwards,spin_1s_linear_infinite] text-text-2"
        aria-label="Dealing"
      />
    ) : (
      <FailedState title="No hand was dealt" text="Your session is still open." onRetry={onDeal} />
    )}
  </div>
);
