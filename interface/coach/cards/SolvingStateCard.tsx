/*
 * Draws the frame of the coach column while there is no analysis to fill it: a row of tab labels
 * that can't be clicked, the summary card in its loading form and a placeholder for the grading.
 */
import { Brain, Clock, Lightbulb, MessageCircle } from 'lucide-react';
import { classes } from '../../look';
import { GradingPlaceholder } from '../../reads';
import { HandSummaryCard } from './HandSummaryCard';

/**
 * Drawn as plain spans and hidden from screen readers. The first looks selected, because places
 * above 0 are dimmed.
 */
const LABELS = [
  { label: 'Insight', icon: Lightbulb },
  { label: 'Chat', icon: MessageCircle },
  { label: 'Solver', icon: Brain },
  { label: 'Timeline', icon: Clock },
];

/** Stands in the place of the column until the first analysis of a hand is there. */
export const SolvingStateCard = ({ showSummary = true }: { showSummary?: boolean }) => (
  <div aria-busy className="flex flex-col gap-4">
    <div className="flex gap-2.5 border-line border-b pb-2.5" aria-hidden>
      {LABELS.map(({ label, icon: Icon }, place) => (
        <span
          key={label}
          className={classes('type-small flex items-center gap-1 font-medium', place > 0 && 'text-text-2 opacity-60')}
        >
          <Icon size={14} strokeWidth={1.75} />
          {label}
        </span>
      ))}
    </div>
    {showSummary && <HandSummaryCard analysisData={null} stage="solving" />}
    <GradingPlaceholder />
  </div>
);
