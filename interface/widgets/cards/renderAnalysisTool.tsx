/*
 * Draws the analysis that a tag in a text names. The name is looked up in a table of small
 * functions, each of which gets the solver's data and the whole snapshot and returns an element,
 * or something falsy when its data is missing. The entry point turns every such outcome into null,
 * so an unknown tag and an empty analysis look the same to the caller.
 */
import type { ReactNode } from 'react';
import { decisionStreetKey } from '../../../study/decisionFacts';
import type { DecisionSnapshot, DecisionSolver } from '../../../study/decisionSnapshot';
import { ActionFrequencyBars } from '../decision/ActionFrequencyBars';
import { BlockerImpactCard } from '../decision/BlockerImpactCard';
import { BoardTextureTags } from '../decision/BoardTextureTags';
import { EquityPanel } from '../decision/EquityPanel';
import { knownEquity } from '../decision/equity.view';
import { OptimalPlayCard } from '../decision/OptimalPlayCard';
import { RangeComposition } from '../ranges/RangeComposition';

type Tool = (solver: DecisionSolver, snapshot: DecisionSnapshot) => ReactNode;

/** The analysis that a text asks for with a tag such as "<equity>". Null where the decision can't give it. */
export function renderAnalysisTool(name: string, snapshot: DecisionSnapshot | null | undefined): ReactNode {
  const tool = TOOLS.get(name);
  // Tools may return false or undefined from their conditions, and `|| null` evens these out.
  return (snapshot?.solver && tool?.(snapshot.solver, snapshot)) || null;
}

const mix: Tool = ({ optimalStrategy, comboStrategy }) => {
  const ofRange = optimalStrategy?.actionFrequencies;
  // Only a missing list makes way for the hand's own actions. An empty list for the range stays
  // and ends in null.
  const actions = ofRange ?? comboStrategy?.topActions ?? [];
  if (actions.length === 0) return null;
  return (
    <figure>
      {/* What a hand does and what its range does may differ widely. */}
      <figcaption className="mb-1 text-[12px] text-text-2 leading-4">{ofRange ? 'Your range' : 'Your hand'}</figcaption>
      <ActionFrequencyBars mix={actions} />
    </figure>
  );
};

/**
 * A share of 0 counts as nothing to show, like a missing one.
 */
const blockers: Tool = ({ blockerImpact }, snapshot) =>
  (blockerImpact?.valueBlockedPct ?? 0) > 0 && <BlockerImpactCard snapshot={snapshot} />;

const boardTexture: Tool = ({ boardAnalysis }) => {
  const textures = boardAnalysis?.textureTags ?? [];
  return textures.length > 0 && <BoardTextureTags textures={textures} />;
};

const optimalAction: Tool = ({ optimalStrategy, evHero }, { heroAction }) => {
  const best = optimalStrategy?.recommendedAction;
  // A size of 0 or none leaves the sizing out, so no "0bb" or "undefinedbb" is printed.
  const size = best?.sizing?.bb;
  return (
    best && (
      <OptimalPlayCard
        action={best.action}
        sizing={size ? `${size}bb` : undefined}
        ev={best.ev}
        mix={optimalStrategy.actionFrequencies ?? []}
        heroAction={heroAction}
        heroEV={evHero}
      />
    )
  );
};

const equity: Tool = ({ rangeAdvantage }, snapshot) => {
  // Inside the function this name stands for the known equity and hides the function itself.
  const equity = knownEquity(snapshot);
  return equity && <EquityPanel equity={equity} rangeAdvantage={rangeAdvantage} />;
};

const heroRange: Tool = ({ heroRange }, snapshot) =>
  Boolean(heroRange?.categories?.length) && (
    <RangeComposition
      categories={heroRange?.categories}
      title="Hero Range Composition"
      street={decisionStreetKey(snapshot)}
    />
  );

/**
 * Several names may lead to one tool. The table must stay below the tools, because they are
 * constants that are read while it is built; the function above reads it only when called.
 */
const TOOLS: ReadonlyMap<string, Tool> = new Map([
  ['mix', mix],
  ['action_frequencies', mix],
  ['blockers', blockers],
  ['board_texture', boardTexture],
  ['optimal_action', optimalAction],
  ['ev_duel', optimalAction],
  ['equity', equity],
  ['range hero', heroRange],
  ['hero_range', heroRange],
]);
