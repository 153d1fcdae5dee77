import { VOV_ACTION } from '../../classification/dimensions';
import { spotTypeId } from '../../classification/spotIds';
import {
  buildInsightEvidence,
  buildInsightMetric,
  type InsightFinding,
  type InsightMetric,
  type InsightSlice,
  rounded,
} from '../findings/finding';
import { entryWord, type LineStep, parseLineKey, shortSpotLabel } from '../findings/spotNames';
import spotTypeShortNames from './data/spotTypeShortNames.json';

/** A result is written with its unit here: "-1.4 BB". */
export function insightMetric(key: string, label: string, value: number, opps: number): InsightMetric {
  const metric = buildInsightMetric(key, label, value, opps);
  return key.endsWith('_pct') ? metric : { ...metric, displayValue: `${rounded(value, 1)} BB` };
}

type LeakFinding = Omit<InsightFinding, 'subject' | 'evidence' | 'assertionTier'> & {
  metric: InsightMetric;
  assertionTier?: string;
  slices?: InsightSlice[];
};

export const leakFinding = ({ metric, assertionTier = '', slices = [], ...finding }: LeakFinding): InsightFinding => ({
  ...finding,
  subject: 'hero',
  assertionTier,
  evidence: { ...buildInsightEvidence(metric, metric.opps), supportingSlices: slices },
});

/**
 * How much a habit matters. It grows slowly with the number of decisions, so that these scores and those of the patterns, which
 * are ranked together, stay alike.
 */
export const leakScore = (magnitude: number, opps: number, weight: number) =>
  (magnitude * Math.log10(opps + 1) * weight) / 4;

const SHORT_NAMES = new Map(Object.entries(spotTypeShortNames));
const RERAISES = new Map([
  [spotTypeId('PREFLOP_FACE_3BET'), '4-bet'],
  [spotTypeId('PREFLOP_FACE_4BET'), '5-bet'],
]);
const ACTION_WORDS = ['?', 'fold', 'check', 'call', 'bet', 'raise', 'jam'];

/** "22:3>52:3" before a river bet is "call c-bet → call barrel → river bet decision". */
export const describeLineKey = (linePrefix: string, terminalSpotLabel: string) =>
  [
    ...parseLineKey(linePrefix).map(step => entryWord(step) ?? describeStep(step)),
    `${shortSpotLabel(terminalSpotLabel).toLowerCase()} decision`,
  ].join(' → ');

function describeStep({ spotTypeId, actionId }: LineStep): string {
  const spot = SHORT_NAMES.get(String(spotTypeId)) ?? `spot-${spotTypeId}`;
  const action = ACTION_WORDS[actionId] ?? '?';
  const faced = spot.includes('face') ? spot.replace('face ', '') : null;
  if (actionId >= VOV_ACTION.BET) {
    if (faced === null) return spot;
    return RERAISES.get(spotTypeId) ?? `raise vs ${faced}`;
  }
  if (faced === null) return `${action} ${spot}`;
  return actionId === VOV_ACTION.FOLD ? `fold to ${faced}` : `${action} ${faced}`;
}
