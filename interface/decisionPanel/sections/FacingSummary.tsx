/*
 * Draws the heading of a street and, under it, the situation the player faces as a label with a
 * row of figures. The figures come from describeFacingSituation, or from pot and stack in the
 * snapshot when it gives none.
 */
import { roundTo } from '../../../figures/rounding';
import type { DecisionSnapshot } from '../../../study/decisionSnapshot';
import type { ReplayHand } from '../../replay';
import { describeFacingSituation } from '../../replay/analysis/facingSituation';
import { staggerEntrance } from './entrance';

export const StreetHeader = ({ street }: { street: string }) => {
  if (!street || street === 'blinds') return null;
  return (
    <h3
      {...staggerEntrance(0, 'type-caption flex items-center gap-3 text-text-2 after:h-px after:flex-1 after:bg-line')}
    >
      {street}
    </h3>
  );
};

type FacingSummaryProps = { hand: ReplayHand; actionIndex: number; snapshot: DecisionSnapshot };

/** What the hero is up against, with the figures that matter. */
export function FacingSummary({ hand, actionIndex, snapshot }: FacingSummaryProps) {
  const situation = describeFacingSituation(hand, actionIndex, snapshot);
  // One source or the other, never a mix: a missing situation and an empty list both lead to the
  // snapshot.
  const metrics = situation?.metrics.length ? situation.metrics : snapshotMetrics(snapshot);
  if (!situation?.label && metrics.length === 0) return null;
  return (
    <div className="space-y-1">
      {situation?.label && <h4 {...staggerEntrance(1, 'font-semibold text-[17px] leading-6')}>{situation.label}</h4>}
      {metrics.length > 0 && (
        <dl {...staggerEntrance(1.5, 'type-small flex flex-wrap gap-x-4')}>
          {metrics.map(({ key, value }) => (
            <div key={key} className="flex gap-1.5">
              <dt className="text-text-2">{key}</dt>
              <dd className="font-medium">{value}</dd>
            </div>
          ))}
        </dl>
      )}
    </div>
  );
}

export function snapshotMetrics({ snapshotInput }: DecisionSnapshot): { key: string; value: string }[] {
  const { pot_bb: potBb, stack_bb: stackBb } = snapshotInput ?? {};
  // No pot means no figures at all, which also keeps the division below away from zero.
  if (!potBb) return [];
  // A pot of 6.5 with a stack of 97.5 gives "6.5 BB" and "~15.0"; a whole pot of 6 stays "6 BB".
  // Without a stack the ratio is left out.
  return [
    { key: 'Pot', value: `${Number.isInteger(potBb) ? potBb : roundTo(potBb, 1).toFixed(1)} BB` },
    ...(stackBb ? [{ key: 'SPR', value: `~${roundTo(stackBb / potBb, 1).toFixed(1)}` }] : []),
  ];
}
