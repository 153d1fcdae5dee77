/*
 * Lays out the quick action cards in a grid that goes from one column to two and then to a single
 * row as its container widens.
 */
import { motion } from 'motion/react';
import { useHasScreen } from '../../kit/screens';
import { arriving } from '../../look/motion';
import { FeatureCard } from './FeatureCard';
import { QUICK_ACTION_CARDS } from './quickActionCards';

/** The large ways into the rest of the application, as far as their screens are there. */
export function FeatureCards() {
  const hasScreen = useHasScreen();
  // Filtered before numbering, so `place` has no gaps when a screen is absent.
  const cards = QUICK_ACTION_CARDS.filter(({ route }) => hasScreen(route));
  // Without this an empty, labelled section would remain.
  if (cards.length === 0) return null;
  return (
    <section aria-label="Quick actions" className="@container pt-4 low:pt-1">
      <ul className="grid gap-4 @min-[560px]:grid-cols-2 @min-[860px]:auto-cols-fr @min-[860px]:grid-flow-col @min-[860px]:grid-cols-none">
        {cards.map((feature, place) => (
          <motion.li key={feature.route} {...arriving(place)} className="last:odd:@max-[859px]:col-span-full">
            <FeatureCard feature={feature} className="h-full" />
          </motion.li>
        ))}
      </ul>
    </section>
  );
}
