/*
 * Shows a small spark while a coach is there and the current snapshot yields suggested questions,
 * which its title lists one per line.
 */
import { Sparkles } from 'lucide-react';
import { useMemo } from 'react';
import { suggestCoachQuestions } from '../../replay/analysis/coachQuestions';
import { getDecisionContext } from '../../replay/analysis/decisionContext';
import { useReplay } from '../../replay/replayStore';

/** Marks a decision about which the coach has something to say. */
export function QuestionSpark() {
  const isCoachThere = useReplay(({ coaches }) => coaches > 0);
  const snapshot = useReplay(replay => replay.getCurrentSnapshot());
  // Worked out even without a coach, because a hook may not stand below the early return. It runs
  // again only for another snapshot object.
  const questions = useMemo(() => suggestCoachQuestions(getDecisionContext(snapshot), snapshot), [snapshot]);
  if (!isCoachThere || questions.length === 0) return null;
  return (
    <span title={questions.map(({ message }) => message).join('\n')} className="animate-loading text-accent">
      <Sparkles size={14} strokeWidth={1.75} aria-label="Worth a question to the coach" />
    </span>
  );
}
