/*
 * Draws one entry of `QUICK_ACTION_CARDS` as a button that opens its route. The button alone knows
 * whether it is hovered or focused and passes the names `rest` and `hover` down to the motion
 * elements inside it, the illustration included. Those names must therefore stay the same here and
 * in the drawings.
 */
import { ArrowRight } from 'lucide-react';
import { motion } from 'motion/react';
import { useNavigate } from 'react-router';
import { useAuth } from '../../account/authStore';
import { classes } from '../../look/classes';
import type { QUICK_ACTION_CARDS } from './quickActionCards';

/**
 * Taken from the table itself, so a field added to each entry there is known here without a second
 * declaration.
 */
type FeatureCardProps = { feature: (typeof QUICK_ACTION_CARDS)[number]; className?: string };

/** Leads to one screen, after the sign-in. Its illustration comes alive under the pointer. */
export function FeatureCard({ feature, className }: FeatureCardProps) {
  // The two components get capital names because JSX takes a lower-case tag for an HTML element.
  const { title, subtitle, route, icon: Icon, illustration: Illustration, restFilter, hoverFilter } = feature;
  const navigate = useNavigate();
  const { isAuthenticated, login } = useAuth();
  async function open() {
    // The route opens at once when signed in, else only after a sign-in that succeeds.
    if (isAuthenticated || (await login())) navigate(route);
  }
  return (
    <div className={classes('@container', className)}>
      <motion.button
        type="button"
        onClick={open}
        initial="rest"
        animate="rest"
        whileHover="hover"
        whileFocus="hover"
        whileTap={{ scale: 0.98 }}
        className="relative flex h-full min-h-[152px] w-full flex-col rounded-card border border-line bg-card p-5 pr-24 text-left transition-colors hover:border-line-strong hover:bg-card-hover @min-[300px]:pr-36 lg:min-h-[186px] low:min-h-0 low:flex-row low:items-center low:gap-3 low:p-3 low:pr-20"
      >
        <motion.span
          variants={{ rest: { y: 0, rotate: 0 }, hover: { y: -3, rotate: -1.5 } }}
          transition={{ type: 'spring', stiffness: 260, damping: 18 }}
          className="-top-4 -right-1 pointer-events-none absolute h-[101px] w-[92px] @min-[300px]:h-[155px] @min-[300px]:w-[140px] low:-top-2 low:h-[71px]! low:w-16!"
        >
          <motion.span
            variants={{ rest: { filter: restFilter }, hover: { filter: hoverFilter } }}
            transition={{ duration: 0.4 }}
            className="block size-full"
          >
            <Illustration />
          </motion.span>
        </motion.span>
        <span className="grid size-9 place-items-center rounded-control bg-white/6 text-text-2">
          <Icon size={16} strokeWidth={1.75} aria-hidden />
        </span>
        <span className="mt-4 font-semibold text-[17px] leading-6 low:m-0 low:text-[15px]">{title}</span>
        <span className="type-small mt-1 text-text-2 low:hidden">{subtitle}</span>
        <span className="type-small mt-auto flex items-center gap-2 pt-3 font-medium low:hidden">
          Open
          <ArrowRight size={14} strokeWidth={1.75} aria-hidden />
        </span>
      </motion.button>
    </div>
  );
}
