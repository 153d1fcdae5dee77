import { Crosshair, Fish, Flame, Lock, type LucideIcon, Mountain, Phone, Waves, Zap } from 'lucide-react';
import type { AccentName } from '../../insights/archetypes/archetypeTables';
import type { PlayerArchetype } from '../../insights/opponents/archetype';

/** The colours by which the manual tells kinds of players and of reads apart. */
export const MANUAL_PALETTE: Record<AccentName, string> = {
  orange: '#EE7B30',
  green: '#46B57E',
  red: '#E5484D',
  teal: '#38B2AC',
  gold: '#E0A23B',
  purple: '#9B7BD4',
  grey: '#9AA2AB',
};

/** A colour that lets what lies below shine through. */
export const faded = (color: string, percent: number) => `color-mix(in srgb, ${color} ${percent}%, transparent)`;

/** Four colours, so that three dots tell the suits of a flop. */
export const SUIT_COLORS = { s: '#C9CDD3', h: '#E5484D', d: '#4C8DF0', c: '#46B57E' };

export const ARCHETYPE_ICONS: Record<PlayerArchetype, LucideIcon> = {
  Shark: Waves,
  LAG: Zap,
  Maniac: Flame,
  TAG: Crosshair,
  Fish,
  'Calling Station': Phone,
  Nit: Lock,
  Rock: Mountain,
};
