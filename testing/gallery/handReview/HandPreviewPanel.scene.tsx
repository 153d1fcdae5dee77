/*
 * Shows the preview panel in its drawer layout, with a two-player hand that is given a short
 * analysis with one mistake; changes to its tags are ignored.
 */
import { HandPreviewPanel } from '../../../interface/handReview';
import { handOfTwo } from '../examples/hands';

export const room = 'window';

const ANALYSIS = {
  headline: 'A thin value bet that only better hands call',
  tlDr: 'Check behind: the river card completes every draw.',
  handScore: 62,
  mistakes: [{ snapshotIndex: 0, street: 'river', action: 'Bet 12BB', headline: 'Too thin', description: 'Check.' }],
};
const HAND = { ...handOfTwo, analysis: ANALYSIS };

export const Scene = () => <HandPreviewPanel hand={HAND} tags={['review']} onTagsChange={() => {}} layout="drawer" />;
