/*
 * Shows the figures behind the solver's play in one drill spot: equity, range advantage, blockers,
 * runouts and range composition. SpotFigures first checks whether the spot holds such figures and
 * renders nothing if not; in a low window it puts them behind a button whose state is kept in
 * local storage. Figures turns the spot into the snapshot of an analysed hand, which the shared
 * panels read, and leaves out panels whose data or street doesn't fit.
 */
import { useId, useMemo, useState } from 'react';
import type { DrillSpot } from '../../../drills/drillSpot';
import { facingBetBB } from '../../../drills/grading';
import { NextStreetRunout, RangeCompositionVersus, SolverTagChips } from '../../decisionPanel';
import { readLocal, writeLocal } from '../../kit/localStore';
import { useIsLow } from '../../look/useMediaQuery';
import { OpenMark } from '../../pieces/OpenMark';
import { Unfolding } from '../../pieces/Unfolding';
import { BlockerEffects, EquityPanel, knownEquity, SituationInsights } from '../../widgets';
import { Section } from './Section';
import { spotSnapshot } from './spotSnapshot';

/**
 * One key serves every spot, so figures unfolded at one spot are unfolded at the next as well.
 */
const OPEN_KEY = 'drill-figures-open';

/** Why the solver plays so, for who wants to know more than what it plays. In a low window it is folded. */
export function SpotFigures({ spot }: { spot: DrillSpot }) {
  // The hooks stand above both early returns because React needs them in the same order at each
  // render, even when a spot with figures gives way to one without.
  const isLow = useIsLow();
  // Read once, on mount. A missing entry isn't 'true', so the figures start folded.
  const [isOpen, setOpen] = useState(() => readLocal(OPEN_KEY) === 'true');
  const id = useId();
  if (!hasFigures(spot)) return null;
  const figures = <Figures spot={spot} />;
  if (!isLow) return figures;
  function toggle() {
    setOpen(!isOpen);
    // Until the next render isOpen holds the old value, so storage gets the negated one, just as
    // the state does.
    writeLocal(OPEN_KEY, String(!isOpen));
  }
  return (
    <section className="border-line border-t">
      <button
        type="button"
        aria-expanded={isOpen}
        aria-controls={id}
        onClick={toggle}
        className="type-small -outline-offset-2 flex h-11 w-full items-center justify-between font-semibold text-text-2 transition hover:text-text"
      >
        Why the solver plays so
        <OpenMark isOpen={isOpen} />
      </button>
      <Unfolding isOpen={isOpen} id={id}>
        {figures}
      </Unfolding>
    </section>
  );
}

/** Before the flop the charts mostly say it all. */
const hasFigures = (spot: DrillSpot) =>
  Boolean(spot.rangeAdvantage || spot.boardAnalysis || spot.heroRange || spot.villainRange) ||
  spot.handFeatures?.equityVsRange != null ||
  conceptTags(spot).length > 0;

/** Where a hand is before the flop stands above it. */
const conceptTags = ({ solverTags = [] }: DrillSpot) => solverTags.filter(tag => !tag.startsWith('[PREFLOP:SCENARIO:'));

function Figures({ spot }: { spot: DrillSpot }) {
  // Kept for as long as the spot is the same object, so toggling or resizing doesn't rebuild it or
  // hand the panels new objects.
  const snapshot = useMemo(() => spotSnapshot(spot), [spot]);
  const { street, board, stackBB, potBB } = spot;
  // The assertion holds because spotSnapshot fills in the solver part for every spot; its single
  // fields may still be undefined, hence the checks below.
  const { rangeAdvantage, boardAnalysis, handFeatures, blockerImpact, heroRange, villainRange, optimalStrategy } =
    snapshot.solver!;
  const equity = knownEquity(snapshot);
  const isPostflop = street !== 'PREFLOP';
  return (
    <div className="space-y-5">
      {equity && (
        <Section title="Equity">
          <EquityPanel equity={equity} rangeAdvantage={rangeAdvantage} compact />
        </Section>
      )}
      {isPostflop && (rangeAdvantage || boardAnalysis) && (
        <SituationInsights
          // What the next card changes for this hand stands below. The board alone would tell it otherwise.
          solver={{
            rangeAdvantage,
            optimalStrategy,
            boardAnalysis: handFeatures?.nextStreetAnalysis ? null : boardAnalysis,
          }}
          snapshot={{
            street,
            heroStackBB: stackBB,
            potBB,
            snapshotInput: { potOdds: { isFacingBet: facingBetBB(spot) > 0 } },
          }}
        />
      )}
      <SolverTagChips tags={conceptTags(spot)} />
      {(blockerImpact?.combosBlockedPct ?? 0) > 5 && (
        <BlockerEffects blockerImpact={blockerImpact} snapshot={snapshot} compact />
      )}
      {(street === 'FLOP' || street === 'TURN') && (
        <NextStreetRunout solver={snapshot.solver} street={street} board={board} compact />
      )}
      <RangeCompositionVersus heroCategories={heroRange?.categories} villainCategories={villainRange?.categories} />
    </div>
  );
}
