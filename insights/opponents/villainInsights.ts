import { isPostflopSpot } from '../../classification/spotIds';
import { type ComposedInsight, composeInsight } from '../findings/composeInsight';
import { type AtTables, ownHabits } from '../findings/difference';
import type { InsightFinding } from '../findings/finding';
import { CORRELATION_PATTERNS } from '../patterns/correlationPatterns';
import {
  collectCorrelationSuppressions,
  evaluateCorrelationPatterns,
  withoutRedundantPatterns,
} from '../patterns/evaluatePatterns';
import { advisedPlays, provesBluffs } from './advisedPlays';
import { detectBoardTextureShifts } from './boardHabits';
import { type Counterplays, counterplaysAgainst, mayAdvise, withBluffs } from './counterplay';
import { detectCrossSpotTendencies, detectStreetAggressionShifts } from './crossSpotHabits';
import { type Hint, hintOf } from './hints';
import { detectLineFloatFold, detectLineGiveUp } from './lineHabits';
import type { OpponentRows } from './opponentRows';
import { detectShowdownQuality } from './showdownQuality';
import { detectCallingStation, detectHyperAggression, detectOverfold, detectPassivity } from './spotHabits';
import { synthesizeExploits } from './synthesizeExploits';

/** Looks for one kind of habit in all that is known of an opponent. */
export type Detector = (rows: OpponentRows) => InsightFinding[] | InsightFinding | null;

const postflopSpots = ({ spots }: OpponentRows) => spots.filter(({ spotTypeId }) => isPostflopSpot(spotTypeId));
const HABITS_IN_A_SPOT = [detectOverfold, detectCallingStation, detectHyperAggression, detectPassivity];

/**
 * In the order in which findings are told when they matter the same. Whoever knows more of an opponent replaces one by its name,
 * or adds his own: `Object.values({ ...VILLAIN_DETECTORS, showdowns: mine })`.
 */
export const VILLAIN_DETECTORS = {
  spots: rows =>
    postflopSpots(rows).flatMap(spot => HABITS_IN_A_SPOT.flatMap(detect => detect(spot, rows.boardBreakdown) ?? [])),
  crossSpots: rows => detectCrossSpotTendencies(postflopSpots(rows), rows.boardBreakdown),
  streets: rows =>
    detectStreetAggressionShifts(rows.streetAggression.filter(({ street }) => street.toUpperCase() !== 'PREFLOP')),
  boards: rows => detectBoardTextureShifts(rows.boardBreakdown ?? []),
  showdowns: rows => detectShowdownQuality(rows.showdownProfile ?? []),
  giveUps: ({ lineData }) => detectLineGiveUp(lineData?.lines ?? [], lineData?.lineBoardCross),
  floats: ({ lineData }) => detectLineFloatFold(lineData?.lines ?? []),
} satisfies Record<string, Detector>;

/** What is worth knowing of an opponent, the best first. */
export type VillainInsight = Omit<ToldFinding, 'resultBb'>;
type ToldFinding = ComposedInsight & Omit<Hint, 'text'>;

export const toPublicInsight = ({ resultBb, ...insight }: ToldFinding): VillainInsight => insight;

export function composeVillainInsights(
  rows: OpponentRows,
  tables: AtTables[],
  counterplays: Counterplays = counterplaysAgainst(null),
  detectors: Detector[] = Object.values(VILLAIN_DETECTORS),
): ToldFinding[] {
  const toldOf = (found: InsightFinding[]) =>
    ownHabits(
      found
        .map(finding => ({
          ...finding,
          counterplays: provesBluffs(finding) ? withBluffs(counterplays) : counterplays,
        }))
        .filter(finding => mayAdvise(advisedPlays(finding), finding.counterplays)),
      tables,
    );
  const findings = toldOf(detectors.flatMap(detect => detect(rows) ?? []));
  const patterns = withoutRedundantPatterns(toldOf(evaluateCorrelationPatterns(rows)), CORRELATION_PATTERNS);
  const explained = collectCorrelationSuppressions(patterns, CORRELATION_PATTERNS);
  for (const finding of findings) {
    if (explained.has(finding.key) || explained.has(finding.family)) finding.suppressedBySynthesis = true;
  }
  const all = [...findings, ...patterns];
  return rankVillainInsights([...all, ...synthesizeExploits(all)]);
}

/** What rests on more than how often he acts comes first. */
const VILLAIN_ASSERTION_TIER_BONUS = new Map([
  ['composite', 3],
  ['plan', 2],
  ['showdown', 1],
]);

/** How many findings of a family are told. Of all others it is two. */
const VILLAIN_INSIGHT_FAMILY_CAPS = new Map([
  ['cross_fold', 0], // an exploit tells of these habits
  ['correlation', 3],
  ...[
    'hyperaggro',
    'passive',
    'barrel_drop',
    'aggressive',
    'showdown_quality',
    'villain_line_float',
    'preflop_range_quality',
    'limp_pattern',
  ].map((family): [string, number] => [family, 1]),
]);
const USUAL_CAP = 2;
const MAX_VILLAIN_INSIGHTS = 10;
const LEAST_FOR_EXPLOIT = 100;
/** What is left of the score of a finding that another one explains. */
const EXPLAINED = 0.1;

/** The best findings in words, not too many of one family. */
export function rankVillainInsights(findings: InsightFinding[]): ToldFinding[] {
  const hasGiveUps = findings.some(({ family }) => family === 'villain_line_barrel');
  const best = new Map<string, InsightFinding>();
  for (const finding of findings) {
    const { key, family, kind, assertionTier, suppressedBySynthesis } = finding;
    const bonus = VILLAIN_ASSERTION_TIER_BONUS.get(assertionTier) ?? 0;
    const own = finding.score * (suppressedBySynthesis ? EXPLAINED : 1) + bonus;
    const score = own * (hasGiveUps && family === 'barrel_drop' ? EXPLAINED : 1);
    // A key keeps its first place, which decides between equal scores.
    if (score > (best.get(key)?.score ?? Number.NEGATIVE_INFINITY)) {
      best.set(key, { ...finding, score, kind: isSure(finding) ? 'exploit' : kind });
    }
  }

  const told = new Map<string, number>();
  return [...best.values()]
    .sort((a, b) => b.score - a.score)
    .filter(({ family }) => {
      const count = told.get(family) ?? 0;
      told.set(family, count + 1);
      return count < (VILLAIN_INSIGHT_FAMILY_CAPS.get(family) ?? USUAL_CAP);
    })
    .slice(0, MAX_VILLAIN_INSIGHTS)
    .map(finding => ({ ...composeInsight(finding), ...hintOf(finding) }));
}

function isSure({ evidence }: InsightFinding): boolean {
  const { opps, confidence } = evidence.stability;
  return opps >= LEAST_FOR_EXPLOIT && (confidence === 'solid' || confidence === 'established');
}
