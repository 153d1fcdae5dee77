import {
  Activity,
  Eye,
  Flame,
  Hand,
  Layers,
  type LucideIcon,
  Play,
  Shield,
  TrendingDown,
  TrendingUp,
} from 'lucide-react';
import type { ComponentProps } from 'react';
import type { ToneBadge } from '../../../pieces/ToneBadge';
import type { SessionMilestone } from '../../../replay/replayState';

type KindLook = { label: string | null; tone: NonNullable<ComponentProps<typeof ToneBadge>['tone']>; icon: LucideIcon };

/** What a key moment of a session is about, and how its card is marked. */
export const MOMENT_KINDS = {
  start: { label: 'Session Start', tone: 'neutral', icon: Play },
  end: { label: 'Session End', tone: 'neutral', icon: Activity },
  bluff: { label: 'Bluff', tone: 'max', icon: Flame },
  hero: { label: 'Hero Call', tone: 'hero', icon: Shield },
  fold: { label: 'Fold', tone: 'neutral', icon: Hand },
  trap: { label: 'Trap', tone: 'hero', icon: Eye },
  aggression: { label: 'Aggression', tone: 'max', icon: Layers },
  value: { label: 'Value', tone: 'plain', icon: TrendingUp },
  cooler: { label: 'Cooler', tone: 'max', icon: TrendingDown },
  neutral: { label: null, tone: 'neutral', icon: Activity },
  win: { label: null, tone: 'neutral', icon: TrendingUp },
  loss: { label: null, tone: 'neutral', icon: TrendingDown },
  event: { label: null, tone: 'neutral', icon: Activity },
} satisfies Record<string, KindLook>;

export type MomentKind = keyof typeof MOMENT_KINDS;

/** The first word that the title has decides: a "bluff catch" is about the bluff. */
const TITLE_WORDS: [words: RegExp, kind: MomentKind][] = [
  [/session start/, 'start'],
  [/session end/, 'end'],
  [/bluff/, 'bluff'],
  [/hero|call down|thin call/, 'hero'],
  [/fold|laydown/, 'fold'],
  [/trap|slowplay/, 'trap'],
  [/jam|shove|all-in|all in|squeeze|3-bet/, 'aggression'],
  [/value|catch|clean|disciplined/, 'value'],
  [/cooler|unlucky|bad beat/, 'cooler'],
];

export function momentKind({ type, title = '' }: SessionMilestone): MomentKind {
  if (type === 'start' || type === 'end') return type;
  const told = TITLE_WORDS.find(([words]) => words.test(title.toLowerCase()))?.[1];
  return told ?? (isMomentKind(type) ? type : 'event');
}

const isMomentKind = (type: unknown): type is MomentKind =>
  typeof type === 'string' && Object.hasOwn(MOMENT_KINDS, type);
