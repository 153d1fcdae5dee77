/*
 * Shows three shapes sized by their classes, and one that takes its size from its text.
 */
import { LoadingShape } from '../../../interface/pieces/LoadingShape';

export const Scene = () => (
  <div className="space-y-2">
    <LoadingShape className="h-5 w-2/5" />
    <LoadingShape className="h-5 w-full" />
    <LoadingShape className="h-5 w-4/5" />
    <LoadingShape className="w-fit">As large as this text</LoadingShape>
  </div>
);
