/*
 * Shows an analysis as it comes about, read from the shown hand through `useShownHand`. Until the
 * phase is "llm" there are placeholders for the streets, marked as they are solved. From then on
 * the pieces of the written analysis appear as they stream in.
 */
import { motion } from 'motion/react';
import type { ReactNode } from 'react';
import { scoreColor } from '../../handReview';
import { appear } from '../../look';
import { Card } from '../../pieces/Card';
import { LoadingShape } from '../../pieces/LoadingShape';
import { AnalysisOrb } from '../../study';
import { useShownHand } from '../flow/handFlow';
import type { StreamedSnapshot, ToldHand } from '../flow/toldHand';

/** What is known of an analysis while it is made. */
export function LiveAnalysisPanel() {
  // Every other phase counts as processing, so a new phase would land there too.
  const isWritten = useShownHand(hand => hand.phase === 'llm');
  const progress = useShownHand(hand => hand.progress);
  return (
    <section aria-label="Analysis" className="type-small space-y-3 overflow-y-auto">
      <header>
        <h2 className="font-semibold text-[15px]">Analysis</h2>
        <p className="text-text-2">{isWritten ? 'Generating insights...' : 'Processing hand...'}</p>
      </header>
      {isWritten ? <Writing /> : <Streets {...progress} />}
    </section>
  );
}

/**
 * One card for each street, with the GTO mark once `solved` has it: two streets with one solved
 * give two cards and one mark.
 */
function Streets({ streets, solved }: ToldHand['progress']) {
  // Before the streets are known, three blank blocks take their place, so the panel isn't empty.
  if (streets.length === 0) return [1, 2, 3].map(block => <LoadingShape key={block} className="h-20 rounded-card" />);
  return streets.map(street => (
    <Card key={street} dense className="space-y-2">
      <p className="type-caption flex justify-between text-text-2">
        {street}
        {solved[street] && <span className="text-good">GTO</span>}
      </p>
      <LoadingShape className="h-3" />
      <LoadingShape className="h-3 w-2/3" />
    </Card>
  ));
}

/**
 * Each piece shows once its field is filled. Their order on the screen is fixed, whichever arrives
 * first.
 */
function Writing() {
  // The text is also the key of its paragraph, so each new text mounts a new one and the animation
  // of its entrance plays again.
  const { text, isThinking } = useShownHand(hand => hand.reasoning);
  // `handScore` is tested with `Boolean` because React would print a bare 0. `snapshots` can have
  // gaps, which are skipped, and its index serves as the key so that a late one doesn't shift the
  // others' keys.
  const { headline, handScore, tlDr, snapshots } = useShownHand(hand => hand.streamed);
  return (
    <>
      {isThinking && (
        <div className="flex flex-col items-center gap-4 py-6 text-center">
          <AnalysisOrb size={140} />
          <motion.p key={text} {...appear} role="status" className="text-text-2">
            {text || 'Analyzing the hand...'}
          </motion.p>
        </div>
      )}
      {headline && <Piece title="Headline">{headline}</Piece>}
      {Boolean(handScore) && (
        <Piece title="Score">
          <b className={scoreColor(handScore!)}>{handScore}</b>/100
        </Piece>
      )}
      {tlDr && <Piece title="Summary">{tlDr}</Piece>}
      <ul>
        {snapshots.map(
          (snapshot, place) =>
            // biome-ignore lint/suspicious/noArrayIndexKey: each has its place, whenever it comes
            snapshot && <WrittenSnapshot key={place} snapshot={snapshot} place={place} />,
        )}
      </ul>
    </>
  );
}

const Piece = ({ title, children }: { title: string; children: ReactNode }) => (
  <Card dense>
    <h3 className="type-caption mb-1 text-text-2">{title}</h3>
    {children}
  </Card>
);

/**
 * Without a street the label is a number counted from 1: an `id` of 0 gives #1, and no `id` at
 * place 2 gives #3. The `??` matters here, since `||` would take an `id` of 0 for a missing one.
 * The comment is cut to its first 60 characters to keep to one line.
 */
const WrittenSnapshot = ({ snapshot, place }: { snapshot: StreamedSnapshot; place: number }) => (
  <li className="flex gap-2 py-1">
    <span className="type-caption pt-0.5 text-text-2">{snapshot.street ?? `#${(snapshot.id ?? place) + 1}`}</span>
    {Boolean(snapshot.mistake) && <span>⚠</span>}
    {snapshot.streetComment && <span className="truncate">{snapshot.streetComment.slice(0, 60)}...</span>}
  </li>
);
