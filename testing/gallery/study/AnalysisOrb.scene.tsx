/*
 * Shows the orb in three sizes side by side. The size is the key, so no size may come twice.
 */
import { AnalysisOrb } from '../../../interface/study';

export const Scene = () => (
  <div className="flex items-center justify-center gap-12">
    {[72, 100, 140].map(size => (
      <AnalysisOrb key={size} size={size} />
    ))}
  </div>
);
