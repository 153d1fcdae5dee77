import { AreaChart, Grid3x3, Layers } from 'lucide-react';
import { type ReactNode, useEffect, useMemo } from 'react';
import { formatActionCode } from '../../poker/actionCodes';
import { formatSolverBb } from '../../poker/numberFormats';
import { type SolveSide, thresholdNodeFrequencies } from '../../poker/solverNode';
import {
  type GraphArtifact,
  nodeAt,
  type SolveJob,
  type SolveSpot,
  type SolveViewer,
  STREET_WORDS,
  type StudySelection,
  streetOfBoard,
} from '../../study/solves';
import { classes } from '../look';
import { chooseByArrows } from '../pieces/chooseByArrows';
import type { LedgerReadState } from '../solveReads';
import type { ComboFilter } from '../solves/comboFilter';
import type { EvidenceHighlight } from '../solves/evidence';
import type { PlayedSolvePath } from '../solves/playedPath';
import { EquityDistributionGraph } from './equity/EquityDistributionGraph';
import { ArrivalReachPanel } from './grids/ArrivalReachPanel';
import { useRangeFillPreference } from './grids/cellFill';
import { NodeRangePanel } from './grids/NodeRangePanel';
import { StrategyPanel } from './grids/StrategyPanel';
import { type PathHandlers, SolvedActionPath } from './path/SolvedActionPath';
import type { PendingRunout } from './path/solvedPath';
import { SolveStateView } from './SolveStateView';
import { defaultNodeSelection, mainCombo } from './selection';

export type StudyMode = 'strategy' | 'equity' | 'ranges';

type StudyViewProps = PathHandlers & {
  job: SolveJob | null;
  root: SolveSpot;
  selection: StudySelection;
  onSelectionChange: (selection: StudySelection) => void;
  mode: StudyMode;
  onModeChange: (mode: StudyMode) => void;
  graphTrail: readonly GraphArtifact[];
  activeArtifactId: string | null;
  pendingTransition: PendingRunout | null;
  evidenceHighlight: EvidenceHighlight | null;
  comboFilter: ComboFilter | null;
  /** Action codes. */
  villainLens: string | null;
  actionFilter: string | null;
  /** Of the node that is shown. */
  read: LedgerReadState;
  /** By solve key. */
  playedLines: ReadonlyMap<string, PlayedSolvePath>;
  heroActor: SolveSide | null;
  timeline?: ReactNode;
  /** Reads a solve again that could not be read. */
  onRetry?: () => void;
};

/** One solved street: the way to a decision, and what both players hold and do there. Whoever shows it keeps its state. */
export function StudyView(props: StudyViewProps) {
  const viewer = props.job?.result?.viewer;
  if (viewer) return <Study {...props} viewer={viewer} />;
  return (
    <div className="flex h-full flex-col overflow-y-auto p-4 sm:p-6">
      {props.timeline}
      <SolveStateView job={props.job} onRetry={props.onRetry} />
    </div>
  );
}

const TABS = [
  { mode: 'strategy', label: 'Strategy', icon: Grid3x3 },
  { mode: 'equity', label: 'Equity', icon: AreaChart },
  { mode: 'ranges', label: 'Ranges', icon: Layers },
] as const;

/** An action that is played less often is noise of the solver. */
const LEAST_FREQUENCY = 0.01;

function Study(props: StudyViewProps & { viewer: SolveViewer }) {
  const { viewer, root, selection, onSelectionChange, mode, onModeChange, heroActor } = props;
  const [fillsByReach, setFillsByReach] = useRangeFillPreference();
  const chosen = nodeAt(viewer, selection.nodeIndex);
  const first = viewer.nodes[0];
  const exact = chosen ?? first;
  const node = useMemo(() => exact && thresholdNodeFrequencies(exact, LEAST_FREQUENCY), [exact]);

  useEffect(() => {
    if (!chosen && first) onSelectionChange(defaultNodeSelection(first));
  }, [chosen, first, onSelectionChange]);
  if (!node) return null;

  const street = STREET_WORDS[streetOfBoard(node.board)];
  const stack = node.actor === 'oop' ? node.stack_oop : node.stack_ip;
  const chips = [
    { label: 'pot', value: formatSolverBb(node.pot) },
    { label: 'stack', value: formatSolverBb(stack) },
    { label: 'spr', value: (Math.min(node.stack_oop, node.stack_ip) / Math.max(node.pot, 1)).toFixed(1) },
  ];
  const chooseClass = (handClass: string) =>
    onSelectionChange({ nodeIndex: node.node_index, handClass, combo: mainCombo(node, handClass) });

  return (
    <div className="@container flex h-full min-h-0 flex-col">
      <header className="shrink-0 border-line border-b px-4 pt-4 sm:px-6 low:pt-2">
        <SolvedActionPath
          {...props}
          node={node}
          trail={props.graphTrail}
          shownId={props.activeArtifactId}
          pending={props.pendingTransition}
          heroSide={heroActor}
        />
        <div className="mt-3 flex flex-wrap items-end low:mt-1 justify-between gap-x-6 gap-y-2">
          <div className="min-w-0">
            <p className="type-caption text-text-2">
              {viewer.positions[node.actor].toUpperCase()} decision · {street}
            </p>
            <h2 className="type-title">{node.history.map(formatActionCode).join(' · ') || `${street} root`}</h2>
          </div>
          <dl className="flex gap-2">
            {chips.map(({ label, value }) => (
              <div
                key={label}
                className="flex items-baseline gap-1.5 rounded-lg bg-white/5 px-2.5 py-1 text-[13px] leading-5"
              >
                <dt className="text-text-2">{label}</dt>
                <dd className="font-study">{value}</dd>
              </div>
            ))}
          </dl>
        </div>
        <div className="mt-1 flex flex-wrap items-center justify-between gap-x-6">
          <div role="tablist" aria-label="Study" onKeyDown={chooseByArrows} className="-mx-2 flex">
            {TABS.map(({ mode: tab, label, icon: Icon }) => (
              <button
                key={tab}
                type="button"
                role="tab"
                aria-selected={mode === tab}
                tabIndex={mode === tab ? 0 : -1}
                onClick={() => onModeChange(tab)}
                className={classes(
                  'type-small -outline-offset-2 flex h-10 items-center gap-2 border-b-2 px-3 font-medium transition',
                  mode === tab ? 'border-accent text-text' : 'border-transparent text-text-2 hover:text-text',
                )}
              >
                <Icon size={16} strokeWidth={1.75} aria-hidden />
                {label}
              </button>
            ))}
          </div>
          {props.timeline}
        </div>
      </header>
      <div className="min-h-0 flex-1 overflow-y-auto p-4 sm:p-6">
        <div className="mx-auto max-w-[1360px]">
          {mode === 'strategy' && (
            <div className="grid items-end gap-8 @min-[900px]:grid-cols-2">
              <StrategyPanel
                node={node}
                viewer={viewer}
                handClass={selection.handClass}
                combo={selection.combo}
                onClassChange={chooseClass}
                onComboChange={(handClass, combo) =>
                  onSelectionChange({ nodeIndex: node.node_index, handClass, combo, comboActor: node.actor })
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
                fillsByReach={fillsByReach}
              />
            </div>
          )}
          {mode === 'equity' && <EquityDistributionGraph read={props.read} root={root} />}
          {mode === 'ranges' && (
            <NodeRangePanel
              root={root}
              node={node}
              handClass={selection.handClass}
              onClassChange={handClass => onSelectionChange({ nodeIndex: node.node_index, handClass, combo: null })}
            />
          )}
        </div>
      </div>
    </div>
  );
}
