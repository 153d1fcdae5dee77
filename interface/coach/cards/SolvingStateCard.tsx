import { Brain, Clock, Lightbulb, MessageCircle } from 'lucide-react';
import { classes } from '../../look';
import { LoadingShape } from '../../pieces/LoadingShape';
import { HandSummaryCard } from './HandSummaryCard';

const LABELS = [
  { label: 'Insight', icon: Lightbulb },
  { label: 'Chat', icon: MessageCircle },
  { label: 'Solver', icon: Brain },
  { label: 'Timeline', icon: Clock },
];

/** Stands in the place of the column until the first analysis of a hand is there. */
export const SolvingStateCard = ({ showSummary = true }: { showSummary?: boolean }) => (
  <div aria-busy className="flex flex-col gap-4">
    <div className="flex gap-4 border-line border-b pb-2.5" aria-hidden>
      {LABELS.map(({ label, icon: Icon }, place) => (
        <span
          key={label}
          className={classes('type-small flex items-center gap-1.5 font-medium', place > 0 && 'text-text-2 opacity-60')}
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

export const GradingPlaceholder = ({ text = 'Grading this decision' }: { text?: string }) => (
  <div role="status" className="space-y-2">
    <p className="type-small text-text-2">{text}</p>
    {['w-full', 'w-11/12', 'w-3/5'].map(width => (
      <LoadingShape key={width} className={`h-3 ${width}`} />
    ))}
  </div>
);
