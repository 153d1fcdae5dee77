/*
 * Draws the icon for a verdict, coloured by its tone and hidden from screen readers.
 */
import { Check, CircleAlert, X } from 'lucide-react';
import type { DrillVerdict } from '../../../drills/verdict';

/**
 * Read only where the tone isn't success.
 */
const ICONS = { correct: Check, acceptable: CircleAlert, off: CircleAlert, incorrect: X, unknown: CircleAlert };

export const TONE_COLORS: Record<DrillVerdict['tone'], string> = {
  success: 'text-good',
  warning: 'text-caution',
  danger: 'text-bad',
  neutral: 'text-text-2',
};

/** The sign beside a verdict, so that its colour doesn't stand alone. */
export function VerdictIcon({ verdict: { type, tone }, size = 16 }: { verdict: DrillVerdict; size?: number }) {
  // A success tone gets the check mark whatever the type is; otherwise the type picks the icon.
  const Icon = tone === 'success' ? Check : ICONS[type];
  return <Icon size={size} strokeWidth={2} className={`shrink-0 ${TONE_COLORS[tone]}`} aria-hidden />;
}
