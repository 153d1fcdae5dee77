import { Flag, Flame, type LucideIcon, Star } from 'lucide-react';
import type { FlagName } from './sessionFlags';

type FlagLook = { icon: LucideIcon; color: string; filter: string; give: string; take: string };

/** The three marks in the order in which they stand everywhere, and what giving and taking each is called. */
export const FLAG_LOOKS: Record<FlagName, FlagLook> = {
  favorite: { icon: Star, color: 'text-caution', filter: 'Fav', give: 'Favorite', take: 'Unfavorite' },
  flagged: { icon: Flag, color: 'text-accent', filter: 'Review', give: 'Review', take: 'Unflag' },
  tilt: { icon: Flame, color: 'text-bad', filter: 'Tilt', give: 'Tilt', take: 'Remove tilt' },
};

export const FLAG_NAMES = Object.keys(FLAG_LOOKS) as FlagName[];
