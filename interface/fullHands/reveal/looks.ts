/*
 * Holds the icons and colour classes of the reveal, looked up by action type, grade or tone. The
 * tone tables are typed as full records, so a new tone without a look fails to compile, while
 * action types are open strings and need a fallback.
 */
import {
  ArrowUpRight,
  Check,
  CircleCheck,
  CircleDot,
  CircleX,
  Layers,
  type LucideIcon,
  Minus,
  TriangleAlert,
  X,
} from 'lucide-react';
import type { WordTone } from '../../../drills/drillWords';
import type { GradePill } from '../../drillPlay/grading/decisionGrade';
import type { DecisionTone } from '../../drillPlay/grading/decisionTexts';

const DRILL_ACTION_ICONS = new Map<string, LucideIcon>([
  ['bet', ArrowUpRight],
  ['raise', ArrowUpRight],
  ['allin', Layers],
  ['call', CircleDot],
  ['check', Check],
  ['fold', X],
]);
/**
 * The lookup is exact and in lower case, with an all-in as "allin"; any other type gets the dash.
 */
export const actionIcon = (type: string) => DRILL_ACTION_ICONS.get(type) ?? Minus;

export const GRADE_TONES: Record<GradePill['tone'], { look: string; Icon: LucideIcon }> = {
  green: { look: 'bg-good/12 text-good', Icon: CircleCheck },
  yellow: { look: 'bg-caution/12 text-caution', Icon: TriangleAlert },
  red: { look: 'bg-bad/15 text-[#ff8d80]', Icon: CircleX },
  grey: { look: 'bg-white/6 text-text-2', Icon: Minus },
};

export const DECISION_LABEL_TONES: Record<DecisionTone, string> = {
  mistake: 'text-accent',
  inaccuracy: 'text-caution',
  correct: 'text-text-2',
  muted: 'text-text-2',
  pending: 'text-text-2',
};

export const WORD_TONES: Record<WordTone, string> = {
  good: 'text-good',
  caution: 'text-caution',
  bad: 'text-[#ff8d80]',
  dim: 'text-text-2',
};
