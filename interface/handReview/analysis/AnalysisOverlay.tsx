/*
 * Lays a progress screen over the table while an analysis runs, and lets other parts ask whether a
 * state counts as running. The table of lines is the source for both: a state is running when it
 * has a line there. Up to the last state the overlay shows that line. In "llm" it shows the
 * model's thoughts and, below them, the words of the analysis as they stream in.
 */
import { AnimatePresence, motion } from 'motion/react';
import { useEffect } from 'react';
import { useReasoningTicker } from '../../kit/reasoningTicker';
import { classes } from '../../look/classes';
import { ToneBadge } from '../../pieces/ToneBadge';
import { AnalysisOrb } from '../../study';
import type { useHandAnalysis } from '../../studyRuns';
import { scoreColor } from '../share/HandScoreBadge';

/** What the service does, by the state of the analysis. */
const RUNNING_LINES = {
  parsing: 'Parsing hand...',
  building: 'Building hand structure...',
  snapshots: 'Generating decision points...',
  solving: 'Running GTO solver...',
  llm: 'Generating insights...',
};
/**
 * Follows the keys above, so a new running state needs just its line there.
 */
type Running = keyof typeof RUNNING_LINES;
type Analysis = ReturnType<typeof useHandAnalysis>;

/**
 * Also narrows the type, which lets the overlay look up the line without a check.
 */
export const isRunning = (status: Analysis['status']): status is Running => status in RUNNING_LINES;

/** Covers the table while its hand is analysed. */
export function AnalysisOverlay({ analysis }: { analysis: Analysis }) {
  const { status, streamingAnalysis } = analysis;
  if (!isRunning(status)) return null;
  // In this state the fixed line gives way to thoughts and first words, and the orb grows from 72
  // to 100.
  const isWriting = status === 'llm';
  return (
    <div role="status" className="absolute inset-0 z-10 grid place-items-center overflow-y-auto bg-ground p-6">
      <div className="flex max-w-md flex-col items-center gap-3 text-center">
        <AnalysisOrb size={isWriting ? 100 : 72} />
        {isWriting ? <Thoughts reasoning={analysis.modelReasoning} /> : <p>{RUNNING_LINES[status]}</p>}
        {!isWriting && <p className="type-small text-text-2">This may take a few moments</p>}
        {isWriting && <FirstWords words={streamingAnalysis} />}
      </div>
    </div>
  );
}

/** The newest thought, each for long enough to be read. */
function Thoughts({ reasoning: { text, isThinking } }: { reasoning: Analysis['modelReasoning'] }) {
  // The ticker stands between the incoming text and the screen: both effects feed it, and what is
  // drawn is its own displayReasoning, which may lag behind the props.
  const { displayReasoning, enqueue, setThinking } = useReasoningTicker();
  useEffect(() => enqueue(text), [text, enqueue]);
  useEffect(() => setThinking(isThinking), [isThinking, setThinking]);
  // Asks the ticker and not the prop, so the line goes away when the ticker says so.
  if (!displayReasoning.isThinking) return null;
  // Before the first thought the general line fills the gap. The line is also the key below, so a
  // new text fades in as the old one leaves.
  const line = displayReasoning.text || RUNNING_LINES.llm;
  return (
    <AnimatePresence mode="wait" initial={false}>
      <motion.p
        key={line}
        initial={{ opacity: 0, y: 8 }}
        animate={{ opacity: 1, y: 0 }}
        exit={{ opacity: 0, y: -8 }}
        transition={{ duration: 0.35 }}
      >
        {line}
      </motion.p>
    </AnimatePresence>
  );
}

/**
 * Of a decision's comment. The rest is cut off without a mark.
 */
const MOST_LETTERS = 120;

/** As on a badge, but good scores stand out from the words around them. */
const scoreTone = (score: number) => (score >= 60 && score < 80 ? 'text-accent' : scoreColor(score));

/** What is written so far. */
function FirstWords({ words: { headline, tlDr, handScore, snapshots } }: { words: Analysis['streamingAnalysis'] }) {
  // Waits for a headline or a score; a summary or decisions alone show nothing yet. A score of 0
  // counts as none.
  if (!headline && !handScore) return null;
  // The list of decisions may have gaps while it fills, and these are skipped. Places still count
  // them: the third decision without a street is labelled #3.
  return (
    <div className="w-full space-y-2 text-left">
      {Boolean(handScore) && <p className={classes('font-bold text-[28px]', scoreTone(handScore!))}>{handScore}</p>}
      {headline && <p className="font-semibold">{headline}</p>}
      {tlDr && <p className="type-small text-text-2">{tlDr}</p>}
      <ul className="space-y-2">
        {snapshots.map(
          (snapshot, place) =>
            snapshot && (
              <motion.li
                // biome-ignore lint/suspicious/noArrayIndexKey: a decision keeps its place
                key={place}
                initial={{ opacity: 0 }}
                animate={{ opacity: 1 }}
                transition={{ delay: place * 0.05 }}
                className="type-small flex items-start gap-2"
              >
                <ToneBadge size="sm">{snapshot.street || `#${place + 1}`}</ToneBadge>
                {snapshot.streetComment?.slice(0, MOST_LETTERS)}
              </motion.li>
            ),
        )}
      </ul>
    </div>
  );
}
