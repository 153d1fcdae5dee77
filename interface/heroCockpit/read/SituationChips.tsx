/*
 * Draws the chips that buildSituationChips derives from a decision, with an icon by iconKey and a
 * colour by tone. A new icon key or tone in the view needs its entry in the tables here.
 */
import { Activity, Layers, Target } from 'lucide-react';
import type { DecisionSnapshot } from '../../../study/decisionSnapshot';
import { classes } from '../../look';
import { buildSituationChips, type SituationChip } from './situationChips.view';

const ICONS = { target: Target, activity: Activity, layers: Layers };
const TONES: Record<SituationChip['tone'], string> = {
  positive: 'text-good',
  negative: 'text-bad',
  neutral: 'text-white/65',
};

/** The situation of a decision in a few words. */
export function SituationChips({ decision }: { decision: DecisionSnapshot }) {
  const chips = buildSituationChips(decision);
  // An empty list would still take up its spacing in the read.
  if (chips.length === 0) return null;
  return (
    <ul className="flex flex-wrap gap-x-4 gap-y-1 font-mono text-[11px] uppercase leading-5 tracking-wide">
      {chips.map(({ label, sub, tone, iconKey }) => {
        // iconKey can also be the React key, since no two chips of a decision share one.
        const Icon = ICONS[iconKey];
        return (
          <li key={iconKey} className={classes('flex items-center gap-1.5', TONES[tone])}>
            <Icon size={12} strokeWidth={2} aria-hidden />
            {label}
            {sub && <span className="text-text-2">· {sub}</span>}
          </li>
        );
      })}
    </ul>
  );
}
