/*
 * Turns the mistake at the replay's current snapshot into a pill button with a floating card that
 * tells more. The analysis and the snapshot's index are read from the store, `mistakeAt` joins
 * them, and the severity gives the wording and the colour. Nothing is drawn without a mistake or
 * without a severity.
 */
import { TriangleAlert } from 'lucide-react';
import { classes } from '../../look/classes';
import { FloatingCard } from '../../pieces/FloatingCard';
import { mistakeAt } from '../../replay/analysis/mistakeAt';
import { useReplay } from '../../replay/replayStore';
import { MistakeBadge } from '../analysis/MistakeBadge';
import { mistakeKind } from '../analysis/mistake.view';

/** Stands in the bar while the replay is at a decision that cost money. */
export function MistakeMarker() {
  const analysis = useReplay(({ analysisData }) => analysisData);
  // A plain number, so a change in the store that leaves the index as it is gives no reason to
  // draw again.
  const snapshotIndex = useReplay(replay => replay.getCurrentSnapshotIndex());
  const mistake = mistakeAt(analysis, snapshotIndex);
  if (!mistake?.severity) return null;

  // Serves as the button's text and picks its colour: 'Inaccuracy' gets the caution colour, other
  // kinds the red one.
  const kind = mistakeKind(mistake.severity);
  return (
    <FloatingCard
      content={<MistakeBadge mistake={mistake} isVisible />}
      placement="top"
      openAfterMs={0}
      opensByClick
      className="w-[280px] border-0! shadow-none!"
    >
      <button
        type="button"
        className={classes(
          'type-small inline-flex h-8 items-center gap-2 rounded-full px-3 font-semibold transition',
          kind === 'Inaccuracy'
            ? 'bg-caution/12 text-caution hover:bg-caution/20'
            : 'bg-bad/16 text-[#ff8a7d] hover:bg-bad/25',
        )}
      >
        <TriangleAlert size={16} strokeWidth={1.75} aria-hidden />
        {kind}
      </button>
    </FloatingCard>
  );
}
