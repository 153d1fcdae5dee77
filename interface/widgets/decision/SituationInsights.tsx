/*
 * Lists the insights drawn from solver data and snapshot, one row each with icon, title, figure
 * and detail. The selection and wording happen in the view helper; this code maps kinds to icons
 * and colours and lets the rows appear one after another.
 */
import { Droplets, Layers, Scale, Sun } from 'lucide-react';
import { motion } from 'motion/react';
import { appear } from '../../look';
import { type Insight, type InsightSnapshot, situationInsights } from './situation.view';

/**
 * The solver type is taken from the helper's first parameter, so the two cannot drift apart.
 */
type SituationInsightsProps = {
  solver?: Parameters<typeof situationInsights>[0];
  snapshot?: InsightSnapshot | null;
};

const ICONS = { range: Layers, wet: Droplets, dry: Sun, stack: Scale };
const TONES: Record<Insight['type'], string> = {
  positive: 'text-good',
  negative: 'text-bad',
  warning: 'text-caution',
  neutral: 'text-accent',
};

/** What matters most in a spot, in a line each. */
export function SituationInsights({ solver, snapshot }: SituationInsightsProps) {
  // With no insights nothing is rendered. Titles serve as keys, so they must differ within one
  // list.
  const insights = situationInsights(solver, snapshot);
  if (insights.length === 0) return null;
  return (
    <ul className="space-y-3">
      {insights.map(({ title, detail, metric, type, icon }, place) => {
        // The shared transition is spread first and only its delay replaced: the third row starts
        // after 0.16 seconds.
        const Icon = ICONS[icon];
        return (
          <motion.li
            key={title}
            {...appear}
            transition={{ ...appear.transition, delay: place * 0.08 }}
            className="flex gap-3"
          >
            <Icon size={16} strokeWidth={1.75} className={`mt-0.5 shrink-0 ${TONES[type]}`} aria-hidden />
            <div className="min-w-0 flex-1">
              <p className="type-small flex justify-between gap-4 font-semibold">
                {title}
                <span className={TONES[type]}>{metric}</span>
              </p>
              <p className="text-[12px] text-text-2 leading-[18px]">{detail}</p>
            </div>
          </motion.li>
        );
      })}
    </ul>
  );
}
