import { FailedState } from './FailedState';

type FailedScreenProps = { title: string; onRetry: () => void };

/** Stands in place of a screen that can't be read or drawn. */
export const FailedScreen = ({ title, onRetry }: FailedScreenProps) => (
  <div className="grid size-full place-items-center">
    <FailedState
      title={title}
      text="Nothing has been changed. If it happens again, start Ostelvan anew."
      onRetry={onRetry}
    />
  </div>
);
