/*
 * Sets the hero's equity against the other range as a large number, a bar and a pair of figures,
 * and adds the defence section when a bet is faced. The equity view supplies label, verdict and
 * colours, so no thresholds are kept here. Combo strategy, street and the categories of the hero's
 * range only pass through to the defence section.
 */
import type {
  DecisionComboStrategy,
  DecisionPotOdds,
  DecisionRange,
  DecisionSolver,
} from '../../../study/decisionSnapshot';
import { classes } from '../../look';
import { Bar, BarMark } from './Bar';
import { DefenceSection } from './DefenceSection';
import { equityView, type KnownEquity, rangeEdgeOf, rangeEdgeView } from './equity.view';
import { tenths, whole } from './figures';

/**
 * Only the equity is required; each other part is left out or falls back when its data is missing.
 */
export type EquityPanelProps = {
  equity: KnownEquity;
  rangeAdvantage?: DecisionSolver['rangeAdvantage'];
  potOdds?: DecisionPotOdds | null;
  heroRange?: DecisionRange | null;
  comboStrategy?: DecisionComboStrategy | null;
  /** "RIVER" */
  street?: string;
  compact?: boolean;
};

/** How the hero fares against the other range, and against a bet how much of his range he must defend. */
export function EquityPanel({
  equity,
  rangeAdvantage,
  potOdds,
  heroRange,
  comboStrategy,
  street,
  compact = false,
}: EquityPanelProps) {
  // In percent. The villain's share is the rest up to 100, so 62.5 for the hero gives 37.5. The
  // large number uses the coarser format, the line below the bar the finer one.
  const { pct } = equity;
  const { label, verdict, tone } = equityView(equity);
  // Null means that no edge is known. The next line tests for exactly that, so an edge of 0 still
  // gets its text.
  const edge = rangeEdgeOf(rangeAdvantage);
  const range = edge === null ? null : rangeEdgeView(edge);
  return (
    <section className={compact ? 'space-y-3' : 'space-y-4'}>
      <div>
        <div className="flex items-center gap-4">
          <p
            className={classes('font-bold tracking-tight', compact ? 'text-[24px] leading-7' : 'type-figure')}
            style={compact ? undefined : { textShadow: '0 0 32px color-mix(in srgb, currentColor 35%, transparent)' }}
          >
            {whole(pct)}
            <span className="font-semibold text-[0.55em] text-text-2">%</span>
          </p>
          <div className="min-w-0">
            <p className="text-[11px] text-text-2 leading-4">{label}</p>
            <p className="type-small font-semibold">{verdict}</p>
            {range && (
              <p className="flex items-center gap-1.5 text-[12px] text-text-2 leading-[18px]">
                <span aria-hidden className={classes('size-1.5 rounded-full', range.dot)} />
                {range.text}
              </p>
            )}
          </div>
        </div>
        <Bar pct={pct} color={tone.bar} className={compact ? 'mt-2' : 'mt-3 h-2!'}>
          <BarMark atPct={50} />
        </Bar>
        <p className="mt-1.5 flex justify-between text-[12px] text-text-2 leading-[18px]">
          <span className={tone.text}>Hero {tenths(pct)}%</span>
          <span>Villain {tenths(100 - pct)}%</span>
        </p>
      </div>
      {potOdds?.isFacingBet && (
        <DefenceSection
          potOdds={potOdds}
          categories={heroRange?.categories}
          comboStrategy={comboStrategy}
          street={street}
          compact={compact}
        />
      )}
    </section>
  );
}
