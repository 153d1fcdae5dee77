/*
 * Turns the state of one hand row into its lowest line. A finished hand gets its mistakes and, if
 * there is any, its loss; other states get their label. While the hand is being worked on, the
 * label is joined by the loss found so far, a strip of streets and the time, as far as these are
 * there.
 */
import { formatStudyBb } from '../../../poker/numberFormats';
import { lossText } from '../../../study/lossOfHand';
import { mistakesText } from '../../../study/mistakeSummary';
import { classes } from '../../look';
import type { HandRowView } from './analyzedHandRow.view';

type AnalysisProgressSummaryProps = Pick<
  HandRowView,
  | 'status'
  | 'score'
  | 'mistakes'
  | 'inaccuracies'
  | 'gradedDecisions'
  | 'decisions'
  | 'preflopMistakes'
  | 'lossBb'
  | 'soFar'
  | 'streets'
  | 'played'
>;

/** What came out of an analysis, or how far it is. */
export function AnalysisProgressSummary({ status, ...row }: AnalysisProgressSummaryProps) {
  const { score, mistakes, inaccuracies, gradedDecisions, decisions, preflopMistakes, lossBb, streets, played } = row;
  if (status.key === 'done') {
    // Finished but without a grade: the line is left out instead of showing zeros.
    if (score === null || mistakes === null) return null;
    return (
      <span className="block text-text-2">
        {mistakesText({ mistakes, inaccuracies, gradedDecisions, decisions, preflopMistakes })}
        {lossBb > 0 && ` ${lossText(lossBb)}`}
      </span>
    );
  }
  return (
    <span className="block text-text-2">
      <span className="flex justify-between gap-2">
        {status.label}
        {status.key === 'working' && score === null && <LossSoFar soFar={row.soFar} />}
      </span>
      {status.key === 'working' && (streets || status.time) && (
        <span className="mt-1 flex items-center gap-2">
          {streets && <StreetProgressStrip streets={streets} played={played} />}
          {status.time && <span className="font-study text-[12px]">{status.time}</span>}
        </span>
      )}
    </span>
  );
}

/**
 * Shows nothing until something is counted. With no mistakes and two inaccuracies the loss is in
 * the caution colour; one mistake is enough for the accent colour. The minus is written here, so
 * `lossBb` is expected as a positive amount.
 */
function LossSoFar({ soFar }: Pick<HandRowView, 'soFar'>) {
  if (!soFar?.count) return null;
  const { mistakes, inaccuracies, lossBb } = soFar;
  if (mistakes + inaccuracies === 0) return <span>No mistakes yet</span>;
  return <span className={mistakes > 0 ? 'text-accent' : 'text-caution'}>−{formatStudyBb(lossBb)}</span>;
}

const ANALYZE_STREETS = ['flop', 'turn', 'river'];
/**
 * Other states, and streets without one, fall back to a dim segment.
 */
const SEGMENTS: Record<string, string> = { ready: 'bg-text', solving: 'bg-white/50 animate-pulse' };

/**
 * The flop is there from the start; turn and river join once they have a state or were played.
 * With flop 'ready', turn 'solving' and all three played, the strip shows one full, one pulsing
 * and one dim segment. When `played` is null, `streets` alone decides about turn and river.
 */
const StreetProgressStrip = ({
  streets,
  played,
}: {
  streets: Partial<Record<string, string>>;
  played: string[] | null;
}) => (
  <span className="flex flex-1 gap-1" aria-hidden>
    {ANALYZE_STREETS.filter(street => street === 'flop' || streets[street] || played?.includes(street)).map(street => (
      <span
        key={street}
        className={classes('h-1 max-w-10 flex-1 rounded-full', SEGMENTS[streets[street] ?? ''] ?? 'bg-white/12')}
      />
    ))}
  </span>
);
