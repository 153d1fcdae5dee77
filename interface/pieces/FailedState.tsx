import { RotateCw, TriangleAlert } from 'lucide-react';
import { Button } from './Button';
import { EmptyState } from './EmptyState';

type FailedStateProps = {
  /** What happened. */
  title: string;
  /** What is safe, and what can be done. */
  text?: string;
  onRetry?: () => void;
  className?: string;
};

/** Stands where something could not be shown. */
export function FailedState({ onRetry, ...rest }: FailedStateProps) {
  return (
    <div role="alert">
      <EmptyState
        picture={<TriangleAlert size={20} strokeWidth={1.75} className="text-caution" aria-hidden />}
        action={
          onRetry && (
            <Button icon={RotateCw} onClick={onRetry}>
              Try again
            </Button>
          )
        }
        {...rest}
      />
    </div>
  );
}
