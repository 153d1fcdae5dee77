/*
 * Lays out the solver's figures for one decision as a column of cards. evidenceOf prepares the
 * values, and each card but one appears only when its value is there. The card of insights is
 * rendered every time and gets the raw solver data, as its widget works out for itself what to
 * say.
 */
import type { DecisionSnapshot } from '../../../study/decisionSnapshot';
import { ExploitAdjustments, NextStreetRunout, RangeCompositionVersus, SolverTagChips } from '../../decisionPanel';
import { Card } from '../../pieces/Card';
import { ActionFrequencyBars, BlockerEffects, EquityPanel, SituationInsights } from '../../widgets';
import { streetOfDecision } from '../cockpitDecision';
import { evidenceOf } from './evidence.view';

/** The solver's figures behind a decision. */
export function EvidenceCards({ decision }: { decision: DecisionSnapshot }) {
  const { solver } = decision;
  const { mix, equity, composition, tags, exploitations, runout, blockers } = evidenceOf(decision);
  // streetOfDecision gives lower case, while the runout is handed the street in capitals.
  const street = streetOfDecision(decision).toUpperCase();
  // Hides sections directly below that have no content, which matters for the card rendered
  // without a condition: its widget may have nothing to say.
  return (
    <div className="space-y-4 [&>section:empty]:hidden">
      {mix && (
        <Card dense>
          <h3 className="type-small mb-2 font-semibold">Action Mix</h3>
          <ActionFrequencyBars mix={mix} />
        </Card>
      )}
      <Card dense>
        <SituationInsights solver={solver} snapshot={decision} />
      </Card>
      {equity && (
        <Card dense>
          <EquityPanel {...equity} compact />
        </Card>
      )}
      {composition && (
        <Card dense>
          <RangeCompositionVersus heroCategories={composition.hero} villainCategories={composition.villain} />
        </Card>
      )}
      {tags && (
        <Card dense>
          <SolverTagChips tags={tags} />
        </Card>
      )}
      {exploitations && (
        <Card dense>
          <ExploitAdjustments exploitations={exploitations} />
        </Card>
      )}
      {runout && (
        <Card dense>
          <NextStreetRunout solver={runout.solver} street={street} board={runout.board} compact />
        </Card>
      )}
      {blockers && (
        <Card dense>
          <BlockerEffects blockerImpact={blockers} snapshot={decision} compact />
        </Card>
      )}
    </div>
  );
}
