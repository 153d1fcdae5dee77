/*
 * Shows how far the analysis of a hand has come, in one of two ways. A study in flight has its own
 * display of steps; otherwise a running status gets an orb and a line of text, joined in the llm
 * stage by the model's reasoning and partial results. STAGE_TEXTS is both the wording and the test
 * for running, which the analyse button relies on as well.
 */
import { motion } from 'motion/react';
import { useEffect } from 'react';
import { useReasoningTicker } from '../../kit/reasoningTicker';
import { appear } from '../../look/motion';
import { useReplay } from '../../replay/replayStore';
import { AnalysisOrb, StudyProgressSteps } from '../../study';
import { type useHandAnalysis, useStudyInFlight } from '../../studyRuns';

type HandAnalysis = ReturnType<typeof useHandAnalysis>;

/**
 * A status without an entry counts as not running. A new running status needs one here, or the
 * overlay disappears and the button can be pressed during it.
 */
const STAGE_TEXTS: Partial<Record<HandAnalysis['status'], string>> = {
  parsing: 'Parsing hand...',
  building: 'Building hand structure...',
  snapshots: 'Generating decision points...',
  solving: 'Running GTO solver...',
  llm: 'Generating insights...',
};

export const isAnalysisRunning = ({ status }: HandAnalysis) => STAGE_TEXTS[status] !== undefined;

/** Covers the table while its hand is analysed: with the steps of the study, or with what the model writes. */
export function HandAnalysisProgress({ analysis }: { analysis: HandAnalysis }) {
  const { status, studySteps } = analysis;
  const heroCards = useReplay(replay => replay.hand?.preflopSummary?.cards);
  const isInFlight = useStudyInFlight(studySteps);
  // Comes before the check of the status, so a study in flight is shown whatever the status says.
  if (isInFlight) return <StudyProgressSteps steps={studySteps} heroCards={heroCards} />;
  // A study that has its scoredAt no longer covers the table, even if the status is still a
  // running one.
  if (!isAnalysisRunning(analysis) || studySteps?.scoredAt !== undefined) return null;
  return (
    <div
      role="status"
      className="absolute inset-0 z-10 flex flex-col items-center justify-center gap-3 overflow-y-auto bg-ground/90 p-6 text-center"
    >
      <AnalysisOrb size={status === 'llm' ? 100 : 72} />
      <p className="mt-4 font-semibold">{STAGE_TEXTS[status]}</p>
      {status === 'llm' ? (
        <Writing analysis={analysis} />
      ) : (
        <p className="type-small text-text-2">This may take a few moments</p>
      )}
    </div>
  );
}

/** What the model thinks, and what it has written so far. */
function Writing({ analysis }: { analysis: HandAnalysis }) {
  const { modelReasoning, streamingAnalysis } = analysis;
  const { displayReasoning, enqueue, setThinking } = useReasoningTicker();
  // Text and thinking flag go to the ticker in separate effects, each when it changes. What is
  // shown comes back as displayReasoning, so the paragraph follows the ticker and not the stream
  // itself.
  useEffect(() => enqueue(modelReasoning.text), [modelReasoning.text, enqueue]);
  useEffect(() => setThinking(modelReasoning.isThinking), [modelReasoning.isThinking, setThinking]);
  // Partial results: the score is compared with null so that a 0 is shown too, and a decision
  // without a street yet goes by its place, such as #2.
  const { headline, tlDr, handScore, snapshots } = streamingAnalysis;
  return (
    <>
      {displayReasoning.isThinking && (
        <motion.p key={displayReasoning.text} {...appear} className="type-small max-w-md text-text-2">
          {displayReasoning.text || 'Generating insights...'}
        </motion.p>
      )}
      {(headline || handScore !== null) && (
        <div className="max-w-lg">
          {handScore !== null && <p className={`type-figure ${scoreColor(handScore)}`}>{handScore}</p>}
          <p className="font-semibold">{headline}</p>
          <p className="type-small text-text-2">{tlDr}</p>
          <ol className="type-small mt-3 space-y-1 text-left">
            {snapshots.map((snapshot, place) => (
              <motion.li
                // biome-ignore lint/suspicious/noArrayIndexKey: a decision keeps its place
                key={place}
                {...appear}
                transition={{ ...appear.transition, delay: place * 0.05 }}
              >
                <b>{snapshot?.street ?? `#${place + 1}`}</b> {snapshot?.streetComment?.slice(0, 120)}
              </motion.li>
            ))}
          </ol>
        </div>
      )}
    </>
  );
}

/**
 * The bounds belong to the better colour: 80 is good and 79 accent, 40 is caution and 39 bad.
 */
function scoreColor(score: number): string {
  if (score >= 80) return 'text-good';
  if (score >= 60) return 'text-accent';
  return score >= 40 ? 'text-caution' : 'text-bad';
}
