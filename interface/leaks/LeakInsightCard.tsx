/*
 * Turns one insight into a `LeakCard`, with lookup tables that choose the badge, the wording and
 * the icon. The large figure is taken from the narrative, while `metricDisplay` stands small in
 * the kicker. Insights whose key begins with "line-" also get path chips below the title and
 * example hands in the details. `since` serves only those examples.
 */
import { Activity, Ban, Flame, Gauge, type LucideIcon, Target, TrendingDown, TrendingUp } from 'lucide-react';
import { type LeakInsightSummary, stripSizeFromSpotLabel } from '../../insights/hero/leakInsights';
import { countOf } from '../../words/forms';
import { Emphasized } from '../dossiers/profile/Emphasized';
import { LinePathChips } from '../opponents/LinePathChips';
import { BigFigure, ConfidenceBadge, LeakCard } from './LeakCard';
import { LineExamples } from './LineExamples';
import { headlineFigureOf } from './leakFigures';
import { STREET_GROUPS } from './streetGroups';

/**
 * A kind that is not listed here is shown as a tendency, so that entry has to stay.
 */
const INSIGHT_KIND_BADGES: Record<string, { label: string; tone: string; icon: LucideIcon }> = {
  leak: { label: 'LEAK', tone: 'text-stamp', icon: TrendingDown },
  strength: { label: 'STRENGTH', tone: 'text-green-ink', icon: Flame },
  tendency: { label: 'TENDENCY', tone: 'text-ink-2', icon: Activity },
};

/**
 * A tier without an entry shows under its raw name.
 */
const ASSERTION_TIER_LABELS = new Map([
  ['pricing', 'Math-backed'],
  ['pool', 'Pool comparison'],
  ['plan', 'Cross-street'],
  ['action', 'Action comparison'],
  ['exploitability', 'Behavioral'],
]);

/**
 * A family without an entry takes the icon of its badge. The street icons are read when the module
 * loads, so `STREET_GROUPS` must have `flop`, `turn`, `river` and `several` by then.
 */
const INSIGHT_FAMILY_ICONS = new Map<string, LucideIcon>([
  ['cross_initiative', TrendingUp],
  ['line_profit', TrendingUp],
  ['cross_passive', STREET_GROUPS.flop.icon],
  ['line_calldown', STREET_GROUPS.turn.icon],
  ['line_callwide', STREET_GROUPS.turn.icon],
  ['line_board', STREET_GROUPS.river.icon],
  ['cross_street', STREET_GROUPS.several.icon],
  ['line_barrel', Gauge],
  ['line_giveup', Ban],
  ['overfold', Target],
]);

type LeakInsightCardProps = { insight: LeakInsightSummary; since: string; place: number };

/** One habit of the hero, with what it rests on. */
export function LeakInsightCard({ insight, since, place }: LeakInsightCardProps) {
  // `key` is a field of the insight itself. React does not hand its own `key` prop to a component.
  const { key, kind, family, assertionTier, headline, narrative, metricDisplay, opps } = insight;
  const badge = INSIGHT_KIND_BADGES[kind] ?? INSIGHT_KIND_BADGES.tendency!;
  const Icon = INSIGHT_FAMILY_ICONS.get(family) ?? badge.icon;
  // With the number 12, the unit "%" gives "12%", and every other unit gives "12 BB". When this is
  // null or undefined, the card shows its open mark instead.
  const figure = headlineFigureOf(narrative);
  return (
    <LeakCard
      place={place}
      kicker={
        <>
          <b className={badge.tone}>{badge.label}</b>
          {assertionTier && (
            <span className="text-ink-2">{ASSERTION_TIER_LABELS.get(assertionTier) ?? assertionTier}</span>
          )}
          <ConfidenceBadge opps={opps} />
          {metricDisplay && <span className="ml-auto text-ink-2">{metricDisplay}</span>}
        </>
      }
      title={
        <>
          <Icon size={15} strokeWidth={1.75} className="-mt-0.5 mr-1.5 inline" aria-hidden />
          {stripSizeFromSpotLabel(headline)}
        </>
      }
      figure={figure && <BigFigure figure={figure.number + (figure.unit === '%' ? '%' : ' BB')} tone={badge.tone} />}
      details={
        <>
          <p>
            <Emphasized text={narrative} material="paper" />
          </p>
          {opps > 0 && (
            <p className="text-[11px] text-ink-2">{countOf(opps, 'opportunity', 'opportunities')} observed</p>
          )}
          {key.startsWith('line-') && <LineExamples insight={insight} since={since} />}
        </>
      }
    >
      {key.startsWith('line-') && (
        <span className="mt-1.5 block">
          <LinePathChips insightKey={key} material="paper" />
        </span>
      )}
    </LeakCard>
  );
}
