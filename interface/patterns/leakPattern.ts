import type { GivenVerdict } from '../../bridge/service';

/**
 * A mistake that the hero repeats, as the service reports it. The service may leave out any field or send something odd, so
 * whatever reads a pattern must bear that.
 */
export type LeakPattern = {
  groupId?: string | null;
  title?: string | null;
  /** The kind of mistake, under any of its names. */
  behavior?: string | null;
  /** Of these three, "varied" means that the pattern spans several. */
  street?: string | null;
  line?: string | null;
  potType?: string | null;
  discriminator?: string | null;
  /** What it has cost in all. */
  lossBb?: unknown;
  counts?: { examples?: unknown; sessions?: unknown; medianSeverity?: unknown } | null;
  trend?: { recentSessionHits?: unknown } | null;
  health?: PatternHealth | null;
  review?: { reviewed?: unknown; total?: unknown } | null;
  examples?: LeakPatternExample[] | null;
};

/** One time that it happened: in an analysed hand, or in a drill when there is a `spotId`. */
export type LeakPatternExample = {
  handId?: unknown;
  spotId?: string | null;
  snapshotIndex?: number | null;
  street?: string | null;
  /** What the hero did, and what the solver would rather do. */
  actual?: string | null;
  solverAction?: string | null;
  severity?: unknown;
  /** What it cost, in big blinds. */
  lossBb?: number | null;
  heroCards?: string[] | string | null;
  board?: string[] | string | null;
  /** The answer to the spot, as it was judged. */
  given?: GivenVerdict | null;
};

/** All patterns as the service lists them. Those of the last two lists come from practice. */
export type LeakPatternsResponse = {
  patterns?: LeakPattern[] | null;
  spotDrillPatterns?: LeakPattern[] | null;
  practicePatterns?: LeakPattern[] | null;
};

/** What a screen lists. */
export type PatternEntry = { pattern: LeakPattern; isPractice: boolean };

/** The dearest first. Where a service names no cost: in its order, those of practice last. An answer may stand in an envelope. */
export function patternEntriesOf(
  answer: (LeakPatternsResponse & { data?: LeakPatternsResponse | null }) | null | undefined,
): PatternEntry[] {
  const { patterns, spotDrillPatterns, practicePatterns } = answer?.data ?? answer ?? {};
  const entries = (list: LeakPattern[] | null | undefined, isPractice: boolean) =>
    (list ?? []).map(pattern => ({ pattern, isPractice }));
  const all = [...entries(patterns, false), ...entries(spotDrillPatterns, true), ...entries(practicePatterns, true)];
  const costOf = ({ pattern }: PatternEntry) => (typeof pattern.lossBb === 'number' ? pattern.lossBb : Number.NaN);
  return all.some(entry => Number.isNaN(costOf(entry))) ? all : all.sort((a, b) => costOf(b) - costOf(a));
}

export type PatternHealth = {
  state?: string | null;
  recentSessionHits?: number | null;
  recentWindow?: number | null;
  sessionsSince?: number | null;
};

export const isVaried = (value: unknown) => typeof value === 'string' && keyOf(value) === 'varied';

/** As the tables have it: " SRP" is "srp". */
export const keyOf = (value: unknown) => String(value).trim().toLowerCase();

/** Whether a value is there and means one thing. */
export const isOne = (value: unknown): value is NonNullable<unknown> => Boolean(value) && !isVaried(value);

/** Also as a text. What is missing is no 0. */
const isFiniteNumber = (value: unknown) => value != null && value !== '' && Number.isFinite(Number(value));

/** The usual severity of the mistake, or null while none is known. */
export function medianPatternSeverity({ counts, examples }: LeakPattern): number | null {
  if (isFiniteNumber(counts?.medianSeverity)) {
    return Number(counts!.medianSeverity);
  }
  const known = (examples ?? []).filter(({ severity }) => isFiniteNumber(severity));
  const severities = known.map(({ severity }) => Number(severity)).sort((a, b) => a - b);
  const middle = severities.length / 2;
  if (severities.length === 0) return null;
  if (severities.length % 2 === 1) return severities[Math.floor(middle)]!;
  return Math.round((severities[middle - 1]! + severities[middle]!) / 2);
}

/** How many of its hands the player has looked at. */
export function patternReviewProgress({ review, examples }: LeakPattern) {
  const handIds = new Set((examples ?? []).flatMap(({ handId }) => (handId == null ? [] : String(handId))));
  const total = Number(review?.total) || handIds.size;
  const reviewed = Number(review?.reviewed) || 0;
  return { reviewed, total, ratio: total > 0 ? reviewed / total : 0 };
}

/** "1,234", or null for what is no number. */
export const formatCount = (value: unknown) => (isFiniteNumber(value) ? Number(value).toLocaleString('en-US') : null);

/** "AhKd" and ["Ah", "Kd"] are the same two cards. */
export function splitCards(value: unknown): string[] {
  if (Array.isArray(value)) return value.filter(Boolean);
  return typeof value === 'string' ? (value.replace(/\s/g, '').match(/../g) ?? []) : [];
}
