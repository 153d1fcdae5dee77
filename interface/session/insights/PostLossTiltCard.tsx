/*
 * Shows by how many points the hero's decisions got worse after a stack-off loss, next to the two
 * averages behind it. It computes nothing but the rounding: the text and the scores come ready in
 * the data. It draws nothing unless the signal has fired.
 */
import type { TiltAfterLoss } from '../../../insights/sessions/night/signals';
import { InsightCardLede, InsightCardTitle } from '../../pieces/InsightCard';

/** How much worse the hero decided after he had lost a stack. */
export function PostLossTiltCard({ data }: { data: TiltAfterLoss | null }) {
  if (!data?.fired) return null;
  // The minus before the drop is fixed text, so scoreDrop is expected to be positive. Each number
  // is rounded on its own: 60.4, 72.6 and 12.2 show as 60, 73 and -12.
  const { bodyCopy, scoreDrop, postLossMeanScore, baselineMeanScore } = data;
  return (
    <section>
      <InsightCardTitle right="decision quality after a stack-off loss">Post-loss tilt</InsightCardTitle>
      <InsightCardLede>{bodyCopy}</InsightCardLede>
      <div className="flex flex-wrap items-end gap-x-8 gap-y-2">
        <div>
          <p className="type-caption text-text-2">Score drop</p>
          <p className="font-semibold text-[28px] text-caution leading-9">
            -{scoreDrop.toFixed(0)}
            <span className="type-small font-medium"> pts</span>
          </p>
        </div>
        <p className="type-small pb-1.5 text-text-2">
          <b className="font-semibold text-text">{postLossMeanScore.toFixed(0)}</b> after a loss vs{' '}
          <b className="font-semibold text-text">{baselineMeanScore.toFixed(0)}</b> baseline
        </p>
      </div>
    </section>
  );
}
