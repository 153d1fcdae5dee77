/*
 * Shows study cards with and without a given size, then a plain combo chip and a dimmed one.
 */
import { ComboChip, StudyCard } from '../../../interface/table';

export const Scene = () => (
  <div className="flex flex-wrap items-end gap-2">
    <StudyCard card="Ah" size="sm" />
    <StudyCard card="Td" />
    <StudyCard card="9c" size="lg" />
    <ComboChip combo="KdAh" />
    <ComboChip combo="7c7s" dim />
  </div>
);
