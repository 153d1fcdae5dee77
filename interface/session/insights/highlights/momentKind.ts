/*
 * Decides what a key moment is about and holds the label, tone and icon that go with each kind. A
 * type of start or end settles it at once. After that a studied hand is judged by the action at
 * its costliest mistake, and any other moment by the words of its title, then by its type. What
 * fits nowhere becomes a plain event, so a card has a look in any case.
 */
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
import { type ActionKind, findActionKind } from '../../../../poker/actionCodes';
import type { ToneBadge } from '../../../pieces/ToneBadge';
import { type HandAnalysisRecord, isStudyAnalysis } from '../../../replay/hand/handAnalysis';
import type { SessionMilestone } from '../../../replay/replayState';
import { costliestMistake } from '../../../study/session/costliestMistake';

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

/**
 * Taken from the keys of the table, which "satisfies" keeps as exact names. A new kind needs just
 * an entry there.
 */
export type MomentKind = keyof typeof MOMENT_KINDS;

/** What the player did where it cost him most. A check or a call may have had any reason. */
const PLAYED_KINDS: Partial<Record<ActionKind, MomentKind>> = {
  fold: 'fold',
  bet: 'aggression',
  raise: 'aggression',
  'all-in': 'aggression',
};

/** Where no decision is known the title decides, by the first word that it has: a "bluff catch" is about the bluff. */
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

export function momentKind({ type, title = '' }: SessionMilestone, analysis: HandAnalysisRecord | null): MomentKind {
  if (type === 'start' || type === 'end') return type;
  if (isStudyAnalysis(analysis)) {
    const { mistakes = [], inaccuracies = [] } = analysis!;
    // Inaccuracies compete with the mistakes, so a hand that has no mistake can still be judged by
    // what was played.
    const played = findActionKind(costliestMistake([...mistakes, ...inaccuracies])?.playedActionId);
    // A check or a call has no entry, nor has a hand without a known action. Both end up here as
    // win, loss or event, and the title isn't asked.
    return (played && PLAYED_KINDS[played]) ?? (type === 'win' || type === 'loss' ? type : 'event');
  }
  // The patterns are in small letters, hence the conversion. The first entry that fits wins,
  // wherever its word stands in the title: "Thin value jam" is aggression, as that entry comes
  // before value.
  const told = TITLE_WORDS.find(([words]) => words.test(title.toLowerCase()))?.[1];
  return told ?? (isMomentKind(type) ? type : 'event');
}

/**
 * The type may be any value, and inherited names such as "constructor" must not count.
 */
const isMomentKind = (type: unknown): type is MomentKind =>
  typeof type === 'string' && Object.hasOwn(MOMENT_KINDS, type);
