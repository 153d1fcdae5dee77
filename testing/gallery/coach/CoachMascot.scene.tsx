/*
 * Draws the mascot in both tones at several sizes and variants, the smallest one without
 * animation. Only the cream tone is given a paper background to stand on.
 */
import { CoachMascot } from '../../../interface/coach/CoachMascot';
import { classes } from '../../../interface/look/classes';

export const Scene = () =>
  (['dark', 'cream'] as const).map(tone => (
    <div key={tone} className={classes('flex items-center rounded-lg', tone === 'cream' && 'bg-paper')}>
      <CoachMascot tone={tone} size={200} />
      <CoachMascot tone={tone} size={84} variant="announce" />
      <CoachMascot tone={tone} size={84} variant="compact" />
      <CoachMascot tone={tone} size={28} variant="compact" animate={false} />
    </div>
  ));
