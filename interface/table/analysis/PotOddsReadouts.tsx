/*
 * Two read-outs of one decision's price: the figures of the call, and the minimum defence as a
 * bar. Each asks `potOddsView` itself and draws nothing when its part is missing, so either can
 * stand alone or share a row with the other.
 */
import type { DecisionPotOdds } from '../../../study/decisionSnapshot';
import { potOddsView } from './potOdds.view';

const FRAME = 'rounded-xl border border-line bg-card p-3';

/** What a call costs and needs. `bare` leaves out the frame, inside another card. */
export function PotOddsPill({ potOdds, bare = false }: { potOdds: DecisionPotOdds; bare?: boolean }) {
  const view = potOddsView(potOdds);
  if (!view) return null;
  // The label is the key of a figure, so labels must differ. A missing figure comes with an empty
  // unit and shows only its dash.
  return (
    <div className={`min-w-0 flex-1 ${bare ? '' : FRAME}`}>
      <Heading title="Pot odds" value={view.category} tone={view.isGood ? 'text-good' : 'text-caution'} />
      <dl className="grid grid-cols-2 gap-x-5 gap-y-1">
        {view.figures.map(({ label, value, unit }) => (
          <div key={label} className="flex items-baseline justify-between gap-2 text-[12px] leading-5">
            <dt className="text-text-2">{label}</dt>
            <dd className="font-semibold">
              {value}
              {unit && <span className="ml-0.5 font-normal text-text-2">{unit}</span>}
            </dd>
          </div>
        ))}
      </dl>
    </div>
  );
}

/** How often one must not fold, so that a bluff with any two cards gains nothing. */
export function MinimumDefensePill({ potOdds }: { potOdds: DecisionPotOdds }) {
  // Null both when nobody has bet and when the figure is missing.
  const defence = potOddsView(potOdds)?.minimumDefence;
  if (!defence) return null;
  // The label may exceed 100% while the bar stops there: a defence of 1.2 reads `120.0%` over a
  // full bar. The thin marker stands where the bar ends.
  return (
    <div className="min-w-0 flex-1">
      <Heading title="Min defense" value={defence.label} />
      <div className="relative my-2.5 h-1.5 rounded-full bg-white/10">
        <div className="h-full rounded-full bg-text-2" style={{ width: `${defence.barPct}%` }} />
        <div className="absolute -inset-y-1 w-px bg-text" style={{ left: `${defence.barPct}%` }} />
      </div>
      <p className="flex justify-between text-[12px] text-text-2 leading-4">
        <span>Defend</span>
        <span>Fold</span>
      </p>
    </div>
  );
}

/**
 * Without a tone the value keeps the colour of the heading.
 */
const Heading = ({ title, value, tone = '' }: { title: string; value: string; tone?: string }) => (
  <h3 className="mb-2 flex justify-between gap-3 font-semibold text-[13px] leading-5">
    {title}
    <span className={tone}>{value}</span>
  </h3>
);
