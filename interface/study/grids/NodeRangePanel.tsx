/*
 * Sets the range that the acting side submitted at the root beside what remains of it at the
 * current node, first as two grids over the starting hands and then combo by combo for the chosen
 * hand. Both grids share one chosen hand, which the caller holds, so a click in either moves both
 * and the detail below. The submitted range decides which combos the detail lists, and the node
 * only supplies their reach.
 */
import type { SolveViewerNode } from '../../../poker/solverNode';
import { classComboWeights, parseWeightedCombos } from '../../../poker/weightedCombos';
import type { SolveSpot } from '../../../study/solves';
import { streetOfBoard } from '../../../study/solves';
import { ComboGrid } from '../ranges/ComboGrid';
import { ChartPair } from './ChartPair';
import { LabelledRangeGrid } from './LabelledRangeGrid';

type NodeRangePanelProps = {
  root: SolveSpot;
  node: SolveViewerNode;
  handClass: string;
  onClassChange: (handClass: string) => void;
};

/** What the player to act began the street with, and what is left of it here. */
export function NodeRangePanel({ root, node, handClass, onClassChange }: NodeRangePanelProps) {
  // The side comes from the node and the range from the root, so stepping to a node where the
  // other side acts swaps both charts.
  const submitted = parseWeightedCombos(node.actor === 'oop' ? root.oop_range : root.ip_range);
  // Empty when the chosen hand was never submitted. The section below then asks for another hand
  // instead of drawing empty combo grids.
  const combos = submitted[handClass] ?? [];
  // Keyed by combo because the two lists need not hold the same ones. A submitted combo that the
  // node doesn't list is looked up here in vain and shown with reach 0, so both figures keep the
  // same combos.
  const reaches = new Map((node.combos[handClass] ?? []).map(({ combo, input_weight }) => [combo, input_weight]));
  const street = streetOfBoard(node.board);
  const choice = { handClass, onClassChange };
  return (
    <div className="@container h-full overflow-y-auto px-4 pt-1">
      {/* The next section shows its head below the charts, however they stand. */}
      <div className="h-[calc(100%-64px)] @max-[540px]:h-[calc(200%-104px)] @max-[540px]:[--chart-height:calc(50%-12px)]">
        <ChartPair>
          <LabelledRangeGrid
            title="Starting range"
            subtitle={`${root.positions[node.actor]} submitted`}
            weights={classComboWeights(submitted, node.board)}
            color={[238, 123, 48]}
            {...choice}
          />
          <LabelledRangeGrid
            title="Node range"
            subtitle={node.history.length > 0 ? `After ${node.history.join(' / ')}` : `At ${street} root`}
            weights={classComboWeights(node.combos, node.board)}
            color={[75, 222, 128]}
            {...choice}
          />
        </ChartPair>
      </div>
      <section aria-label="Reach by combination" className="pt-4 pb-6">
        <p className="type-caption text-text-2">Reach by combination</p>
        <h3 className="mb-3 font-semibold text-[17px] leading-6">
          {handClass} {combos.length} submitted
        </h3>
        {combos.length > 0 ? (
          <div className="flex flex-wrap gap-8">
            {[
              { caption: 'Submitted weight', shown: combos },
              {
                caption: 'Reach at this node',
                shown: combos.map(({ combo }) => ({ combo, weight: reaches.get(combo) ?? 0 })),
              },
            ].map(({ caption, shown }) => (
              <figure key={caption}>
                <figcaption className="type-small mb-2 text-text-2">{caption}</figcaption>
                <ComboGrid handClass={handClass} combos={shown} board={node.board} size="md" showWeight />
              </figure>
            ))}
          </div>
        ) : (
          <p className="text-text-2">Select a hand in the submitted range.</p>
        )}
      </section>
    </div>
  );
}
