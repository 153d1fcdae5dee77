/*
 * Shows a block's origin as one dotted line, and the details in a floating card attached to it.
 */
import { planCitationDetails, planCitationSummary } from '../../drills/planCitation';
import type { PlanBlock } from '../../drills/trainingPlan';
import { FloatingCard } from '../pieces/FloatingCard';

/** Where a block comes from, with all of it for whoever asks. */
export function PlanCitation({ block }: { block: PlanBlock }) {
  const summary = planCitationSummary(block);
  // The summary decides: without one nothing is drawn, whatever details there may be.
  if (!summary) return null;
  // Title and meta form the key together, so entries may share a title as long as their meta
  // differs.
  const details = (
    <>
      <p className="type-caption text-text-2">Why this block</p>
      <ul className="mt-2 space-y-2">
        {planCitationDetails(block).map(({ title, meta }) => (
          <li key={`${title} ${meta}`}>
            <p className="type-small font-medium">{title}</p>
            {meta && <p className="text-[12px] text-text-2 leading-[18px]">{meta}</p>}
          </li>
        ))}
      </ul>
    </>
  );
  // A button can take the focus, though this one has no click handler of its own. Its `aria-label`
  // is read in place of the summary.
  return (
    <FloatingCard content={details} placement="bottom-start" className="w-[300px] p-4" isUntouchable>
      <button
        type="button"
        aria-label="Where this block came from"
        className="type-small min-h-8 max-w-full cursor-help truncate rounded text-left text-text-2 underline decoration-white/25 decoration-dotted underline-offset-4"
      >
        {summary}
      </button>
    </FloatingCard>
  );
}
