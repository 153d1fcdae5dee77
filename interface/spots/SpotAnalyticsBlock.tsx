/*
 * Presents the figures of a spot as tiles, as bars for the mix of actions, and as lists by size or
 * position. The kind of the analytics decides which tiles and lists appear, since each kind
 * carries fields of its own. The mix is computed from the range rows instead, so it covers the
 * hands known there. Parts without data render nothing.
 */
import { useState } from 'react';
import type { HeroRangeRow, HeroSpotAnalytics } from '../../bridge/requests';
import { sumOf } from '../../figures/sums';
import { type DecisionSpot, positionLabel, SPOT_ACTION_FILTERS } from '../../insights/spots/decisionSpots';
import { classes } from '../look/classes';
import { SpotPanel } from './SpotPanel';
import { isFoldSpot } from './spotBenchmarks';
import { formatSpotBb, formatSpotPct, toneOfResult } from './spotFigures';

type SpotAnalyticsBlockProps = { spot: DecisionSpot; analytics: HeroSpotAnalytics; rows: HeroRangeRow[] };

export function SpotAnalyticsBlock({ spot, analytics, rows }: SpotAnalyticsBlockProps) {
  // The term comes before its value in the markup, as a dl needs it, and the reversed column puts
  // the value on top. One tile spans two columns; the dense flow lets later tiles fill a gap that
  // it leaves.
  return (
    <>
      <dl className="grid grid-flow-dense grid-cols-[repeat(auto-fit,minmax(120px,1fr))] gap-3">
        {tilesOf(analytics).map(({ label, value, tone = '', isWide }) => (
          <div
            key={label}
            className={classes(
              'flex flex-col-reverse rounded-card border border-line bg-card px-4 py-3',
              isWide && 'col-span-2',
            )}
          >
            <dt className="type-caption text-text-2">{label}</dt>
            <dd className={`whitespace-nowrap font-mono font-semibold text-[18px] ${tone}`}>{value}</dd>
          </div>
        ))}
      </dl>
      <ActionMixBars rows={rows} />
      <SpotSizingPanel spot={spot} analytics={analytics} />
    </>
  );
}

export function tilesOf(
  analytics: HeroSpotAnalytics,
): { label: string; value: string; tone?: string; isWide?: boolean }[] {
  // The check of kind also narrows the type, so each branch can read only the fields of its own
  // kind. Any kind besides preflop and aggressor gets just the total and the opportunities.
  const { totalResultBb, actions, opps } = analytics;
  const shares =
    analytics.kind === 'preflop'
      ? [
          ['Won w/ flop', analytics.wonWhenSawFlopPct] as const,
          ['3bet vs', analytics.threeBetAgainstPct] as const,
          ['4bet vs', analytics.fourBetAgainstPct] as const,
        ]
      : analytics.kind === 'aggressor'
        ? [
            ['Fold elicited', analytics.foldElicitedPct] as const,
            ['Raised vs', analytics.raiseAgainstPct] as const,
            ['Follow thru', analytics.followThroughPct] as const,
          ]
        : [];
  // A share that is null has no tile at all, while a share of 0 is a real figure and keeps its
  // tile. With null, 40 and 0 two tiles follow the first two.
  return [
    { label: 'Total', value: formatSpotBb(totalResultBb, 1), tone: toneOfResult(totalResultBb, 1) },
    { label: 'Opps', value: `${actions.toLocaleString()} / ${opps.toLocaleString()}`, isWide: true },
    ...shares.flatMap(([label, pct]) => (pct === null ? [] : [{ label, value: formatSpotPct(pct) }])),
  ];
}

/**
 * Looked up by the keys of SPOT_ACTION_FILTERS. An action added there needs a colour here, or its
 * bar has no background.
 */
const ACTION_COLORS = {
  fold: '#5A5D62',
  check: '#A7A9AC',
  call: '#19A84E',
  bet: '#FBA566',
  raise: '#EE7B30',
  jam: '#E8503B',
};

/** What he does with the hands that are known, all actions together. */
function ActionMixBars({ rows }: { rows: HeroRangeRow[] }) {
  // The action under the pointer. The other lines fade as long as it is set.
  const [pointed, setPointed] = useState<string | null>(null);
  const all = sumOf(rows, ({ total }) => total);
  // Also guards the division below: without observations each share would be NaN.
  if (all === 0) return null;
  return (
    <SpotPanel title="Action Mix">
      {SPOT_ACTION_FILTERS.map(({ key, label }) => {
        // A fraction of all observations: 30 of 120 is 0.25, shown as 25%. Actions that never
        // happened have no line. A bar is at least 2% wide, so a share of 0.004 can still be seen,
        // while the number beside it is made from the true share.
        const share = sumOf(rows, row => row[key]) / all;
        return (
          share > 0 && (
            <p
              key={key}
              onPointerEnter={() => setPointed(key)}
              onPointerLeave={() => setPointed(null)}
              className={`grid grid-cols-[56px_1fr_44px] items-center gap-3 py-1 text-[13px] transition ${pointed && pointed !== key ? 'opacity-30' : ''}`}
            >
              {label}
              <span
                className="h-2 rounded-full"
                style={{ width: `${Math.max(2, share * 100)}%`, background: ACTION_COLORS[key] }}
              />
              <span className="text-right font-mono">{formatSpotPct(share * 100, 0)}</span>
            </p>
          )
        );
      })}
    </SpotPanel>
  );
}

function SpotSizingPanel({ spot, analytics }: { spot: DecisionSpot; analytics: HeroSpotAnalytics }) {
  // Preflop has no lists and the aggressor has one by size. After these two returns the type is
  // narrowed to the kind that has byFacingSize and byPosition.
  if (analytics.kind === 'preflop') return null;
  if (analytics.kind === 'aggressor') {
    return <PercentBarList title="Size Distribution" rows={analytics.sizeDistribution} />;
  }
  const action = isFoldSpot(spot) ? 'Fold' : spot.label.split(' ')[0];
  const sizes = analytics.byFacingSize.map(({ label, foldPct }) => ({ label, pct: foldPct }));
  const positions = analytics.byPosition.map(({ posId, foldPct }) => ({ label: positionLabel(posId), pct: foldPct }));
  return (
    <div className="grid gap-5 @min-[560px]:grid-cols-2">
      <PercentBarList title={`${action} % by Size`} rows={sizes} />
      <PercentBarList title={`${action} % by Position`} rows={positions} />
    </div>
  );
}

/**
 * Here pct is already a percentage, not a fraction. The bar is held between 0 and 100 so that it
 * can't leave its track, but the number is formatted as it came. Labels are the React keys and
 * have to differ within one list. An empty list shows no panel.
 */
const PercentBarList = ({ title, rows }: { title: string; rows: { label: string; pct: number }[] }) =>
  rows.length > 0 && (
    <SpotPanel title={title}>
      {rows.map(({ label, pct }) => (
        <p key={label} className="grid grid-cols-[88px_1fr_44px] items-center gap-3 py-1 text-[13px]">
          <span className="truncate text-text-2">{label}</span>
          <span className="h-2 overflow-hidden rounded-full bg-white/6">
            <span
              className="block h-full rounded-full bg-accent"
              style={{ width: `${Math.min(100, Math.max(0, pct))}%` }}
            />
          </span>
          <span className="text-right font-mono">{formatSpotPct(pct, 0)}</span>
        </p>
      ))}
    </SpotPanel>
  );
