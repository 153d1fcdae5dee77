/*
 * Shows the spinner small with a given number of dots, and large without one.
 */
import { DotSphereSpinner } from '../../../interface/table';

export const Scene = () => (
  <div className="flex items-center gap-4">
    <DotSphereSpinner size={20} dots={40} />
    <DotSphereSpinner size={120} />
  </div>
);
