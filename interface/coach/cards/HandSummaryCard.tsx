import { classes } from '../../look';
import type { HandAnalysisRecord } from '../../replay';
import { handSummaryView } from './handSummary.view';

type HandSummaryCardProps = { analysisData: HandAnalysisRecord | null; stage?: string | null };

const CIRCUMFERENCE = 100.5;
const DOTS = { mistake: 'bg-accent', inaccuracy: 'bg-caution' };

/** A hand's score and its mistakes, in two lines. */
export function HandSummaryCard({ analysisData, stage = null }: HandSummaryCardProps) {
  const { summary, isSummaryComing, score, counts, hasCounts, isSolving, dot } = handSummaryView(analysisData, stage);
  if (!summary && stage === null) return null;
  return (
    <section aria-label="Hand summary" className="flex items-start gap-3 rounded-xl border border-line bg-card p-3">
      <ScoreRing score={score} />
      <div className="min-w-0 flex-1">
        {summary ? (
          <p className="type-small line-clamp-2" title={summary}>
            {summary}
          </p>
        ) : (
          isSummaryComing && (
            <>
              <Bar className="w-full" />
              <Bar className="w-[72%]" />
            </>
          )
        )}
        {isSolving ? (
          <Bar className="w-1/3" />
        ) : (
          hasCounts && (
            <p className="type-small mt-0.5 flex items-center gap-1.5 text-text-2">
              {dot && <span className={classes('size-1.5 rounded-full', DOTS[dot])} />}
              {counts}
            </p>
          )
        )}
      </div>
    </section>
  );
}

const ScoreRing = ({ score }: { score: number | null }) => (
  <div className="relative size-10 shrink-0" title="Hand Score">
    <svg viewBox="0 0 40 40" className="-rotate-90" aria-hidden>
      <circle cx="20" cy="20" r="16" fill="none" strokeWidth="3" className="stroke-line-strong" />
      <circle
        cx="20"
        cy="20"
        r="16"
        fill="none"
        strokeWidth="3"
        strokeLinecap="round"
        strokeDasharray={`${((score ?? 0) / 100) * CIRCUMFERENCE} ${CIRCUMFERENCE}`}
        className={classes('transition-[stroke-dasharray] duration-700', score ? 'stroke-accent' : 'stroke-none')}
      />
    </svg>
    {score !== null && (
      <span className="absolute inset-0 grid place-items-center font-semibold text-[12px]">{score}</span>
    )}
  </div>
);

const Bar = ({ className }: { className: string }) => (
  <div className="flex h-[1.625em] items-center" aria-hidden>
    <div className={classes('h-3 animate-loading rounded bg-white/6', className)} />
  </div>
);
