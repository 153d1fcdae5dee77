/*
 * Shows the chip for seven archetypes; the name is also the key, so it may stand only once.
 */
import { ArchetypeChip } from '../../../interface/opponents/ArchetypeChip';

const ARCHETYPES = ['Fish', 'Calling Station', 'Shark', 'TAG', 'LAG', 'Nit', 'Regular'];

export const Scene = () => (
  <div className="flex flex-wrap gap-2">
    {ARCHETYPES.map(archetype => (
      <ArchetypeChip key={archetype} archetype={archetype} />
    ))}
  </div>
);
