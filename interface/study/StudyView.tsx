import { AreaChart, Grid3x3, Layers } from 'lucide-react';
import { type ReactNode, useEffect, useMemo } from 'react';
import { formatActionCode } from '../../poker/actionCodes';
import type { NodeEquity } from '../../poker/nodeEquity';
import { formatSolverBb } from '../../poker/numberFormats';
import { type SolveSide, type SolveViewerNode, thresholdNodeFrequencies } from '../../poker/solverNode';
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
import type { ComboFilter } from '../solves/comboFilter';
import type { EvidenceHighlight } from '../solves/evidence';
import type { PlayedSolvePath } from '../solves/playedPath';
import { StudyCard } from '../table';
import { EquityDistributionGraph } from './equity/EquityDistributionGraph';
import { ArrivalReachPanel } from './grids/ArrivalReachPanel';
import { ChartPair } from './grids/ChartPair';
import { useRangeFillPreference } from './grids/cellFill';
import { NodeRangePanel } from './grids/NodeRangePanel';
import { StrategyPanel } from './grids/StrategyPanel';
import { type PathHandlers, SolvedActionPath } from './path/SolvedActionPath';
import type { PendingRunout } from './path/solvedPath';
import { NextStreetState, SolveStateView } from './SolveStateView';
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
  nodeRead: { nodeIndex: number; read: NodeEquity } | null;
  /** By solve key. */
  playedLines: ReadonlyMap<string, PlayedSolvePath>;
  heroActor: SolveSide | null;
  /** The player's own starting hand. */
  ownClass: string | null;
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
  const { viewer, selection, onSelectionChange, pendingTransition: pending } = props;
  const chosen = nodeAt(viewer, selection.nodeIndex);
  const first = viewer.nodes[0];
  const exact = chosen ?? first;
  const node = useMemo(() => exact && thresholdNodeFrequencies(exact, LEAST_FREQUENCY), [exact]);

  useEffect(() => {
    if (!chosen && first) onSelectionChange(defaultNodeSelection(first));
  }, [chosen, first, onSelectionChange]);
  if (!node) return null;

  return (
    <div className="flex h-full min-h-0 flex-col">
      <header className="@container shrink-0 border-line border-b px-4">
        <div className="flex items-center gap-3 pt-2 pb-1">
          <Board cards={pending ? pending.root.board : node.board} />
          <SolvedActionPath
            {...props}
            node={node}
            trail={props.graphTrail}
            shownId={props.activeArtifactId}
            pending={pending}
            heroSide={props.heroActor}
          />
        </div>
        <div className="flex h-10 items-center gap-4 @max-[900px]:gap-3">
          <ViewTabs mode={props.mode} onChange={props.onModeChange} />
          {pending ? <div className="flex-1" /> : <Decision node={node} viewer={viewer} />}
          {props.timeline}
        </div>
      </header>
      <div className="min-h-0 flex-1">
        {pending ? (
          <div className="flex h-full overflow-y-auto p-4">
            <NextStreetState pending={pending} onRetry={props.onPendingRetry} />
          </div>
        ) : (
          <Charts {...props} node={node} />
        )}
      </div>
    </div>
  );
}

const Board = ({ cards }: { cards: readonly string[] }) => (
  <section aria-label="Board" className="flex shrink-0 gap-1">
    {cards.map(card => (
      <StudyCard key={card} card={card} size="sm" />
    ))}
  </section>
);

const ViewTabs = ({ mode, onChange }: { mode: StudyMode; onChange: (mode: StudyMode) => void }) => (
  <div role="tablist" aria-label="Study" onKeyDown={chooseByArrows} className="-mx-2 flex h-full shrink-0">
    {TABS.map(({ mode: tab, label, icon: Icon }) => (
      <button
        key={tab}
        type="button"
        role="tab"
        title={label}
        aria-selected={mode === tab}
        tabIndex={mode === tab ? 0 : -1}
        onClick={() => onChange(tab)}
        className={classes(
          'type-small -outline-offset-2 flex h-full items-center gap-1.5 border-b-2 px-2.5 font-medium transition',
          mode === tab ? 'border-accent text-text' : 'border-transparent text-text-2 hover:text-text',
        )}
      >
        <Icon size={16} strokeWidth={1.75} className="@min-[700px]:@max-[900px]:hidden" aria-hidden />
        <span className="@max-[700px]:sr-only">{label}</span>
      </button>
    ))}
  </div>
);

/** Whose turn it is after what, and for how much they play. */
function Decision({ node, viewer }: { node: SolveViewerNode; viewer: SolveViewer }) {
  const street = STREET_WORDS[streetOfBoard(node.board)];
  const figures = [
    { label: 'pot', value: formatSolverBb(node.pot) },
    { label: 'stack', value: formatSolverBb(node.actor === 'oop' ? node.stack_oop : node.stack_ip) },
    { label: 'spr', value: (Math.min(node.stack_oop, node.stack_ip) / Math.max(node.pot, 1)).toFixed(1) },
  ];
  return (
    <div className="flex min-w-0 flex-1 items-baseline gap-3 whitespace-nowrap text-[13px]">
      <p className="shrink-0 font-semibold">
        {viewer.positions[node.actor].toUpperCase()} decision · {street}
      </p>
      <h2 className="min-w-0 truncate text-text-2 @max-[1000px]:sr-only">
        {node.history.map(formatActionCode).join(' · ') || `${street} root`}
      </h2>
      <dl className="flex shrink-0 gap-3">
        {/* The path tells the stacks, too. */}
        {figures.map(({ label, value }) => (
          <div key={label} className="flex items-baseline gap-1 @max-[900px]:nth-2:hidden @max-[700px]:nth-3:hidden">
            <dt className="text-text-2">{label}</dt>
            <dd className="font-study">{value}</dd>
          </div>
        ))}
      </dl>
    </div>
  );
}

function Charts(props: StudyViewProps & { viewer: SolveViewer; node: SolveViewerNode }) {
  const { viewer, node, root, selection, onSelectionChange, mode, heroActor, ownClass } = props;
  const [fillsByReach, setFillsByReach] = useRangeFillPreference();
  const nodeIndex = node.node_index;
  const chooseClass = (handClass: string) =>
    onSelectionChange({ nodeIndex, handClass, combo: mainCombo(node, handClass) });
  if (mode === 'strategy') {
    return (
      <div className="h-full overflow-y-auto px-4 pt-1 pb-3">
        <ChartPair>
          <StrategyPanel
            node={node}
            viewer={viewer}
            handClass={selection.handClass}
            ownClass={node.actor === heroActor ? ownClass : null}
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
  if (mode === 'ranges') {
    return (
      <NodeRangePanel
        root={root}
        node={node}
        handClass={selection.handClass}
        onClassChange={handClass => onSelectionChange({ nodeIndex, handClass, combo: null })}
      />
    );
  }
  return (
    <div className="@container h-full overflow-y-auto p-4 sm:p-6">
      <div className="mx-auto max-w-[1360px]">
        <EquityDistributionGraph
          nodeRead={props.nodeRead?.nodeIndex === nodeIndex ? props.nodeRead.read : null}
          root={root}
        />
      </div>
    </div>
  );
}
