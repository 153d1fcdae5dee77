/*
 * Draws the icon for a poker verb, looked up in lower case so that "All-In" finds `'all-in'`; a
 * verb without an entry gets the chevron.
 */
import { Check, ChevronRight, type LucideIcon, Phone, TrendingUp, X, Zap } from 'lucide-react';

const ICONS: Partial<Record<string, LucideIcon>> = {
  raise: TrendingUp,
  bet: TrendingUp,
  call: Phone,
  check: Check,
  fold: X,
  'all-in': Zap,
};

type ActionIconProps = { verb: string; size?: number; className?: string };

export function ActionIcon({ verb, size = 32, className = 'text-white' }: ActionIconProps) {
  const Icon = ICONS[verb.toLowerCase()] ?? ChevronRight;
  return <Icon size={size} strokeWidth={2} className={`shrink-0 ${className}`} aria-hidden />;
}
