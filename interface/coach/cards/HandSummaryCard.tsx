/*
 * Draws a hand's result as a score ring beside a summary and a line of counts. handSummaryView
 * turns the analysis and its stage into values and flags, and the card picks between text, loading
 * bars and nothing from them. The two lines are chosen separately, so a finished summary can stand
 * above counts that are still loading.
 */
import { classes } from '../../look';
import { ScoreArc } from '../../pieces/ScoreArc';
import type { HandAnalysisRecord } from '../../replay';
import { handSummaryView } from './handSummary.view';

type HandSummaryCardProps = { analysisData: HandAnalysisRecord | null; stage?: string | null };

/**
 * Keyed by the values of dot other than null; for null no dot is drawn.
 */
const DOTS = { mistake: 'bg-accent', inaccuracy: 'bg-caution' };

/** A hand's score and its mistakes, in two lines. */
export function HandSummaryCard({ analysisData, stage = null }: HandSummaryCardProps) {
  const { summary, isSummaryComing, score, counts, hasCounts, isSolving, dot } = handSummaryView(analysisData, stage);
  // Without a stage a missing summary leaves no card, even if there is a score. With a stage the
  // card stays: null data while 'solving' gives two bars for the summary and one for the counts.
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
  <span title="Hand Score" className="flex shrink-0">
    <ScoreArc score={score} size={40} stroke={3} radius={16} className="text-accent">
      <span className="font-semibold text-[12px] text-text">{score}</span>
    </ScoreArc>
  </span>
);

const Bar = ({ className }: { className: string }) => (
  <div className="flex h-[1.625em] items-center" aria-hidden>
    <div className={classes('h-3 animate-loading rounded bg-white/6', className)} />
  </div>
);
