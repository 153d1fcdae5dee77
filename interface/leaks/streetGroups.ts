import { Columns3, Columns4, type LucideIcon, Route, Waves } from 'lucide-react';
import type { SpotStreet } from '../../classification/spotIds';

type StreetGroup = {
  name: string;
  /** Null for what shows on several streets. */
  street: SpotStreet | null;
  icon: LucideIcon;
};

/** The findings of the sheet, street by street. */
export const STREET_GROUPS = {
  flop: { name: 'Flop', street: 'FLOP', icon: Columns3 },
  turn: { name: 'Turn', street: 'TURN', icon: Columns4 },
  river: { name: 'River', street: 'RIVER', icon: Waves },
  several: { name: 'Cross-Street', street: null, icon: Route },
} satisfies Record<string, StreetGroup>;
