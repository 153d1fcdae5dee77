import { roundTo } from '../../../figures/rounding';
import { sumOf } from '../../../figures/sums';
import { handClassOfCombo } from '../../../poker/startingHands';
import { chartActionName, type PreflopRangeRow } from '../../../reads/preflop/rangeRows';
import { CHART_ACTIONS, type ChartAction, type ChartCell } from '../../../study/preflop/chartDecision';

export const CHART_ACTION_STYLES: Record<ChartAction, string> = {
  raise: '#ee7b30',
  jam: '#a84a12',
  call: 'rgb(75 222 128 / 80%)',
  fold: 'rgb(255 255 255 / 20%)',
  unknown: 'rgb(255 255 255 / 6%)',
};

/** "<1%", "42%" */
export const formatShare = (percent: number) => (percent > 0 && percent < 0.5 ? '<1%' : `${roundTo(percent, 0)}%`);

/** Of what the shares are parts: "all hands", "CO's open". */
export const priorPhrase = ({ priorName, position }: PreflopRangeRow) =>
  priorName === 'hands' ? 'all hands' : `${position}'s ${priorName}`;

export type ShareItem = { action: ChartAction; name: string; share: string };

/** What a row's chart does, or how much of it the player's line is. */
export function shareItems({ decision, action, heldShare = 0, shares = {} }: PreflopRangeRow): ShareItem[] {
  const item = (one: ChartAction, share: number) => ({
    action: one,
    name: chartActionName(one, decision),
    share: formatShare(share),
  });
  if (action) return [item(action, heldShare)];
  return CHART_ACTIONS.flatMap(one => (shares[one] ? [item(one, shares[one])] : []));
}

/** What is gone on with. A chart also holds what it folds. */
export const playedRange = ({ cells, rangeObject }: PreflopRangeRow) =>
  cells
    ? Object.fromEntries(
        Object.entries(cells).map(([hand, { raise = 0, jam = 0, call = 0 }]) => [hand, raise + jam + call]),
      )
    : rangeObject;

/** Which hands could not be placed, and why. Null when all charts are there. */
export const missingSentence = ({ missing = [], stackBB }: PreflopRangeRow) =>
  missing.length === 0
    ? null
    : `No ${missing.join(' or ')} chart at ${stackBB}bb, so hands that don't call aren't counted as folds.`;

/** "AhKd" is "AKo". Null for what is no hand. */
export const heroClassOf = (heroHand: string | null | undefined): string | null =>
  heroHand && /^(?:[2-9TJQKA].){2}$/.test(heroHand) ? handClassOfCombo(heroHand) : null;

/** A cell of a chart as one background: a part for each action, as wide as it is played. */
export function cellBackground(cell: ChartCell): string {
  let from = 0;
  const parts = CHART_ACTIONS.flatMap(action => {
    const to = from + (cell[action] ?? 0) * 100;
    const part = to > from ? [`${CHART_ACTION_STYLES[action]} ${from}% ${to}%`] : [];
    from = to;
    return part;
  });
  return `linear-gradient(90deg, ${[...parts, `transparent ${from}%`].join(', ')})`;
}

/** "AKs: raise 75%, call 25%" */
export function cellTitle(handClass: string, cell: ChartCell | undefined): string {
  if (!cell) return `${handClass}: not in range`;
  const played = CHART_ACTIONS.flatMap(action =>
    cell[action] ? [`${action} ${roundTo((cell[action] / cell.weight) * 100, 0)}%`] : [],
  );
  return `${handClass}: ${played.join(', ')}`;
}

/** What stands in place of a range that is not there. */
export function withoutRange({ state, label }: PreflopRangeRow): { note: string; text: string } {
  if (state === 'offChart') {
    return {
      note: `Charts never ${label}`,
      text: `The charts never ${label} here, so this line has no range.`,
    };
  }
  if (state === 'notCharted') return { note: 'Not charted', text: `No chart covers ${label} at this stack depth.` };
  return { note: 'No chart', text: 'No chart for this spot.' };
}

/** What an adviser of older analyses found out about short stacks. */
export function shortStackNote(suggestions: readonly string[] = []): { text: string; detail: string } | null {
  const pivot = suggestions.find(text => text.includes('shortstack_pivot'));
  if (pivot) {
    const [source = '', target = ''] = (pivot.split(':from=')[1] ?? '').split('->');
    return { text: 'Short-stack adjustment', detail: `Pivoted from ${source} to ${target} for ≤20bb stacks` };
  }
  return suggestions.some(text => text.includes('shortstack_uncovered'))
    ? { text: 'Complex action', detail: 'Limp-shove or back-raise — no chart match' }
    : null;
}

const MATCH_BADGES: Partial<Record<string, { text: string; mark: string; tone: string }>> = {
  exact: { text: 'Exact', mark: '✓', tone: 'text-white' },
  close: { text: 'Close', mark: '~', tone: 'text-white/90' },
  approximate: { text: 'Approx', mark: '≈', tone: 'text-white/70' },
  extrapolated: { text: 'Extrapolated', mark: '…', tone: 'text-white/60' },
};
export function matchBadge(matched = true, quality = 'exact'): { text: string; mark: string; tone: string } {
  if (!matched) return { text: 'No Match', mark: '✕', tone: 'text-white/55' };
  return MATCH_BADGES[quality] ?? { text: quality, mark: '', tone: 'text-white/55' };
}

/** The families of hands that a range is told by, in the order of the ring. */
const RANGE_FAMILIES = [
  { key: 'pairs', label: 'Pairs', color: '#8b5cf6' },
  { key: 'broadway', label: 'Broadway', color: '#0ea5e9' },
  { key: 'Axs', label: 'Ax suited', color: '#2ECC71' },
  { key: 'Axo', label: 'Ax offsuit', color: '#14b8a6' },
  { key: 'SCs', label: 'Suited conn.', color: '#f59e0b' },
  { key: 'oneGappers', label: 'One-gappers', color: '#f97316' },
];

/** Each family that is there, with its part of the ring from the top on. */
export function rangeFamilies(densities: Partial<Record<string, number>> = {}) {
  const held = RANGE_FAMILIES.filter(({ key }) => (densities[key] ?? 0) > 0);
  const total = sumOf(held, ({ key }) => densities[key]!);
  let from = 0;
  return held.map(family => {
    const fraction = densities[family.key]! / total;
    const slice = { ...family, from, fraction };
    from += fraction;
    return slice;
  });
}

const INSIGHT_TYPE_ORDER: Partial<Record<string, number>> = {
  comp: 1,
  composition: 1,
  strategy: 2,
  dynamics: 3,
  action: 4,
  position: 5,
  stack: 6,
  spr: 6,
  context: 7,
  vpip: 8,
};
export const sortInsights = <Insight extends { type: string }>(insights: readonly Insight[]) =>
  insights.toSorted((a, b) => (INSIGHT_TYPE_ORDER[a.type] ?? 99) - (INSIGHT_TYPE_ORDER[b.type] ?? 99));

/** "top_heavy range" is "Top_heavy Range". */
export const eachCapitalized = (text: string) => text.replace(/(?<!\S)\S/g, first => first.toUpperCase());
