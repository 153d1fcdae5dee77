/*
 * Shows the drill of the day as one wide button that leads to the drill screen. The concept, its
 * title, picture and reason come from `featuredDrill`; the picture is named by a string and looked
 * up in a table here. Since that table is a `Record` over `ConceptIcon`, a new picture name does
 * not compile until it has an entry.
 */
import {
  Aperture,
  ArrowRight,
  ArrowUpRight,
  ChevronsUp,
  Compass,
  Crosshair,
  Droplet,
  Eye,
  Flag,
  Flame,
  Layers,
  type LucideIcon,
  Minus,
  Palette,
  Rocket,
  Shield,
  Target,
  TrendingUp,
  Zap,
} from 'lucide-react';
import { motion } from 'motion/react';
import { useNavigate } from 'react-router';
import type { ConceptIcon } from '../../../drills/conceptKinds';
import { useAuth } from '../../account/authStore';
import { appear } from '../../look/motion';
import { featuredDrill } from './featuredDrill';

/** The pictures that the drill concepts name. */
const DRILL_CONCEPT_ICONS: Record<ConceptIcon, LucideIcon> = {
  Aperture,
  Layers,
  Flag,
  Crosshair,
  ArrowUpRight,
  Minus,
  ChevronsUp,
  Shield,
  Zap,
  Flame,
  Target,
  Rocket,
  Compass,
  TrendingUp,
  Droplet,
  Palette,
  Eye,
  ArrowRight,
};

/** One thing to drill today, after the sign-in. */
export function CoachDrillSuggestion({ isReturning }: { isReturning: boolean }) {
  // Worked out on each render, so a dashboard left open past midnight UTC changes its drill at the
  // next render, not at midnight itself.
  const { concept, title, icon, reason } = featuredDrill(new Date(), isReturning);
  const Icon = DRILL_CONCEPT_ICONS[icon];
  const navigate = useNavigate();
  const { isAuthenticated, login } = useAuth();
  async function open() {
    // A signed-in user goes straight on. Otherwise the sign-in is awaited, and a falsy result
    // leaves the user where he is. `URLSearchParams` escapes the concept for the address.
    if (isAuthenticated || (await login())) navigate(`/drill?${new URLSearchParams({ concept })}`);
  }
  return (
    <motion.button
      type="button"
      onClick={open}
      {...appear}
      className="group mt-4 grid w-full grid-cols-[auto_1fr_auto] items-center gap-x-3 rounded-card border border-line bg-card p-4 text-left transition-colors hover:border-line-strong hover:bg-card-hover low:py-2.5"
    >
      <span className="grid size-9 place-items-center rounded-control bg-accent/12 text-accent">
        <Icon size={16} strokeWidth={1.75} aria-hidden />
      </span>
      <span className="min-w-0">
        <span className="type-caption block text-accent">From your coach</span>
        <span className="block truncate font-semibold">{title}</span>
      </span>
      <span className="type-small flex items-center gap-1.5 text-text-2">
        Start
        <ArrowRight
          size={14}
          strokeWidth={1.75}
          className="transition-transform group-hover:translate-x-0.5"
          aria-hidden
        />
      </span>
      <span className="type-small col-span-3 mt-2 line-clamp-2 text-text-2 low:hidden">{reason}</span>
    </motion.button>
  );
}
