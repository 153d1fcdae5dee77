import type { FoundHealth, FoundPattern, PatternExample } from '../../bridge/service';
import { groupBy } from '../../insights/findings/groupBy';
import { kindOfMistake, type MistakeKind, playOf } from '../../study/mistakeKind';
import type { StoredMistake } from './patternStorage';

/** A mistake in so many hands is no accident. */
const FEWEST_HANDS = 2;
/** By so many days with graded hands a habit is judged, and after so many without it, it is gone. */
const HEALTH_DAYS = 10;
const DORMANT_AFTER_DAYS = 30;

const TITLES: Record<MistakeKind, string> = {
  overfold: 'Folding too often',
  overcontinue: 'Going on too often',
  missed_aggression: 'Missing bets',
  excess_aggression: 'Betting too often',
  missed_raise: 'Missing raises',
  overraise: 'Raising too often',
};

type Calendar = {
  /** On which graded hands were played, the last one first. */
  days: readonly string[];
  /** The first of the last thirty days. */
  recentFrom: string;
};

/** The same kind of mistake on the same street, in several hands. What cost most stands first, also among its examples. */
export function findPatterns(stored: readonly StoredMistake[], calendar: Calendar): FoundPattern[] {
  return [...groupBy(stored, mistake => `${kindOf(mistake)} ${mistake.street}`).values()]
    .filter(mistakes => handsOf(mistakes).size >= FEWEST_HANDS)
    .sort((a, b) => lossOf(b) - lossOf(a))
    .flatMap(mistakes => patternOf(mistakes, calendar) ?? []);
}

const playedBy = ({ played, faces }: StoredMistake) => playOf(played, faces !== null);
const bestFor = ({ best, faces }: StoredMistake) => playOf(best, faces !== null);
const kindOf = (mistake: StoredMistake) => kindOfMistake(playedBy(mistake), bestFor(mistake));

/** Null for wrong sizes. */
function patternOf(mistakes: StoredMistake[], calendar: Calendar): FoundPattern | null {
  const { street, is_drilled } = mistakes[0]!;
  const kind = kindOf(mistakes[0]!);
  if (!kind) return null;
  const examples = mistakes.toSorted((a, b) => b.loss_bb - a.loss_bb);
  const days = new Set(mistakes.flatMap(({ played_on }) => played_on ?? []));
  return {
    groupId: [is_drilled ? 'drilled' : 'played', kind, street].join('-'),
    title: `${TITLES[kind]} on the ${street}`,
    behavior: kind,
    street,
    line: sameOrVaried(mistakes.map(lineOf)),
    potType: sameOrVaried(mistakes.map(({ pot_type }) => pot_type)),
    counts: {
      examples: mistakes.length,
      sessions: days.size,
      medianSeverity: medianOf(mistakes.map(({ severity }) => severity)),
    },
    trend: {
      recentSessionHits: mistakes.filter(({ played_on }) => (played_on ?? '') >= calendar.recentFrom).length,
    },
    health: healthOf(days, calendar.days),
    review: {
      reviewed: handsOf(mistakes.filter(({ is_reviewed }) => is_reviewed)).size,
      total: handsOf(mistakes).size,
    },
    examples: examples.map(exampleOf),
  };
}

const isAllIn = (code: string) => code.startsWith('A');
const exampleOf = (mistake: StoredMistake): PatternExample => ({
  handId: String(mistake.hand_id),
  snapshotIndex: mistake.snapshot_index,
  street: mistake.street,
  actual: isAllIn(mistake.played) ? 'all_in' : playedBy(mistake),
  solverAction: isAllIn(mistake.best) ? 'all_in' : bestFor(mistake),
  severity: Math.round(mistake.severity),
  heroCards: mistake.hero_cards,
  board: mistake.board,
});

/** `days` are those with the mistake, `playedDays` all of them. */
function healthOf(days: ReadonlySet<string>, playedDays: readonly string[]): FoundHealth {
  const recentSessionHits = playedDays.slice(0, HEALTH_DAYS).filter(day => days.has(day)).length;
  const last = playedDays.findIndex(day => days.has(day));
  const sessionsSince = last < 0 ? playedDays.length : last;
  const state =
    recentSessionHits >= 2
      ? 'chronic'
      : recentSessionHits === 1
        ? 'occasional'
        : sessionsSince >= DORMANT_AFTER_DAYS
          ? 'dormant'
          : 'faded';
  return { state, recentSessionHits, recentWindow: HEALTH_DAYS, sessionsSince };
}

const lineOf = ({ faces }: StoredMistake) => (faces ? `facing_${faces}` : 'varied');
const sameOrVaried = (values: string[]) => (new Set(values).size === 1 ? values[0]! : 'varied');
const handsOf = (mistakes: readonly StoredMistake[]) => new Set(mistakes.map(({ hand_id }) => hand_id));
const lossOf = (mistakes: readonly StoredMistake[]) => mistakes.reduce((sum, { loss_bb }) => sum + loss_bb, 0);

function medianOf(values: number[]): number {
  const sorted = values.toSorted((a, b) => a - b);
  const [below, above] = [sorted[Math.ceil(sorted.length / 2) - 1]!, sorted[Math.floor(sorted.length / 2)]!];
  return Math.round((below + above) / 2);
}
