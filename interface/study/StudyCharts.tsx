/*
 * Lays out the body of the study for one node: the strategy beside the arrival reach, the ranges,
 * or the equity graph. It keeps no selection of its own: a choice in a grid goes out through
 * `onSelectionChange` with the index of the shown node, and comes back as `selection`. The fill
 * preference is shared by both grids of the strategy mode.
 */
import { useLayoutEffect, useRef } from 'react';
import type { SolveSide, SolveViewerNode } from '../../poker/solverNode';
import { NO_GRADE_REASONS } from '../../study/noGrade';
import { isRareLine } from '../../study/rareLine';
import type { SolveSpot, SolveViewer, StudySelection } from '../../study/solves';
import type { LedgerReadState } from '../solveReads';
import type { ComboFilter } from '../solves/comboFilter';
import type { EvidenceHighlight } from '../solves/evidence';
import { EquityDistributionGraph } from './equity/EquityDistributionGraph';
import { ArrivalReachPanel } from './grids/ArrivalReachPanel';
import { ChartPair } from './grids/ChartPair';
import { useRangeFillPreference } from './grids/cellFill';
import { NodeRangePanel } from './grids/NodeRangePanel';
import { StrategyPanel } from './grids/StrategyPanel';
import { State } from './SolveStateView';
import type { StudyMode } from './StudyHeader';
import { mainCombo } from './selection';

export type StudyChartsProps = {
  root: SolveSpot;
  selection: StudySelection;
  onSelectionChange: (selection: StudySelection) => void;
  mode: StudyMode;
  evidenceHighlight: EvidenceHighlight | null;
  comboFilter: ComboFilter | null;
  /** Action codes. */
  villainLens: string | null;
  actionFilter: string | null;
  /** Of the node that is shown. */
  read: LedgerReadState;
  /**
   * Compared with the node's actor to tell whether the player himself is the one to act.
   */
  heroActor: SolveSide | null;
  /** The player's own starting hand. */
  ownClass: string | null;
  /** The solve has no answer for it here. */
  isOwnUnknown: boolean;
};

/** What both players hold at a decision, and what the one to act does. */
export function StudyCharts(props: StudyChartsProps & { viewer: SolveViewer; node: SolveViewerNode }) {
  const { viewer, node, root, selection, onSelectionChange, mode, heroActor, ownClass } = props;
  const [fillsByReach, setFillsByReach] = useRangeFillPreference();
  const nodeIndex = node.node_index;
  const charts = useLitInView(props.evidenceHighlight, node);
  // A class alone names no combo, so `mainCombo` picks one for it at this node. A combo that is
  // chosen directly is passed on as it is, together with the side that holds it.
  const chooseClass = (handClass: string) =>
    onSelectionChange({ nodeIndex, handClass, combo: mainCombo(node, handClass) });
  // The strategy is that of the side to act, so it gets the player's own class only when that side
  // is his. The reach panel gets the class at every node, with `heroSide` to place it.
  if (mode === 'strategy') {
    return (
      <div ref={charts} className="h-full overflow-y-auto px-4 pt-1 pb-3">
        <ChartPair>
          <StrategyPanel
            node={node}
            viewer={viewer}
            handClass={selection.handClass}
            ownClass={node.actor === heroActor ? ownClass : null}
            isOwnUnknown={props.isOwnUnknown}
            combo={selection.combo}
            onClassChange={chooseClass}
            onComboChange={(handClass, combo) =>
              onSelectionChange({ nodeIndex, handClass, combo, comboActor: node.actor })
            }
            highlight={props.evidenceHighlight}
            actionFilter={props.actionFilter}
            comboFilter={props.comboFilter}
            fillsByReach={fillsByReach}
            onFillChange={setFillsByReach}
          />
          <ArrivalReachPanel
            node={node}
            viewer={viewer}
            highlight={props.evidenceHighlight}
            villainLens={props.villainLens}
            heroSide={heroActor}
            ownClass={ownClass}
            fillsByReach={fillsByReach}
          />
        </ChartPair>
      </div>
    );
  }
  // This panel is given a class in any case: with none selected it is the node's first, and 'AA'
  // if the node has no classes. A choice here clears the combo.
  if (mode === 'ranges') {
    return (
      <NodeRangePanel
        root={root}
        node={node}
        handClass={selection.handClass || (Object.keys(node.classes)[0] ?? 'AA')}
        onClassChange={handClass => onSelectionChange({ nodeIndex, handClass, combo: null })}
      />
    );
  }
  // What is left is the equity mode. On a rare line the reason takes the graph's place, in step
  // with `StudyDecisionPanel`, which asks for no read there.
  return (
    <div className="@container h-full overflow-y-auto p-4 sm:p-6">
      <div className="mx-auto max-w-[1360px]">
        {isRareLine(node) ? (
          <State title={NO_GRADE_REASONS.rare} />
        ) : (
          <EquityDistributionGraph read={props.read} root={root} />
        )}
      </div>
    </div>
  );
}

/** In a narrow place one chart lies below the other. The one with the hands that are lit comes into view. */
function useLitInView(highlight: EvidenceHighlight | null, { actor }: SolveViewerNode) {
  const charts = useRef<HTMLDivElement>(null);
  const side = highlight?.actor;
  // The chart is found by its `aria-label`, so both labels must match those of the panels; without
  // a match, or in another mode, nothing scrolls. With oop to act, a highlight for ip leads to
  // 'Arrival reach'. The effect depends on the side and the actor, so another highlight for the
  // same side does not scroll again, and 'nearest' leaves a chart alone that is already in view.
  useLayoutEffect(() => {
    if (!side) return;
    const label = side === actor ? 'Strategy' : 'Arrival reach';
    charts.current?.querySelector(`section[aria-label="${label}"]`)?.scrollIntoView({ block: 'nearest' });
  }, [side, actor]);
  return charts;
}
