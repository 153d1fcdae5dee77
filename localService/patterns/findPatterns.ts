import type { FoundHealth, FoundPattern, PatternExample } from '../../bridge/service';
import { groupBy } from '../../figures/groupBy';
import { roundTo } from '../../figures/rounding';
import { sumOf } from '../../figures/sums';
import type { MistakeKind } from '../../study/mistakeKind';
import type { GradedMistake } from './gradedMistake';

/** A mistake in so many hands is no accident. */
const FEWEST_HANDS = 2;
/** By so many days with graded hands a habit is judged, and after so many without it, it is gone. */
const HEALTH_DAYS = 10;
const DORMANT_AFTER_DAYS = 30;

export const MISTAKE_TITLES: Record<MistakeKind, string> = {
  overfold: 'Folding too often',
  overcontinue: 'Going on too often',
  missed_aggression: 'Missing bets',
  excess_aggression: 'Betting too often',
  missed_raise: 'Missing raises',
  overraise: 'Raising too often',
  overshove: 'Moving all-in too often',
};

type Source = {
  /** Begins the ids of its patterns, so that no two are the same. */
  name: string;
  /** On which graded hands were played, the last one first. */
  days: readonly string[];
  /** The first of the last thirty days. */
  recentFrom: string;
};

/** A mistake with what it counts, also where nobody has priced it. */
export type PricedMistake = GradedMistake & { costBb: number };

/** What has no price counts like the usual mistake, so one dear hand doesn't raise it. */
export function withCosts(mistakes: readonly GradedMistake[]): PricedMistake[] {
  const known = mistakes.flatMap(({ lossBb }) => lossBb ?? []);
  const usualBb = known.length > 0 ? medianOf(known) : 1;
  return mistakes.map(mistake => ({ ...mistake, costBb: mistake.lossBb ?? usualBb }));
}

/** The same kind of mistake on the same street, in several hands. What cost most stands first, also among its examples. */
export const findPatterns = (mistakes: readonly PricedMistake[], source: Source): FoundPattern[] =>
  [...groupBy(mistakes, ({ kind, street }) => `${kind} ${street}`)]
    .filter(([, group]) => handsOf(group).size >= FEWEST_HANDS)
    .sort(([, a], [, b]) => costOf(b) - costOf(a) || b.length - a.length)
    .map(([groupId, group]) => patternOf(groupId, group, source));

function patternOf(groupId: string, mistakes: PricedMistake[], source: Source): FoundPattern {
  const { kind, street } = mistakes[0]!;
  const days = new Set(mistakes.flatMap(({ playedOn }) => playedOn ?? []));
  const sessions = new Set(
    mistakes.flatMap(({ source, session, playedOn }) => {
      const own = session ?? playedOn;
      return own ? `${source} ${own}` : [];
    }),
  );
  const severities = mistakes.flatMap(({ severity }) => severity ?? []);
  return {
    groupId: `${source.name} ${groupId}`,
    title: `${MISTAKE_TITLES[kind]} ${street === 'preflop' ? 'before the flop' : `on the ${street}`}`,
    behavior: kind,
    street,
    line: sameOrVaried(mistakes.map(({ hand }) => hand?.line)),
    potType: sameOrVaried(mistakes.map(({ hand }) => hand?.potType)),
    counts: {
      examples: mistakes.length,
      sessions: sessions.size,
      ...(severities.length > 0 && { medianSeverity: Math.round(medianOf(severities)) }),
    },
    lossBb: roundTo(costOf(mistakes), 1),
    trend: { recentSessionHits: mistakes.filter(({ playedOn }) => (playedOn ?? '') >= source.recentFrom).length },
    health: healthOf(days, source.days),
    review: {
      reviewed: handsOf(mistakes.filter(({ hand }) => hand?.isReviewed)).size,
      total: handsOf(mistakes.filter(({ hand }) => hand)).size,
    },
    examples: mistakes.toSorted((a, b) => b.costBb - a.costBb).map(exampleOf),
  };
}

function exampleOf({
  id,
  hand,
  given,
  severity,
  lossBb,
  street,
  played,
  best,
  heroCards,
  board,
}: GradedMistake): PatternExample {
  return {
    ...(hand ? { handId: id, snapshotIndex: hand.snapshotIndex } : { spotId: id }),
    ...(given && { given }),
    ...(severity !== null && { severity: Math.round(severity) }),
    ...(lossBb !== null && { lossBb }),
    street,
    actual: played,
    solverAction: best,
    heroCards,
    board,
  };
}

/** `days` are those with the mistake, `playedDays` all of them. */
function healthOf(days: ReadonlySet<string>, playedDays: readonly string[]): FoundHealth {
  const recentSessionHits = playedDays.slice(0, HEALTH_DAYS).filter(day => days.has(day)).length;
  const last = playedDays.findIndex(day => days.has(day));
  const sessionsSince = last < 0 ? playedDays.length : last;
  const rest = sessionsSince >= DORMANT_AFTER_DAYS ? 'dormant' : 'faded';
  const state = recentSessionHits >= 2 ? 'chronic' : recentSessionHits === 1 ? 'occasional' : rest;
  return { state, recentSessionHits, recentWindow: HEALTH_DAYS, sessionsSince };
}

const sameOrVaried = (values: (string | undefined)[]) => (new Set(values).size === 1 ? values[0] : null) ?? 'varied';
export const handsOf = (mistakes: readonly GradedMistake[]) => new Set(mistakes.map(({ id }) => id));
export const costOf = (mistakes: readonly PricedMistake[]) => sumOf(mistakes, ({ costBb }) => costBb);

function medianOf(values: number[]): number {
  const sorted = values.toSorted((a, b) => a - b);
  const [below, above] = [sorted[Math.ceil(sorted.length / 2) - 1]!, sorted[Math.floor(sorted.length / 2)]!];
  return (below + above) / 2;
}
