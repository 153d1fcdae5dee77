/*
 * Shows two variants of the picture, the second with a size of its own.
 */
import { StateIllustration } from '../../../interface/pieces/StateIllustration';

export const Scene = () => (
  <div className="flex flex-wrap items-center gap-4">
    <StateIllustration variant="unavailable" />
    <StateIllustration variant="dashboard" className="size-36" />
  </div>
);
