/*
 * Draws the tone of an answer as an icon with a name for screen readers, and offers the same tones
 * as dot colours.
 */
import { Check, Minus, X } from 'lucide-react';
import type { DrillTone } from '../../bridge/service';
import { classes } from '../look';

const MARKS = {
  success: { icon: Check, color: 'text-good', name: 'Correct' },
  warning: { icon: Minus, color: 'text-caution', name: 'In mix' },
  danger: { icon: X, color: 'text-text-2', name: 'Off' },
};
export const TONE_DOTS: Record<DrillTone, string> = { success: 'bg-good', warning: 'bg-caution', danger: 'bg-text-3' };

/** How an answer was. */
export function ToneMark({ tone, isQuiet = false }: { tone: DrillTone; isQuiet?: boolean }) {
  // A quiet mark loses just its colour; the icon and the name still tell the tones apart.
  const { icon: Icon, color, name } = MARKS[tone];
  return (
    <Icon
      size={16}
      strokeWidth={2}
      role="img"
      aria-label={name}
      className={classes('shrink-0', isQuiet ? 'text-text-2' : color)}
    />
  );
}
