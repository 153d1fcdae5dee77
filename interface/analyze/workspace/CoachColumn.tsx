import { CoachInterface, SolvingStateCard } from '../../coach';
import { LiveAnalysisPanel } from './LiveAnalysisPanel';

type CoachColumnProps = {
  content: 'results' | 'study' | 'progress';
  /** The steps of its study cover the hand. */
  isStudied: boolean;
};

/** What is said about the hand, beside it. */
export function CoachColumn({ content, isStudied }: CoachColumnProps) {
  if (content === 'results') return <CoachInterface className="flex-1" />;
  if (content === 'study' || isStudied) return <SolvingStateCard showSummary={false} />;
  return <LiveAnalysisPanel />;
}
