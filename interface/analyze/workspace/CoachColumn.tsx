import { LiveAnalysisPanel } from './LiveAnalysisPanel';

type CoachColumnProps = { content: 'results' | 'study' | 'progress'; isStudied: boolean };

/** What is said about the hand, beside it. */
export function CoachColumn({ content }: CoachColumnProps) {
  if (content === 'results') return null;
  return <LiveAnalysisPanel />;
}
