/*
 * Shows a failure with a retry that does nothing.
 */
import { FailedState } from '../../../interface/pieces/FailedState';

export const Scene = () => (
  <FailedState
    title="These hands could not be read"
    text="Nothing was lost. The file is still where it was."
    onRetry={() => {}}
  />
);
