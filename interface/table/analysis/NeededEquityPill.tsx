/*
 * Shows the equity needed for a call as a small button, whose floating card holds both read-outs
 * of the same odds. The card is wider when there is a minimum defence to stand beside the price.
 */
import type { DecisionPotOdds } from '../../../study/decisionSnapshot';
import { classes } from '../../look/classes';
import { FloatingCard } from '../../pieces/FloatingCard';
import { MinimumDefensePill, PotOddsPill } from './PotOddsReadouts';
import { potOddsView } from './potOdds.view';

/** The equity that a call needs, with the whole price on hover. */
export function NeededEquityPill({ potOdds }: { potOdds: DecisionPotOdds }) {
  const view = potOddsView(potOdds);
  // Covers both a missing bet and a missing figure. An equity of zero still shows, as it arrives
  // here as the text `0.0%`.
  if (!view?.neededEquity) return null;
  return (
    <FloatingCard
      placement="top"
      className={classes('flex gap-5 p-4', view.minimumDefence ? 'w-[520px]' : 'w-[340px]')}
      content={
        <>
          <PotOddsPill potOdds={potOdds} bare />
          {view.minimumDefence && <span className="w-px shrink-0 bg-line-strong" />}
          <MinimumDefensePill potOdds={potOdds} />
        </>
      }
    >
      <button type="button" className="type-small h-8 rounded-control px-2 text-text-2 transition hover:bg-card-hover">
        Need{' '}
        <span className={classes('font-semibold', view.isGood ? 'text-good' : 'text-text')}>{view.neededEquity}</span>
      </button>
    </FloatingCard>
  );
}
