import type { FoundHealth, FoundPattern, PatternExample } from '../../bridge/service';
import { groupBy, sumOf } from '../../insights/findings/groupBy';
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
};

type Source = {
  /** Begins the ids of its patterns, so that no two of different sources are the same. */
  name: string;
  /** On which graded hands were played, the last one first. */
  days: readonly string[];
  /** The first of the last thirty days. */
  recentFrom: string;
};

/** The same kind of mistake on the same street, in several hands. What cost most stands first, also among its examples. */
export const findPatterns = (mistakes: readonly GradedMistake[], source: Source): FoundPattern[] =>
  [...groupBy(mistakes, ({ kind, street }) => `${kind} ${street}`)]
    .filter(([, group]) => handsOf(group).size >= FEWEST_HANDS)
    .sort(([, a], [, b]) => sumOf(b, lossOf) - sumOf(a, lossOf) || b.length - a.length)
    .map(([groupId, group]) => patternOf(groupId, group, source));

function patternOf(groupId: string, mistakes: GradedMistake[], source: Source): FoundPattern {
  const { kind, street } = mistakes[0]!;
  const days = new Set(mistakes.flatMap(({ playedOn }) => playedOn ?? []));
  const severities = mistakes.flatMap(({ hand }) => hand?.severity ?? []);
  return {
    groupId: `${source.name} ${groupId}`,
    title: `${MISTAKE_TITLES[kind]} ${street === 'preflop' ? 'before the flop' : `on the ${street}`}`,
    behavior: kind,
    street,
    line: sameOrVaried(mistakes.map(({ hand }) => hand?.line)),
    potType: sameOrVaried(mistakes.map(({ hand }) => hand?.potType)),
    counts: {
      examples: mistakes.length,
      sessions: days.size,
      ...(severities.length > 0 && { medianSeverity: medianOf(severities) }),
    },
    trend: { recentSessionHits: mistakes.filter(({ playedOn }) => (playedOn ?? '') >= source.recentFrom).length },
    health: healthOf(days, source.days),
    review: {
      reviewed: handsOf(mistakes.filter(({ hand }) => hand?.isReviewed)).size,
      total: handsOf(mistakes.filter(({ hand }) => hand)).size,
    },
    examples: mistakes.toSorted((a, b) => lossOf(b) - lossOf(a)).map(exampleOf),
  };
}

function exampleOf({
  id,
  street,
  played: actual,
  best: solverAction,
  heroCards,
  board,
  hand,
}: GradedMistake): PatternExample {
  if (!hand) return { spotId: id, street, actual, solverAction, heroCards, board };
  const { snapshotIndex, severity } = hand;
  return { handId: id, snapshotIndex, severity: Math.round(severity), street, actual, solverAction, heroCards, board };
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
export const lossOf = ({ hand }: GradedMistake) => hand?.lossBb ?? 0;

function medianOf(values: number[]): number {
  const sorted = values.toSorted((a, b) => a - b);
  const [below, above] = [sorted[Math.ceil(sorted.length / 2) - 1]!, sorted[Math.floor(sorted.length / 2)]!];
  return Math.round((below + above) / 2);
}
